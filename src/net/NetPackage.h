#pragma once

#include <memory>
#include <string>

#include "net/GameAction.h"

// One exchange with the server, from its sending to its end.
struct NetPackage {
    std::unique_ptr<GameAction> Action;
    NetReader Reader;
    Handler<> onFailed;
    Ref<Tracked> Player;  // who asked; once he has left, nobody hears of the reply

    double SendTime = 0;
    bool ShowsLoading = false;
    // On a TCP connection: why it ended without a reply.
    std::string ErrorMsg;
    bool IsOverTime = false;
};
