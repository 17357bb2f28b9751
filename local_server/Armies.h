#pragma once

#include <utility>
#include <vector>

#include "Reply.h"

namespace local_server {

// A cast plan: the order in which a lord's heroes cast automatically. Without one they cast from front to back.
struct CastPlan {
    bool isDefined = false;
    std::vector<std::pair<int, int>> casts;  // pairs of position in the cast order and hero id
};
CastPlan ReadCastPlan(const Request& request);  // refuses the request if the role lacks one of the heroes
void WriteCastPlan(Body& body, const CastPlan& plan);

// A lord and the heroes that he sends into a battle.
struct Army {
    Role* lord = nullptr;
    Lineup lineup;
    CastPlan plan;

    // The army of an NPC lord, who has only one lineup.
    static Army OfNpcLord(Role& lord) { return {&lord, lord.lineup, {}}; }
};

// Reads the attacking lineup of a request; refuses the request if the lineup is empty.
Lineup ReadAttackLineup(const Request& request);
// Removes the heroes of a saved lineup who are in the formation now.
Lineup RemoveFormationHeroes(const Request& request, Lineup lineup);
// For a lineup that replaces a saved one: adds the heroes of the saved one who are in the formation now, if there is
// room for them. The player can't see them in the lineup meanwhile, and they return to it when they leave the
// formation.
Lineup KeepFormationHeroes(const Request& request, const Lineup& savedLineup, Lineup newLineup);

// Writes the set-up of a battle between two lords in the client's format.
void WriteLordBattle(const Request& request, Body& body, const Army& ours, const Army& theirs);
// Writes the set-up of one of several battles between two lords. The formation bonuses aren't included: they are
// written once, before all battles.
void WriteTroopFight(const Request& request, Body& body, const Army& ours, const Army& theirs);
void WriteFormationBonus(const Request& request, Body& body, Role& lord);

// Writes the public data of an army, including its power.
void WriteArmySummary(const Request& request, Body& body, const Army& army);
void WriteHeroSummary(Body& body, const Hero& hero);
int LineupPower(const World& world, Role& lord, const Lineup& lineup);
// Decides a battle against an NPC lord that isn't fought. The attacker's power varies by up to 15 percent in both
// directions, so that at equal power each side wins half of the battles.
bool DoesAttackerWin(World& world, int attackerPower, int defenderPower);

}  // namespace local_server
