#pragma once

#include <utility>
#include <vector>

#include "Reply.h"

namespace local_server {

// A cast plan: the order in which a lord's heroes cast automatically. Without one they cast from front to back.
struct Plan {
    bool isMade = false;
    std::vector<std::pair<int, int>> casts;  // position in the order, and hero id
};
Plan ReadPlan(const Request& request);  // refuses heroes that the role doesn't have
void WritePlan(Body& body, const Plan& plan);

// A lord and the heroes that he sends into a battle.
struct Army {
    Role* lord = nullptr;
    Lineup lineup;
    Plan plan;

    // An NPC lord with his only lineup.
    static Army Of(Role& lord) { return {&lord, lord.lineup, {}}; }
};

// Reads the attacking lineup of a request; refuses an empty one.
Lineup ReadAttackers(const Request& request);
// Removes the heroes of a saved lineup who are in the formation now.
Lineup WithoutFormation(const Request& request, Lineup lineup);

// Writes the set-up of a battle between two lords in the client's format.
void WriteFight(const Request& request, Body& body, const Army& ours, const Army& theirs);
// The same for one of several battles, without the formation bonuses, which are written once before them.
void WriteBout(const Request& request, Body& body, const Army& ours, const Army& theirs);
void WriteFormationBonus(const Request& request, Body& body, Role& lord);

// Writes the public data of an army, including its power.
void WriteArmy(const Request& request, Body& body, const Army& army);
void WriteBrief(Body& body, const Hero& hero);
int PowerOf(const World& world, Role& lord, const Lineup& lineup);

}  // namespace local_server
