#pragma once

#include <map>
#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// A friend whom a lord has beaten and who works for him.
struct Slave {
    int roleId = 0;
    std::string model;  // what walks in his master's city
    int64_t caughtAt = 0;
    int64_t fasterSince = 0;  // 0: at his own pace
};

// A master's turns with one lord. They stay when the lord is freed, so that catching him again brings no new ones.
struct SlaveTurns {
    int day = 0;       // on which the turns below were taken
    int squeezed = 0;  // times
    int tended = 0;    // times, kindly or not
    int64_t nextSqueeze = 0, nextTending = 0;
    bool waitPaidOff = false, tendingPaidOff = false;  // the present wait was ended with diamonds
};

enum class SlaveEnd { Slaving = 0, TimeIsUp = 1, FreedByOther = 2, FreedHimself = 3 };

// One who has left, as long as his master may still ask for him.
struct FormerSlave {
    int roleId = 0;
    SlaveEnd end{};
    int served = 0;
    int earned = 0;
};

enum class SlaveFight { None = 0, Catch = 1, Rescue = 2, FightBack = 3 };

struct Slaves {
    std::vector<Slave> list;
    std::vector<FormerSlave> former;
    std::map<int, SlaveTurns> turns;  // by the lord's id
    int masterId = 0;                 // who caught this lord last
    int caught = 0;                   // in all

    // The fight that was begun last. It is reported once, and told the same again.
    SlaveFight fight{};
    int opponentId = 0;
    bool isReported = false;
    int answer = 0, nextState = 0;

    int64_t nextRaid = 0;  // when a friend tries to catch this lord
    int64_t rescueAt = 0;  // when another one frees him
};

Role* MasterOf(World& world, Role& role);  // null for a free lord
void BeginSlaveFight(const Request& request, SlaveFight fight, int opponentId);
void CatchUpSlaves(const Request& request);

}  // namespace local_server
