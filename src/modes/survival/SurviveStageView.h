#pragma once
#include "modes/survival/SurviveRecords.h"
#include "platform/ui/Ui.h"

class Carriage;
class IslandPainting;
class IslandTitle;
class WaysideChest;

// One level with its enemy; a beaten enemy lies on the road.
class SurviveLevelView : public Component {
public:
    PieceWidget* standing = nullptr;  // shown for the current enemy
    PieceWidget* waiting = nullptr;   // shown for enemies after the current one
    PieceWidget* fallen = nullptr;    // shown for beaten enemies
    GameObject* sun = nullptr;        // sun disc behind the current enemy
    GameObject* fightBtn = nullptr;
    Label* failedLb = nullptr;  // shown instead of the fight button after a defeat
    WaysideChest* treasure = nullptr;
    TweenScale* treasureTween = nullptr;

    void Show(const SurviveLevelInfo& level);
    bool IsFighting() const;

private:
    void OnCreate() override;
    void OnTap(GameObject*);

    SurviveLevelInfo info;
};

// One island on the scroll.
class SurviveStageView : public Component {
public:
    static constexpr float Width = 480;

    IslandPainting* painting = nullptr;
    IslandTitle* titleLb = nullptr;
    Label* statusLb = nullptr;
    GameObject* lockSp = nullptr;
    Carriage* cart = nullptr;
    std::vector<SurviveLevelView*> levelViews;

    void Show(const SurviveStageInfo& stage);
};
