#pragma once

#include <map>
#include <utility>
#include <vector>

#include "Armies.h"

namespace local_server {

// What a mine has brought and nobody has fetched yet.
struct Yield {
    int id = 0;  // of its mail
    int kind = 0;
    int hours = 0;
    int64_t time = 0;  // of the last of them
};

// A mine of the world. It belongs to whoever took it last, for a day.
struct Mine {
    int id = 0;
    int city = 0, page = 0, position = 0;
    int kind = 0;
    int level = 0;  // of the lords who come for it

    int holder = 0;     // a lord's id; 0: it is free
    int64_t since = 0;  // he has held it, or it has been free
    Lineup garrison;    // of a player
    Plan plan;
    Yield yield;
    std::pair<int, int> extra{0, 0};  // an item that waits there, and how many
    int64_t nextExtra = 0;

    int64_t safeUntil = 0;      // nobody can take it
    int64_t unharmedUntil = 0;  // nobody can rob it
    int64_t nextVisit = 0;      // another lord comes
    int attacker = 0;           // who fights for it just now
    int64_t attackedUntil = 0;
};

// All mines as they are now, by their ids.
std::map<int, Mine>& Mines(World& world);
void TakeMine(World& world, Mine& mine, Role& lord, int64_t time);

// What fights and hours have left for a role beside its mines.
struct MineReport {
    int id = 0;
    int typeId = 0;  // of its mail
    int64_t time = 0;
    int kind = 0;  // of the mine
    std::string attacker;
    std::vector<std::pair<int, int>> lost;
};
struct MineRecords {
    std::vector<Yield> yields;  // of mines that he holds no more
    std::vector<MineReport> reports;
    int robberies = 0;
};

// What so many hours of a mine's yield are.
std::pair<int, int> GoodsOf(const World& world, int kind, int hours);

// The mail that brings a mine's yield. It is gone once that is fetched.
constexpr int YieldMail = 4;
std::vector<Change> FetchYield(const Request& request, int id);

void WriteMineCities(const Request& request, Body& body);

// Gives a role a mine that it has held for some hours, with all that may have happened there.
void AddOldMine(World& world, Role& role);

}  // namespace local_server
