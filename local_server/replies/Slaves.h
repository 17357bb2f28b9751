#pragma once

#include <map>
#include <string>
#include <vector>

#include "Reply.h"

namespace local_server {

// A friend whom a lord has beaten and who works for him.
struct Slave {
    int roleId = 0;
    std::string model;  // name of the model that shows the slave in his master's city
    int64_t caughtAt = 0;
    int64_t fasterSince = 0;  // time since which the slave works at double speed; 0 if he doesn't
};

// A master's actions on one lord. They are kept when the lord is freed, so that catching him again doesn't reset the
// daily counts.
struct SlaveTurns {
    int day = 0;       // day for which `squeezed` and `tended` are counted
    int squeezed = 0;  // how often the master has squeezed gold out of the lord today
    int tended = 0;    // how often the master has placated or bullied the lord today
    int64_t nextSqueeze = 0, nextTending = 0;
    bool waitPaidOff = false, tendingPaidOff = false;  // paid to skip the wait until `nextSqueeze`, `nextTending`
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
    std::map<int, SlaveTurns> turns;  // the role's actions on each lord that it has enslaved, by lord id
    int masterId = 0;                 // id of the lord who last enslaved this one
    int caught = 0;                   // total number of lords that this one has enslaved

    // The last battle for a slave. Its result counts once; a repeated report gets the same reply.
    SlaveFight fight{};
    int opponentId = 0;
    bool isReported = false;
    int answer = 0, nextState = 0;

    int64_t nextRaid = 0;  // time of the next attempt of an NPC friend to enslave this lord
    int64_t rescueAt = 0;  // time at which an NPC friend frees this lord
};

Role* MasterOf(World& world, Role& role);  // null if the lord isn't a slave
void BeginSlaveFight(const Request& request, SlaveFight fight, int opponentId);
void CatchUpSlaves(const Request& request);

}  // namespace local_server
