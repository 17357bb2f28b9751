#pragma once

#include "app/ui/FullScreenWindow.h"
#include "config/battle/SpecialBattleConfig.h"
#include "modes/special/scenery/Scenery.h"

struct BattleConfig;

// One difficulty, drawn as an eclipse: the more of the sun is covered, the harder.
class DiffcultyChooseItem : public Widget {
public:
    Label* nameLb = nullptr;
    Label* requiredLevelLb = nullptr;
    GameObject* nameBackground = nullptr;
    GameObject* swipeBtn = nullptr;  // button to sweep (win without a fight); replaces the name once that is possible
    Amount* swipeCost = nullptr;
    BattleDiffculty diffculty{};
    std::string sign;  // Chinese character that represents the enemy
    Color fire;        // colour of the glowing edge of the eclipsed sun
    bool isRecommended = false;

    void Init(BattleDiffculty newDiffculty, Handler<BattleDiffculty> onChoose, Handler<const BattleConfig*> onSwipe);
    // battle is null if this difficulty isn't available.
    void DataBind(int requireLv, int curLordLv, const BattleConfig* battle);
    bool IsOpen() const { return m_battle && m_lordHasRequiredLevel; }
    bool CanSwipe() const { return swipeBtn->IsActive(); }

    void Draw(Painter& painter) override;

private:
    const BattleConfig* m_battle = nullptr;
    bool m_lordHasRequiredLevel = false;
};

// Chooses the difficulty of a weapon or boss battle, or sweeps the battle (wins it again without a fight).
class DiffcultyChooseWindow : public FullScreenWindow {
public:
    class SceneryBackground;
    SceneryBackground* background = nullptr;
    Label* leftCntLb = nullptr;
    Amount* strengthCost = nullptr;
    Amount* swipeTickets = nullptr;
    std::vector<DiffcultyChooseItem*> itemList;
    PieceWidget* lord = nullptr;  // marks the recommended difficulty

    void Init() override;
    using FullScreenWindow::Show;
    void Show(const SpecialBattleConfig& config, int leftCnt, Handler<BattleDiffculty> onChoose,
              Handler<const BattleConfig*> onSwipe);
    void OnSwipeEnd(int leftCnt);
    void Hide() override;

private:
    void MarkRecommendedDiffculty();

    Handler<BattleDiffculty> onChooseDiffculty;
    Handler<const BattleConfig*> onSwipeAction;
};
