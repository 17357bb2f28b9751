#pragma once
#include "app/ui/FullScreenWindow.h"
#include "modes/troops/FriendBattleInfo.h"

class FriendBattleZhenRong;
class FriendTroopSetView;
class TroopRow;

// The opponent's troops on their side of the board.
class FriendTargetZhenRongView : public Component {
public:
    std::vector<TroopRow*> TroopItems;

    void Show(const std::shared_ptr<FriendTargetZhenRong>& zhenRong);  // hides the view if zhenRong is null
};

// The window before a battle between three troops: shows which troops will meet. A changed order only applies to this
// battle. If the server refuses the battle, the caller hides this window and loads its own list of opponents again.
//
//     MainCityManager::Open<FriendBattleWindow>(own, target, FriendBattleWindow::StartBattle{this, &View::OnStart});
class FriendBattleWindow : public FullScreenWindow {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;
    using StartBattle = Handler<const ZhenRong&>;  // argument: the player's troops, in the order chosen for this battle

    FriendTroopSetView* UserTroopSetView = nullptr;
    FriendTargetZhenRongView* TargetTroopView = nullptr;
    GameObject* VsSprite = nullptr;  // strokes between opposing troops
    GameObject* changeOrderBtn = nullptr;
    GameObject* startBtn = nullptr;

    using FullScreenWindow::Show;
    void Show(const ZhenRong& userZhenRong, const std::shared_ptr<FriendTargetZhenRong>& targetZhenRong,
              StartBattle onStartBattle);
    void Init() override;

private:
    void OnChangeOrderBtn();
    void OnStartBtn();

    ZhenRong _userZhenRong;
    StartBattle _onStartBattleAction;
};
