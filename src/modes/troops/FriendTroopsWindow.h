#pragma once
#include "app/ui/FullScreenWindow.h"
#include "modes/troops/OwnTroops.h"

class FriendTroopSetView;

// The player's three troops at a glance: in which order they fight, and the way to their heroes.
//
//     MainCityManager::Open<FriendTroopsWindow>(UserInfo::friendManager->troops);
class FriendTroopsWindow : public FullScreenWindow {
public:
    FriendTroopSetView* TroopSetView = nullptr;
    GameObject* orderBtn = nullptr;
    GameObject* heroBtn = nullptr;

    using FullScreenWindow::Show;
    void Show(OwnTroops& troops);  // once they were fetched
    void Hide() override;
    void Init() override;

private:
    void OnOrderBtn(GameObject*);
    void OnHeroBtn(GameObject*);

    OwnTroops::ZhenRong _curZhenRong;
    bool _anyChange = false;  // the order was touched
    Handler<> _confirmZhenRong;
    FriendBattleZhenRong::SaveStrategy _saveStrategy;
};
