#pragma once

#include <string>

#include "Protocol.h"
#include "World.h"

namespace local_server {

enum FightResult { Win = 0, Lose = 1 };  // result of a battle, as sent by the client

// A battle from its start to its result. The client repeats both requests if a reply was lost; the server then sends
// the same reply again and counts the battle once.
struct PendingBattle {
    int target = 0;  // id of the opponent or battle; 0 once the result is known
    int day = 0;     // day on which the battle started; its result counts for this day
    int64_t startTime = 0;
    std::string resultReply;  // reply to the battle's result, for repeated requests

    // Starts a battle. If it is started again, the first start time is kept, so that a player can't restart a losing
    // battle again and again.
    void StartBattle(const World& world, int newTarget, bool isNewBattle = true) {
        target = newTarget;
        if (!isNewBattle) return;
        day = world.Today();
        startTime = world.Now();
    }
    // If the reply to the start was lost, the same battle can be started again without paying. The client closes a
    // silent connection after 20 seconds, so the limit must be longer than that.
    bool CanRestart(const World& world) const {
        constexpr int64_t RestartSeconds = 30;
        return target != 0 && world.Now() - startTime < RestartSeconds;
    }
    bool IsRestart(const World& world, int newTarget) const { return target == newTarget && CanRestart(world); }

    void StoreResultReply(const Body& body) {
        target = 0;
        resultReply = body.bytes;
    }
    void ResendReply(Body& body) const {
        if (resultReply.empty()) Refuse("没有进行中的战斗");
        body.bytes += resultReply;
    }
};

}  // namespace local_server
