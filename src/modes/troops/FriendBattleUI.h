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
    Widget* veil = nullptr;        // black, over the fight and its buttons
    Verdicts* verdicts = nullptr;
    Label* ScoreLb = nullptr;
    GameObject* ResultObj = nullptr;
    TweenScale* stamp = nullptr;
    ResultSky* FinalObj = nullptr;
    float LastBlowTime = 1;  // seconds from the end of a fight to its score: the last one falls in sight
    float AutoEndTime = 2;   // seconds that the score of a fight stands

    // onShowEnd runs while the veil hides the field, so that it can be set up for the next fight.
    void ShowStageResult(BattleResult result, int userScore, int targetScore, std::function<void()> onShowEnd);
    void ShowFinialResult(BattleResult result, int userScore, int targetScore, std::function<void()> onShowEnd);
    void Stop();  // shows nothing more, and nothing follows

private:
    void OnCreate() override;
    void Show(int userScore, int targetScore);
    void End();
    Routine ShowStage(int userScore, int targetScore);
    Routine ChangeTroops(std::function<void()> setUp);

    std::function<void()> _onStageShowEndAction;
};
