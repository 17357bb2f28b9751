#pragma once

#include <utility>
#include <vector>

#include "Reply.h"

namespace local_server {

// How a lord's heroes cast when nobody commands them. Until he has made a plan they cast from the front to the back.
struct Plan {
    bool isMade = false;
    std::vector<std::pair<int, int>> casts;  // when a turn comes, and the id of the hero who casts then
};
Plan ReadPlan(const Request& request);  // refuses heroes whom the role does not have
void WritePlan(Body& body, const Plan& plan);

// A lord and those whom he sends into one fight.
struct Army {
    Role* lord = nullptr;
    Lineup lineup;
    Plan plan;

    // A lord whom nobody plays, with the heroes he always has.
    static Army Of(Role& lord) { return {&lord, lord.lineup, {}}; }
};

// The lineup that a request sends into a fight. Refuses also one with nobody in it.
Lineup ReadAttackers(const Request& request);
// Of a lineup that was saved: those who have not joined the formation since.
Lineup WithoutFormation(const Request& request, Lineup lineup);

// The set-up of a fight between two lords, as the client fights it.
void WriteFight(const Request& request, Body& body, const Army& ours, const Army& theirs);
// The same for one of several fights: what the formations add is written once, before them.
void WriteBout(const Request& request, Body& body, const Army& ours, const Army& theirs);
void WriteFormationBonus(const Request& request, Body& body, Role& lord);

// What others see of an army before they fight it, and what it is worth.
void WriteArmy(const Request& request, Body& body, const Army& army);
void WriteBrief(Body& body, const Hero& hero);
int PowerOf(const World& world, Role& lord, const Lineup& lineup);

}  // namespace local_server
