#pragma once

#include <map>
#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// A friend whom a lord has beaten and who works for him.
struct Slave {
    int roleId = 0;
    std::string model;  // model in the master's city
    int64_t caughtAt = 0;
    int64_t fasterSince = 0;  // start of the doubled speed; 0: normal speed
};

// A master's actions on one lord. They are kept when the lord is freed, so that catching him again brings no new ones.
struct SlaveTurns {
    int day = 0;       // day of the counts below
    int squeezed = 0;  // number of times
    int tended = 0;    // number of treatments
    int64_t nextSqueeze = 0, nextTending = 0;
    bool waitPaidOff = false, tendingPaidOff = false;  // the player has paid to skip the current waiting time
};

enum class SlaveEnd { Slaving = 0, TimeIsUp = 1, FreedByOther = 2, FreedHimself = 3 };

// A former slave, kept until his master has seen the final report.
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
    std::map<int, SlaveTurns> turns;  // by lord id
    int masterId = 0;                 // the lord who has caught this one last
    int caught = 0;                   // total number of caught lords

    // The last battle for a slave. Its result counts once; a repeated report gets the same reply.
    SlaveFight fight{};
    int opponentId = 0;
    bool isReported = false;
    int answer = 0, nextState = 0;

    int64_t nextRaid = 0;  // time of the next attempt to catch this lord
    int64_t rescueAt = 0;  // time at which another friend frees him
};

Role* MasterOf(World& world, Role& role);  // null if the lord isn't a slave
void BeginSlaveFight(const Request& request, SlaveFight fight, int opponentId);
void CatchUpSlaves(const Request& request);

}  // namespace local_server
