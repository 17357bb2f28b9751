#pragma once

#include "app/ui/FullScreenWindow.h"
#include "config/battle/SpecialBattleConfig.h"
#include "modes/special/scenery/Scenery.h"

struct BattleConfig;

// How hard the fight is: the more the enemy's piece covers the sun, the harder.
class DiffcultyChooseItem : public Widget {
public:
    Label* nameLb = nullptr;
    Label* levelLb = nullptr;
    GameObject* nameObj = nullptr;
    GameObject* swipeBtn = nullptr;  // in the name's place
    Amount* swipeCost = nullptr;
    BattleDiffculty diffculty{};
    std::string sign;  // of the enemy
    Color fire;        // around him
    bool isNext = false;

    void Init(BattleDiffculty shown, Handler<BattleDiffculty> onChoose, Handler<const BattleConfig*> onSwipe);
    void DataBind(int requireLv, int curLordLv, const BattleConfig* battle);  // none: it can't be fought
    bool IsOpen() const { return m_battle && m_isOpen; }
    bool CanSwipe() const { return swipeBtn->IsActive(); }

    void Draw(Painter& painter) override;

private:
    const BattleConfig* m_battle = nullptr;
    bool m_isOpen = false;  // the lord has the level for it; he may try it without
};

// The leaf of an enemy has opened: here the player chooses how hard he fights him, or sweeps.
class DiffcultyChooseWindow : public FullScreenWindow {
public:
    class Place;
    Place* place = nullptr;  // behind all
    Label* leftCntLb = nullptr;
    Amount* strengthCost = nullptr;
    Amount* swipeItem = nullptr;
    std::vector<DiffcultyChooseItem*> itemList;
    Carving* lord = nullptr;  // stands below what comes next

    void Init() override;
    using FullScreenWindow::Show;
    void Show(const SpecialBattleConfig& config, int leftCnt, Handler<BattleDiffculty> onChoose,
              Handler<const BattleConfig*> onSwipe);
    void OnSwipeEnd(int leftCnt);
    void Hide() override;

private:
    void ShowNext();

    Handler<BattleDiffculty> onChooseAction;
    Handler<const BattleConfig*> onSwipeAction;
};
