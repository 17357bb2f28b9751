#pragma once
#include "app/ui/FullScreenWindow.h"
#include "modes/survival/SurviveRecords.h"
#include "platform/ui/Repeater.h"

class ActionResult;
class FightEnemyZhenRongView;
class IslandPainting;
class SurviveStageView;
class SurviveZhenRongView;

// One island in the overview at the top of the survival window.
class SurviveRouteStop : public Component {
public:
    Sprite* dot = nullptr;
    Label* title = nullptr;

    void Show(const SurviveStageInfo& stage, int current);
};

// The survival window, drawn as a scroll with islands. Islands that aren't reached yet are drawn without colour.
class SurviveBattleWindow : public FullScreenWindow {
public:
    // Widgets, set by the window's template.
    List<IslandPainting>* islandPaintings = nullptr;
    List<SurviveStageView>* stageViews = nullptr;
    Repeater<SurviveRouteStop>* stops = nullptr;  // overview of all islands
    Brush* routeLine = nullptr;                   // line that connects all stops
    GameObject* runCompleteNote = nullptr;
    Label* resetTimesLb = nullptr;
    Label* revivalItemNameLb = nullptr;
    Label* revivalItemCntLb = nullptr;
    Sprite* revivalItemIcon = nullptr;
    GameObject* shopBtn = nullptr;
    GameObject* resetBtn = nullptr;
    GameObject* revivalBtn = nullptr;
    FightEnemyZhenRongView* enemyZhenRongView = nullptr;
    SurviveZhenRongView* zhenRongView = nullptr;

    void Init() override;
    void Show() override;
    void UpdateDisplay() override;
    void RequestData() override;
    void Hide() override;

    void ChooseOnLevel(const SurviveLevelInfo& level);  // claims the reward of a level, or opens its enemy's lineup

private:
    void OnRunLoaded();
    void ShowRevivalItemCount();
    void ScrollToCurrentStage();
    void OnExtraAwardClaimed(ActionResult* result);
    void OnEnemyLineupLoaded(ActionResult* result);
    void PrepareFight();
    void OnOwnLineupLoaded();
    void StartFight();
    void ResetProgress();
    void Revival();
    void OnHealthLoaded();
    void AskToRevive();
};
