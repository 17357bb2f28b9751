#pragma once

#include "Protocol.h"

namespace local_server {

enum Result { Win = 0, Lose = 1 };  // of a fight, as the client tells it

// What was answered to the end of a fight. That counts once: whoever heard nothing tells it again and gets the same
// answer.
struct FightAnswer {
    std::string bytes;

    void TellAgain(Body& body) const {
        if (bytes.empty()) Refuse("没有进行中的战斗");
        body.bytes += bytes;
    }
};

}  // namespace local_server
