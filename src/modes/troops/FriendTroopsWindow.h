#pragma once
#include "app/ui/FullScreenWindow.h"
#include "modes/troops/OwnTroops.h"

class FriendTroopSetView;

// The window of the player's three troops: changes their order, or opens the lineup editor.
//
//     MainCityManager::Open<FriendTroopsWindow>(UserInfo::friendManager->troops);
class FriendTroopsWindow : public FullScreenWindow {
public:
    FriendTroopSetView* TroopSetView = nullptr;
    GameObject* changeOrderBtn = nullptr;
    GameObject* editHeroesBtn = nullptr;

    using FullScreenWindow::Show;
    void Show(OwnTroops& troops);  // loads the troops first if necessary
    void Hide() override;
    void Init() override;

private:
    void OnChangeOrderBtn();
    void OnEditHeroesBtn();

    OwnTroops::ZhenRong _curZhenRong;
    bool _anyChange = false;  // true if the player has changed the order of the troops
    Handler<> _confirmZhenRong;
    FriendBattleZhenRong::SaveStrategy _saveStrategy;
};
