#pragma once
#include <functional>

#include "battle/BattleResult.h"
#include "platform/ui/Ui.h"

class ResultSky;
class Verdicts;

// Between the fights of a battle of three troops, and at its end: who has won which.
class FriendBattleUI : public Component {
public:
    GameObject* EndObj = nullptr;  // all of it; a tap goes on
    TweenAlpha* BlackTween = nullptr;
    Verdicts* verdicts = nullptr;
    Label* ScoreLb = nullptr;
    GameObject* ResultObj = nullptr;
    TweenScale* stamp = nullptr;
    TweenAlpha* appears = nullptr;
    ResultSky* FinalObj = nullptr;
    float AutoEndTime = 2;  // seconds

    void ShowStageResult(BattleResult result, int userScore, int targetScore, std::function<void()> onShowEnd);
    void ShowFinialResult(BattleResult result, int userScore, int targetScore, std::function<void()> onShowEnd);
    void Stop();  // shows nothing more, and nothing follows

private:
    void OnCreate() override;
    void Show(int userScore, int targetScore, std::function<void()> onShowEnd);
    void End();
    Routine EndByItself();

    std::function<void()> _onStageShowEndAction;
};
