#pragma once

#include <string>

#include "Protocol.h"
#include "World.h"

namespace local_server {

enum Result { Win = 0, Lose = 1 };  // of a fight, as the client tells it

// A fight from its beginning to its result. Replies get lost, so both are told again at times, and count once.
struct OpenFight {
    int target = 0;  // who or what is fought; 0 once the result is known
    int day = 0;     // on which it began, and for which it counts
    int64_t begunAt = 0;
    std::string answer;  // to its result

    // Its time counts from the first beginning, so nobody undoes a losing fight again and again.
    void Begin(const World& world, int newTarget, bool isNew = true) {
        target = newTarget;
        if (!isNew) return;
        day = world.Today();
        begunAt = world.Now();
    }
    // Whoever heard nothing of the set-up begins the same fight again, which costs nothing then. The client gives up a
    // silent connection after 20 seconds, so there is time for it.
    bool CanBeginAgain(const World& world) const {
        constexpr int64_t Seconds = 30;
        return target != 0 && world.Now() - begunAt < Seconds;
    }
    bool IsBegunAgain(const World& world, int newTarget) const { return target == newTarget && CanBeginAgain(world); }

    void End(const Body& body) {
        target = 0;
        answer = body.bytes;
    }
    void TellAgain(Body& body) const {
        if (answer.empty()) Refuse("没有进行中的战斗");
        body.bytes += answer;
    }
};

}  // namespace local_server
