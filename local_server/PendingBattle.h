#pragma once

#include <string>

#include "Protocol.h"
#include "World.h"

namespace local_server {

enum Result { Win = 0, Lose = 1 };  // result of a battle, as sent by the client

// A battle from its start to its result. The client repeats both requests if a reply was lost; the server then sends
// the same reply again and counts the battle once.
struct PendingBattle {
    int target = 0;  // id of the opponent or battle; 0 once the result is known
    int day = 0;     // day on which the battle started; its result counts for this day
    int64_t begunAt = 0;
    std::string answer;  // reply to the battle's result, for repeated requests

    // Starts a battle. If it is started again, the first start time is kept, so that a player can't restart a losing
    // battle again and again.
    void Begin(const World& world, int newTarget, bool isNew = true) {
        target = newTarget;
        if (!isNew) return;
        day = world.Today();
        begunAt = world.Now();
    }
    // If the reply to the start was lost, the same battle can be started again without paying. The client closes a
    // silent connection after 20 seconds, so the limit must be longer than that.
    bool CanBeginAgain(const World& world) const {
        constexpr int64_t Seconds = 30;
        return target != 0 && world.Now() - begunAt < Seconds;
    }
    bool IsBegunAgain(const World& world, int newTarget) const { return target == newTarget && CanBeginAgain(world); }

    void End(const Body& body) {
        target = 0;
        answer = body.bytes;
    }
    void ResendReply(Body& body) const {
        if (answer.empty()) Refuse("没有进行中的战斗");
        body.bytes += answer;
    }
};

}  // namespace local_server
