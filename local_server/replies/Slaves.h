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
    int64_t captureTime = 0;
    int64_t speedUpStartTime = 0;  // time since which the slave works at double speed; 0 if he doesn't
};

// A master's actions on one lord. They are kept when the lord is freed, so that catching him again doesn't reset the
// daily counts.
struct MasterActions {
    int day = 0;             // day for which `squeezed` and `tended` are counted
    int squeezeCount = 0;    // how often the master has squeezed gold out of the lord today
    int treatmentCount = 0;  // how often the master has placated or bullied the lord today
    int64_t nextSqueezeTime = 0, nextTreatmentTime = 0;
    bool isSqueezeWaitSkipped = false,
         isTreatmentWaitSkipped = false;  // paid to skip the wait until `nextSqueezeTime`, `nextTreatmentTime`
};

enum class SlaveryEnd { StillSlave = 0, TimeIsUp = 1, FreedByOther = 2, FreedHimself = 3 };

// A former slave, kept until his master has seen the final report.
struct FormerSlave {
    int roleId = 0;
    SlaveryEnd releaseReason{};
    int servedSeconds = 0;
    int earnedGold = 0;
};

enum class SlaveFight { None = 0, Catch = 1, Rescue = 2, FightBack = 3 };

struct Slaves {
    std::vector<Slave> list;
    std::vector<FormerSlave> formerSlaves;
    std::map<int, MasterActions> actionsByLord;  // the role's actions on each lord that it has enslaved, by lord id
    int masterId = 0;                            // id of the lord who last enslaved this one
    int enslavedLordCount = 0;                   // total number of lords that this one has enslaved

    // The last battle for a slave. Its result counts once; a repeated report gets the same reply.
    SlaveFight fight{};
    int opponentId = 0;
    bool hasFightResult = false;
    int fightResultCode = 0, relationAfterFight = 0;

    int64_t nextRaidTime = 0;  // time of the next attempt of an NPC friend to enslave this lord
    int64_t rescueTime = 0;    // time at which an NPC friend frees this lord
};

Role* FindMaster(World& world, Role& role);  // null if the lord isn't a slave
// Refuses a battle that the lords' present relation doesn't allow, such as catching one's own master.
void CheckSlaveFight(const Request& request, SlaveFight fight, Role& opponent);
void StartSlaveFight(const Request& request, SlaveFight fight, int opponentId);
void SimulateSlaveRaids(const Request& request);

}  // namespace local_server
