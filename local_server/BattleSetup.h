#pragma once

#include "BattleRewards.h"
#include "FighterValues.h"
#include "Records.h"

namespace local_server {

// Writes the complete set-up of a battle in the client's format.
void WriteBattleSetup(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                      const BattleRewards& rewards);

// The following functions write single parts of a battle's set-up, for other types of battles.

// Writes everything except the enemies.
void WriteSetupWithoutEnemies(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                              const BattleRewards& rewards);
void WriteTimeLimit(const Request& request, Body& body, const Row& battle);
// A bond is active if all its heroes are in the lineup or in the formation.
void WriteActiveBonds(const Request& request, Body& body, const Lineup& lineup);
// Lord and heroes are written with the health that the role's formation adds.
void WriteLord(const Request& request, Body& body, const Lineup& lineup);
// Returns the lineup's beast at its current stage, or null if the lineup has none.
const Beast* FindLineupBeast(const World& world, const Role& role, const Lineup& lineup);
void WriteFighter(const Request& request, Body& body, const Hero& hero);
void WriteLordAndHeroes(const Request& request, Body& body, const Lineup& lineup);
void WriteBattleStages(const Request& request, Body& body, const Row& battle);  // writes all stages with their enemies
void WriteMonster(const Request& request, Body& body, int monsterId);

}  // namespace local_server
