#pragma once

#include "BattleAward.h"
#include "FighterValues.h"
#include "Records.h"

namespace local_server {

// The whole set-up of a battle, as the client fights it.
void WriteBattleSetup(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                      const Spoils& spoils);

// Its parts, for battles of other kinds.
void WriteBattleHead(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                     const Spoils& spoils);  // all but the enemies
void WriteBattleTime(const Request& request, Body& body, const Row& battle);
void WriteBonds(const Request& request, Body& body, const Lineup& lineup);
void WriteLord(const Request& request, Body& body, const Lineup& lineup);
const Beast* BeastIn(const World& world, const Role& role, const Lineup& lineup);  // may have grown since; or null
void WriteFighter(const Request& request, Body& body, const Hero& hero);
void WriteSquad(const Request& request, Body& body, const Lineup& lineup);  // the lord and his heroes
void WriteStages(const Request& request, Body& body, const Row& battle);    // and all who wait there
void WriteMonster(const Request& request, Body& body, int monster);

}  // namespace local_server
