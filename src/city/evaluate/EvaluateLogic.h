#pragma once
#include "platform/base/Tracked.h"

class BaseEventBody;

// Decides when to ask the player for a rating in the app store, and requests the reward after he has been there long
// enough. Until he has rated, he is asked after each victory in a certain battle, and once per login after a level-up.
class EvaluateLogic : public Tracked {
public:
    bool Evaluated = true;  // already rated, or ratings are disabled

    EvaluateLogic();
    void UpdateInfo(Handler<> onUpdateEnd, Handler<> onFailed = nullptr);
    void InviteWhenIdle();  // asks if there was an occasion and no window is open

private:
    void OnLordLvUp(BaseEventBody&);
    void OnBattleEnd(BaseEventBody& info);
    void OnStartEvaluate(BaseEventBody&);
    void OnEndEvaluate(BaseEventBody&);

    Ref<Tracked> _occasion;       // session of an occasion that wasn't used yet
    Ref<Tracked> _risen;          // session in which a level-up has already been an occasion
    bool _startEvaluate = false;  // the player is in the store
    int _startEvaluateTime = 0;
};
