#pragma once

#include <map>
#include <utility>
#include <vector>

#include "Armies.h"

namespace local_server {

// The uncollected yield of a mine.
struct Yield {
    int id = 0;  // id of the mail that contains the yield
    int kind = 0;
    int hours = 0;
    int64_t time = 0;  // end of the last hour that is counted in the yield
};

// A mine. It belongs to its last conqueror for one day.
struct Mine {
    int id = 0;
    int city = 0, page = 0, position = 0;
    int kind = 0;
    int level = 0;  // level of the NPC lords who attack the mine

    int ownerId = 0;         // owner's id; 0 if the mine is free
    int64_t ownedSince = 0;  // time since which the mine has had its owner, or has been free
    Lineup defenceLineup;
    CastPlan plan;
    Yield yield;
    std::pair<int, int> extraReward{0, 0};  // type id and count of an extra reward
    int64_t nextExtraRewardTime = 0;

    int64_t conquestProtectionEnd = 0;
    int64_t theftProtectionEnd = 0;
    int64_t nextNpcAttackTime = 0;  // time of the next attack by an NPC lord
    int attackerId = 0;             // id of the lord who is fighting for the mine now
    int64_t attackEndTime = 0;
};

// All mines by id, after simulating the attacks of NPC lords up to now.
std::map<int, Mine>& GetMines(World& world);
void SetMineOwner(World& world, Mine& mine, Role& lord, int64_t time);

// A battle report for a role.
struct MineReport {
    int id = 0;
    int typeId = 0;  // mail type: the mine was lost, defended or robbed
    int64_t time = 0;
    int kind = 0;  // type of the mine
    std::string attackerName;
    std::vector<std::pair<int, int>> lostItems;
};
struct MineRecords {
    std::vector<Yield> yields;        // uncollected yields of mines that the role has lost
    std::vector<MineReport> reports;  // the latest ones, newest first
    int robberyCount = 0;
};

// The goods that a mine yields in a number of hours.
std::pair<int, int> YieldItems(const World& world, int kind, int hours);

// The type of mails that contain a mine's yield. Such a mail is deleted when its yield is collected.
constexpr int YieldMailType = 4;
std::vector<ItemChange> CollectYield(const Request& request, int id);

void WriteMineCities(const Request& request, Body& body);

// For test accounts: gives the role a mine as if it had held it for five hours, with reports of two attacks.
void AddTestMine(World& world, Role& role);

}  // namespace local_server
