#pragma once
#include "app/ui/FullScreenWindow.h"
#include "modes/troops/FriendBattleZhenRong.h"

class FriendTroopSetView;

// The player's three troops at a glance: in which order they fight, and the way to their heroes.
//
//     MainCityManager::Open<FriendTroopsWindow>(lineup, Handler<>{this, &FriendListView::SaveZhenRong},
//                                               FriendBattleZhenRong::SaveStrategy{this,
//                                               &FriendListView::SaveStrategy});
class FriendTroopsWindow : public FullScreenWindow {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;

    FriendTroopSetView* TroopSetView = nullptr;
    GameObject* orderBtn = nullptr;
    GameObject* heroBtn = nullptr;

    using FullScreenWindow::Show;
    // The lineup is changed in place.
    void Show(const ZhenRong& curZhenRong, Handler<> onZhenRongConfirmAction,
              FriendBattleZhenRong::SaveStrategy onSaveStrategyAction);
    void Hide() override;
    void Init() override;

private:
    void OnOrderBtn(GameObject*);
    void OnHeroBtn(GameObject*);

    ZhenRong _curZhenRong;
    bool _anyChange = false;  // the order was touched
    Handler<> _confirmZhenRong;
    FriendBattleZhenRong::SaveStrategy _saveStrategy;
};
