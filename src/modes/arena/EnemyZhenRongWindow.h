#pragma once
#include <functional>
#include <memory>

#include "app/ui/FullScreenWindow.h"

class FighterBriefItem;
struct NetPlayerZhenInfo;

// Shows another player's lineup, drawn as a folded letter with a section for each hero.
class EnemyZhenRongWindow : public FullScreenWindow {
public:
    // Widgets, set by the window's template.
    PieceWidget* playerIcon = nullptr;
    Label* nameLb = nullptr;
    Label* lordLvLb = nullptr;
    Label* powerLb = nullptr;
    std::vector<FighterBriefItem*> fighterItemList;

    using FullScreenWindow::Show;
    void Show(std::shared_ptr<NetPlayerZhenInfo> player);  // hides the window if player is null
    void UpdateDisplay() override;

    static void Build(EnemyZhenRongWindow& window, Layout& ui, const Layout::Build& belowLineup = {});

protected:
    std::shared_ptr<NetPlayerZhenInfo> curPlayerZhen;
};

// An EnemyZhenRongWindow with a red button to fight. The owner of the window sets the button's action.
class FightEnemyZhenRongView : public EnemyZhenRongWindow {
public:
    GameObject* confirmFightBtn = nullptr;  // the red button, set by the window's template
    std::function<void()> onAction;

private:
    void OnCreate() override;
    void OnConfirm();
};
