#pragma once
#include "platform/base/Tracked.h"

class BaseEventBody;

// The invitation to rate the game: when it comes, and what the player gets once he has been away at the store for long
// enough. It comes again until he has rated: after each victory in a certain battle, and once in a login after a
// level-up.
class EvaluateLogic : public Tracked {
public:
    bool Evaluated = true;  // already rated, or nobody is asked

    EvaluateLogic();
    void UpdateInfo(Handler<> onUpdateEnd, Handler<> onFailed = nullptr);
    void InviteInPeace();  // if there is an occasion, and nothing else to look at

private:
    void OnLordLvUp(BaseEventBody&);
    void OnBattleEnd(BaseEventBody& info);
    void OnStartEvaluate(BaseEventBody&);
    void OnEndEvaluate(BaseEventBody&);

    Ref<Tracked> _occasion;       // the session in which one came up, until he is invited
    Ref<Tracked> _risen;          // that in which a level-up was one
    bool _startEvaluate = false;  // the store is open
    int _startEvaluateTime = 0;
};
