#pragma once

#include <memory>
#include <string>

#include "net/GameAction.h"

// One request and its reply.
struct NetPackage {
    std::unique_ptr<GameAction> Action;
    NetReader Reader;
    Handler<> onFailed;
    Ref<Tracked> Player;  // expires at the player's log-out; then the reply is ignored

    double SendTime = 0;
    bool ShowsLoadingMask = false;
    // For TCP: the reason if the request failed.
    std::string ErrorMsg;
    bool IsOverTime = false;
};
