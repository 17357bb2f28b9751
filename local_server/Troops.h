#pragma once

#include <map>

#include "Armies.h"

namespace local_server {

// One of a lord's three lineups for battles in which each side has three troops. No hero is in two of them.
struct Troop {
    Lineup lineup;
    CastPlan plan;
    bool isArranged = false;  // true until the lord saves lineups of his own: the server arranges his present heroes
};
using Troops = std::map<int, Troop>;

// The purposes for which a lord stores troops, with the client's numbers.
enum class TroopPurpose { League = 4, Friends = 5 };

// The troops that the request's role has saved. Without saved troops, as for NPC lords, all heroes are arranged anew on
// each call, beginning with those of the lineup.
Troops& GetSavedTroops(const Request& request, TroopPurpose purpose);
// The saved troops without the heroes who are in the formation now.
Troops GetAvailableTroops(const Request& request, TroopPurpose purpose);
// Replaces the heroes of the troops by those in the request. Cast plans follow their heroes. A hero in the current
// formation is only kept if his troop already contains him. Refuses the request if a hero occurs twice or doesn't
// belong to the role.
void ReadTroops(const Request& request, Troops& troops);

void WriteTroops(Body& body, const Troops& troops);
void WriteCastPlans(Body& body, const Troops& troops);

// Writes the public data of a lord's troops.
void WriteTroopSummaries(Body& body, Role& lord, const Troops& troops);
// Writes the set-up of a battle between troops, starting with the opponent's id.
void WriteTroopBattle(const Request& request, Body& body, const Troops& ours, Role& lord, const Troops& theirs);

}  // namespace local_server
