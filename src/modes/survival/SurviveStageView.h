#pragma once
#include "modes/survival/SurviveRecords.h"
#include "platform/ui/Ui.h"

class Carriage;
class IslandPainting;
class IslandTitle;
class WaysideChest;

// A level of an island: whoever bars the way. The one who was beaten lies on the road.
class SurviveLevelView : public Component {
public:
    Carving* standing = nullptr;  // who is to be fought now; one of the three is seen
    Carving* waiting = nullptr;
    Carving* fallen = nullptr;
    GameObject* sun = nullptr;  // behind the one who is to be fought now
    GameObject* fightBtn = nullptr;
    Label* failedLb = nullptr;  // in its place
    WaysideChest* treasure = nullptr;
    TweenScale* treasureTween = nullptr;

    void Show(const SurviveLevelInfo& level);
    bool IsFighting() const;

private:
    void OnCreate() override;
    void OnTap(GameObject*);

    SurviveLevelInfo info;
};

// An island on the scroll.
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
