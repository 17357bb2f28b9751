#pragma once
#include "platform/base/Tracked.h"

class BaseEventBody;

// The invitation to rate the game: when it comes, and what the player gets once he has been away at the store for long
// enough. It comes again until he has rated.
class EvaluateLogic : public Tracked {
public:
    bool Evaluated = true;  // already rated, or nobody is asked

    EvaluateLogic();
    void UpdateInfo(Handler<> onUpdateEnd, Handler<> onFailed = nullptr);

private:
    void OnLordLvUp(BaseEventBody&);
    void OnBattleEnd(BaseEventBody& info);
    void OnStartEvaluate(BaseEventBody&);
    void OnEndEvaluate(BaseEventBody&);

    bool _startEvaluate = false;  // the store is open
    int _startEvaluateTime = 0;
};
