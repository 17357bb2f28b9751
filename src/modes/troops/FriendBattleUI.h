#pragma once
#include <functional>

#include "battle/BattleResult.h"
#include "platform/ui/Ui.h"

class ResultSky;
class FightResults;

// Shows the score of a battle between three troops per side: the interim score after each fight, then the final result.
class FriendBattleUI : public Component {
public:
    GameObject* EndObj = nullptr;    // parent of the whole result display; a tap on it continues
    Widget* blackOverlay = nullptr;  // black overlay above the fight and its buttons
    FightResults* fightResults = nullptr;
    Label* ScoreLb = nullptr;
    Label* noteLb = nullptr;
    GameObject* ResultObj = nullptr;
    TweenScale* resultTween = nullptr;
    ResultSky* FinalObj = nullptr;
    float ScoreDelaySeconds = 0;  // real seconds from the end of a fight to its score; set by the scene
    float AutoEndTime = 2;        // seconds for which the score is shown

    // onShowEnd is called while a black overlay hides the battlefield, so it can set up the next fight.
    void ShowStageResult(BattleResult result, int userScore, int targetScore, std::function<void()> onShowEnd);
    void ShowFinialResult(BattleResult result, int userScore, int targetScore, std::function<void()> onShowEnd);
    void ShowNote(const std::string& text);  // adds a line below the final result
    void Stop();                             // hides the display and cancels pending callbacks

private:
    void OnCreate() override;
    void Show(int userScore, int targetScore);
    void End();
    Routine ShowInterimScore(int userScore, int targetScore);
    Routine DarkenAndChangeTroops(std::function<void()> setUpNextFight);

    std::function<void()> _onStageShowEndAction;
};
