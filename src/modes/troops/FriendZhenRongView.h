#pragma once
#include "modes/troops/FriendBattleZhenRong.h"
#include "player/lineup/ZhenRongView.h"

// The lineup editor for three troops. Each hero can be in one troop only. The raised flag marks the troop that is being
// edited.
class FriendZhenRongView : public ZhenRongView {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;

    std::vector<GameObject*> TroopTagMenu;  // flags to select a troop
    GameObject* nextBtn = nullptr;

    using ZhenRongView::Show;
    // Edits the given lineups directly. They are saved no matter how the editor is closed.
    void Show(const ZhenRong& curZhenRong, Handler<> onConfrimeAction,
              FriendBattleZhenRong::SaveStrategy onSaveStrategyAction);
    void Init() override;
    void ClickOnClose(GameObject* go) override;
    void OnChooseFighter(const Slot& slot) override;
    void AddHeroMarks(FighterZhenrongSlot& row, const FighterSlotInfo& slot) override;

private:
    void ProcessZhenRongInfo(const Lineup& lineup) override;
    void ShowLineupOnBoard(const Lineup& lineup);  // replaces the heroes on the board
    void ChooseTroop(int index);
    void ChooseNextTroop() { ChooseTroop(_curChooseTroopIndex % FriendBattleZhenRong::MaxTroopIndex + 1); }
    void HighlightTroopFlag(int index);
    int GetTroopIndex(const std::shared_ptr<FighterInfo>& fighter) const;  // 0 if the hero is in no troop
    void MoveToCurrentTroop(const Slot& slot);
    void OnNextBtn();
    void OnConfirm();
    void Close() { ZhenRongView::ClickOnClose(nullptr); }

    ZhenRong _zhenRongInfo;
    int _curChooseTroopIndex = 0;
    Handler<> _confirmAction;
    FriendBattleZhenRong::SaveStrategy _onSaveStrategy;
};
