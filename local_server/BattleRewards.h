#pragma once

#include <utility>
#include <vector>

#include "Reply.h"

namespace local_server {

// The rewards of a battle, drawn when it starts.
struct BattleRewards {
    int gold = 0;
    int diamonds = 0;
    std::vector<std::pair<int, int>> items;
};
BattleRewards RollBattleRewards(const Request& request, const Row& battle, int times = 1);

// Gives and writes the rewards for one or several victories, and takes the stamina. Only the given heroes gain
// experience.
void GiveRewardsAndExp(Request& request, Body& body, const Row& battle, int times, const BattleRewards& rewards,
                       const std::vector<int>& heroes);

// Gives and writes the rewards of a battle that brings no experience and costs no stamina.
void GiveBattleRewards(const Request& request, Body& body, const BattleRewards& rewards);

}  // namespace local_server
