#pragma once

#include <utility>
#include <vector>

#include "Reply.h"

namespace local_server {

// What a battle can bring, drawn when it begins.
struct Spoils {
    int gold = 0;
    int diamonds = 0;
    std::vector<std::pair<int, int>> items;
};
Spoils DrawSpoils(const Request& request, const Row& battle, int times = 1);

// Gives and writes what was won in so many battles of a kind, and takes their stamina. Only heroes who fought learn.
void GiveAward(Request& request, Body& body, const Row& battle, int times, const Spoils& spoils,
               const std::vector<int>& heroes);

// The same for a fight from which nobody learns and that costs no stamina.
void GiveSpoils(const Request& request, Body& body, const Spoils& spoils);

}  // namespace local_server
