#pragma once

#include <utility>
#include <vector>

#include "FighterValues.h"
#include "Records.h"

namespace local_server {

// What a battle can bring, drawn when it begins.
struct Spoils {
    int gold = 0;
    int diamonds = 0;
    std::vector<std::pair<int, int>> items;
};

// The whole set-up of a battle, as the client fights it.
void WriteBattleSetup(const Request& request, Body& body, const Row& battle, const Lineup& lineup,
                      const Spoils& spoils);

// Its parts, for battles of other kinds.
void WriteBonds(const Request& request, Body& body, const Lineup& lineup);
void WriteSquad(const Request& request, Body& body, const Lineup& lineup);  // the lord and his heroes
void WriteMonster(const Request& request, Body& body, int monster);

}  // namespace local_server
