#pragma once

#include <map>

#include "Armies.h"

namespace local_server {

// Lineups for battles of three troops, by the numbers of the troops. A hero stands in one of them.
struct Troop {
    Lineup lineup;
    Plan plan;
};
using Troops = std::map<int, Troop>;

// What a lord keeps troops for, under the numbers of the client.
enum class TroopPurpose { League = 4, Friends = 5 };

// Those that the role of the request has arranged, without heroes who have joined the formation since. Whoever has
// arranged none, as lords whom nobody plays, has his best heroes in the first one.
Troops& TroopsOf(const Request& request, TroopPurpose purpose);
// Takes lineups out of a request. Refuses heroes whom the role does not have or who stand twice; who stands in the
// formation stays there.
void ReadTroops(const Request& request, Troops& troops);

void WriteTroops(Body& body, const Troops& troops);
void WritePlans(Body& body, const Troops& troops);

// What others see of a lord's troops before they fight them.
void WriteTargetTroops(Body& body, Role& lord, const Troops& troops);
// The set-up of a battle with him, from his id on: troop meets troop.
void WriteTroopBattle(const Request& request, Body& body, const Troops& ours, Role& lord, const Troops& theirs);

}  // namespace local_server
