#pragma once
#include "modes/survival/SurviveRecords.h"
#include "platform/ui/Ui.h"

class Carriage;
class IslandPainting;
class IslandTitle;
class RewardChest;

// One level with its enemy; a beaten enemy lies on the road.
class SurviveLevelView : public Component {
public:
    PieceWidget* currentEnemyIcon = nullptr;
    PieceWidget* upcomingEnemyIcon = nullptr;  // shown for enemies after the current one
    PieceWidget* beatenEnemyIcon = nullptr;
    GameObject* sunDisc = nullptr;  // sun disc behind the current enemy
    GameObject* fightBtn = nullptr;
    Label* failedLb = nullptr;  // shown instead of the fight button after a defeat
    RewardChest* treasure = nullptr;
    TweenScale* treasureTween = nullptr;

    void Show(const SurviveLevelInfo& level);

private:
    void OnCreate() override;
    void OnTap();

    SurviveLevelInfo info;
};

// One island on the scroll: its title, its levels and the carriage. Its landscape is a separate row, since the
// landscapes overlap the neighbouring islands and must all be drawn behind the levels.
class SurviveStageView : public Component {
public:
    static constexpr float Width = 480;

    IslandTitle* titleLb = nullptr;
    Label* statusLb = nullptr;
    GameObject* lockIcon = nullptr;
    Carriage* carriage = nullptr;
    std::vector<SurviveLevelView*> levelViews;

    void Show(const SurviveStageInfo& stage);
    static void ShowIsland(IslandPainting& island, const SurviveStageInfo& stage);
};
