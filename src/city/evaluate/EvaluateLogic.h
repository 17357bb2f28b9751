#pragma once
#include "platform/base/Tracked.h"

// The invitation to rate the game.
class EvaluateLogic : public Tracked {
public:
    bool Evaluated = true;  // already rated, or nobody is asked

    void UpdateInfo(Handler<> onUpdateEnd, Handler<> onFailed = nullptr);
};
