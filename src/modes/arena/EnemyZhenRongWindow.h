#pragma once
#include <functional>
#include <memory>

#include "app/ui/FullScreenWindow.h"

class FighterBriefItem;
struct NetPlayerZhenInfo;

// Another player's lineup: a folded letter, with a fold for the sender and one for each of his heroes.
class EnemyZhenRongWindow : public FullScreenWindow {
public:
    // By the template
    Carving* iconSp = nullptr;
    Label* nameLb = nullptr;
    Label* lordLvLb = nullptr;
    Label* powerLb = nullptr;
    std::vector<FighterBriefItem*> fighterItemList;

    using FullScreenWindow::Show;
    void Show(std::shared_ptr<NetPlayerZhenInfo> player);  // none hides it
    void UpdateDisplay() override;

    static void Build(EnemyZhenRongWindow& window, Layout& ui, const Layout::Build& below = {});

protected:
    std::shared_ptr<NetPlayerZhenInfo> curPlayerZhen;
};

// The same as a challenge: its red button begins what the owner of the window says.
class FightEnemyZhenRongView : public EnemyZhenRongWindow {
public:
    GameObject* confirmFightBtn = nullptr;  // by the template
    std::function<void()> onAction;

private:
    void OnCreate() override;
    void OnConfirm(GameObject*);
};
