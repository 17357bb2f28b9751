#pragma once
#include "app/ui/FullScreenWindow.h"
#include "modes/survival/SurviveRecords.h"
#include "platform/ui/Repeater.h"

class ActionResult;
class FightEnemyZhenRongView;
class SurviveStageView;
class SurviveZhenRongView;

// An island in the line that shows all of the way.
class SurviveStop : public Component {
public:
    Sprite* dot = nullptr;
    Label* title = nullptr;

    void Show(const SurviveStageInfo& stage, int current);
};

// The flight with the lord as a long scroll: what is past has colours, what comes is ink.
class SurviveBattleWindow : public FullScreenWindow {
public:
    // By the template
    List<SurviveStageView>* stageViews = nullptr;
    Repeater<SurviveStop>* stops = nullptr;  // all islands at a glance
    Brush* way = nullptr;                    // from the first stop to the last
    GameObject* completeObj = nullptr;
    Label* resetTimesLb = nullptr;
    Label* revivalItemLb = nullptr;
    Label* revivalCntLb = nullptr;
    Sprite* revivalIcon = nullptr;
    GameObject* shopBtn = nullptr;
    GameObject* resetBtn = nullptr;
    GameObject* revivalBtn = nullptr;
    FightEnemyZhenRongView* enemyZhenRongView = nullptr;
    SurviveZhenRongView* zhenRongView = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void FetchAnew() override;
    void Hide() override;

    void ChooseOnLevel(const SurviveLevelInfo& level);  // takes what waits there, or looks at who does

private:
    void OnInfo(ActionResult*);
    void GoToCurrent();
    void OnExtraAward(ActionResult* result);
    void OnEnemy(ActionResult* result);
    void PrepareFight();
    void OnLineup(ActionResult*);
    void StartFight();
    void ResetProgress(GameObject*);
    void Revival(GameObject*);
    void OnChange(ActionResult*) { UpdateDisplay(); }
};
