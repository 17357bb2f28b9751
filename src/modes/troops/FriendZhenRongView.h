#pragma once
#include "modes/troops/FriendBattleZhenRong.h"
#include "player/lineup/ZhenRongView.h"

// The lineup editor for three troops, one at a time; a hero fights in one of them. Each troop has its flag, and the
// raised one is that of the troop on the board.
class FriendZhenRongView : public ZhenRongView {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;

    std::vector<GameObject*> TroopTagMenu;  // the flags
    GameObject* nextBtn = nullptr;

    using ZhenRongView::Show;
    // The lineup is changed in place, and saved however the editor is left.
    void Show(const ZhenRong& curZhenRong, Handler<> onConfrimeAction,
              FriendBattleZhenRong::SaveStrategy onSaveStrategyAction);
    void Init() override;
    void ClickOnClose(GameObject* go) override;
    void OnChooseFighter(const Slot& slot) override;
    void MarkInBox(FighterZhenrongSlot& row, const FighterSlotInfo& slot) override;

private:
    void ProcessZhenRongInfo(const Lineup& lineup) override;
    void SetOnBoard(const Lineup& lineup);  // instead of who stands there
    void ChooseTroop(int index);
    void NextTroop() { ChooseTroop(_curChooseTroopIndex % FriendBattleZhenRong::MaxTroopIndex + 1); }
    void RaiseFlag(int index);
    int TroopOf(const std::shared_ptr<FighterInfo>& fighter) const;  // 0: in none
    void ChangeTroop(const Slot& slot);
    void OnNextBtn(GameObject*);
    void OnConfirm();
    void Close() { ZhenRongView::ClickOnClose(nullptr); }

    ZhenRong _zhenRongInfo;
    int _curChooseTroopIndex = 0;
    Handler<> _confirmAction;
    FriendBattleZhenRong::SaveStrategy _onSaveStrategy;
};
