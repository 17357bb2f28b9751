#pragma once
#include "platform/base/Tracked.h"

class BaseEventBody;

// Decides when to ask the player for a rating in the app store, and requests the reward after he has been there long
// enough. Until he has rated, he is asked after each victory in a certain battle, once per login after a level-up, and
// again if he comes back too early.
class EvaluateLogic : public Tracked {
public:
    bool Evaluated = true;  // true if the player has already rated the game, or ratings are disabled

    EvaluateLogic();
    void UpdateInfo(Handler<> onUpdateEnd, Handler<> onFailed = nullptr);
    void AskForRatingWhenIdle();  // asks for a rating after a level-up or a certain victory, if no window is open

private:
    void OnLordLvUp();
    void OnBattleEnd(BaseEventBody& info);
    void OnStartEvaluate();
    void OnEndEvaluate();
    void ClaimReward();
    void AskToRetryClaim();

    Ref<Tracked> m_ratingDueSession;  // login session in which the player is still to be asked for a rating, or null
    Ref<Tracked>
        m_levelUpRatingSession;   // login session in which a level-up has already been a reason to ask for a rating
    bool _startEvaluate = false;  // true while the player is in the app store to rate the game
    int _startEvaluateTime = 0;
};
