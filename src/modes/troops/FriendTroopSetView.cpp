/*
 * Runs the reordering of the player's troops as a small state machine. SetSwitch toggles between
 * Display and StartChoose; in StartChoose a tap selects a troop and leads to StartSet, where the
 * next tap swaps or deselects and leads back to StartChoose. A swap changes the bound lineups at
 * once, then gives the two items each other's number and position. Init has to come before
 * DataBind, which returns each item to its recorded place.
 */
#include "modes/troops/FriendTroopSetView.h"

#include "app/texts/IconData.h"
#include "config/fighters/FighterConfig.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "player/FighterInfo.h"
#include "player/ZhenRongInfo.h"

void FriendTroopItem::Init(Handler<FriendTroopItem*> onTap) {
    m_onTap = std::move(onTap);
    // The row and its arrow button report the same item, so a tap on either has the same effect.
    for (GameObject* part : {gameObject, arrowBtn->gameObject}) OnClick(part, {this, [this] { m_onTap(this); }});
}

void FriendTroopItem::UpdateDisplay(const FriendBattleZhenRong& zhenRong, int curIndex) {
    const auto* troop = zhenRong.TroopMap().Find(curIndex);
    gameObject->SetActive(troop != nullptr);
    if (!troop) return;
    SetTroopIndex(curIndex);
    row->ShowBeast((*troop)->CurChooseBeastTypeId);
    row->heroes.clear();
    for (const auto& fighter : (*troop)->shangzhenFighterList)
        row->heroes.push_back(
            {fighter->configInfo->iconName, static_cast<int>(fighter->stage), fighter->level, fighter->star});
}

// Changes only the number; moving the row to its new place is left to the caller.
void FriendTroopItem::SetTroopIndex(int index) {
    _curIndex = index;
    row->ShowTroopNumber(index);
}

// Call once, after Build and before any swap: the positions recorded here define the places 1 to 3
// for all later moves.
void FriendTroopSetView::Init() {
    for (FriendTroopItem* item : TroopItems) {
        _initPositions.push_back(item->gameObject->localPosition);
        item->Init({this, &FriendTroopSetView::OnTroopTap});
        item->gameObject->SetActive(false);
    }
}

void FriendTroopSetView::DataBind(const ZhenRong& zhenRong) {
    _curZhenRong = zhenRong;
    for (size_t i = 0; i < TroopItems.size(); ++i) {
        FriendTroopItem& item = *TroopItems[i];
        // A swap animation may still be running from the last use and would pull the row away from
        // the position set below. Earlier swaps can also have left item i in another place, so it
        // returns to place i + 1.
        item.gameObject->GetOrAdd<TweenPosition>()->Stop();
        item.gameObject->localPosition = _initPositions[i];
        if (zhenRong)
            item.UpdateDisplay(*zhenRong, static_cast<int>(i) + 1);
        else
            item.gameObject->SetActive(false);
    }
    // Also drops a selection left over from the last use, so changeOrderBtn must be set by now.
    ChangeState(States::Display);
    gameObject->SetActive(true);
}

// While a troop is selected (StartSet) this does nothing; the player has to finish or undo the
// selection first.
void FriendTroopSetView::SetSwitch() {
    if (_curStates == States::Display)
        ChangeState(States::StartChoose);
    else if (_curStates == States::StartChoose)
        ChangeState(States::Display);
}

// Taps in the Display state have no effect. A second tap on the selected troop just deselects it.
void FriendTroopSetView::OnTroopTap(FriendTroopItem* item) {
    if (_curStates == States::StartChoose) {
        _curChooseItem = item;
        ChangeState(States::StartSet);
    } else if (_curStates == States::StartSet) {
        // The swap must come before ChangeState, which clears _curChooseItem.
        if (item != _curChooseItem) SwapTroops(*_curChooseItem, *item);
        ChangeState(States::StartChoose);
    }
}

void FriendTroopSetView::SwapTroops(FriendTroopItem& one, FriendTroopItem& other) {
    constexpr float Seconds = 0.3f;
    // Both numbers are read first, because moveTo overwrites them.
    const int firstIndex = one.CurTroopIndex(), secondIndex = other.CurTroopIndex();
    _curZhenRong->ChangeTroopIndex(firstIndex, secondIndex);
    const auto moveTo = [this](FriendTroopItem& item, int index) {
        item.SetTroopIndex(index);
        TweenPosition::Begin(item.gameObject, Seconds, _initPositions[static_cast<size_t>(index) - 1]);
    };
    // Swapping places 1 and 3 sends the first item to _initPositions[2] and the second to
    // _initPositions[0]. TroopItems keeps its order, so an item's place is told by CurTroopIndex,
    // not by its position in the vector.
    moveTo(one, secondIndex);
    moveTo(other, firstIndex);
}

void FriendTroopSetView::ChangeState(States state) {
    _curStates = state;
    changeOrderBtn->SetText(IsInChoose() ? "完 成" : "调整顺序");
    changeOrderBtn->style = IsInChoose() ? Style::Jade : Style::Plain;
    changeOrderBtn->SetEnabled(state != States::StartSet);  // disabled while a troop is selected for a swap
    if (state != States::StartSet) _curChooseItem = nullptr;
    for (FriendTroopItem* item : TroopItems) {
        item->row->isSelected = item == _curChooseItem;
        // With nothing selected, all arrows show. Once a troop is selected its own arrow
        // disappears, and those of the other troops become swap buttons.
        item->arrowBtn->gameObject->SetActive(IsInChoose() && !item->row->isSelected);
        item->arrowBtn->isSwapButton = state == States::StartSet;
    }
}

FriendTroopSetView* FriendTroopSetView::Build(Layout& ui, float riverX) {
    FriendTroopSetView* view = nullptr;
    ui.At(0, 0, [&] {
        view = ui.Here()->Add<FriendTroopSetView>();
        for (int i = 0; i < FriendBattleZhenRong::MaxTroopIndex; ++i) {
            // The player's rows stand to the left of the centre line, so they shift together with
            // riverX.
            ui.At(riverX - TroopRow::CenterToRiver, TroopBoard::TroopRowY[i], [&] {
                auto* row = TroopRow::Make(ui, i + 1, false);
                auto* item = ui.Here()->Add<FriendTroopItem>();
                item->row = row;
                item->arrowBtn = TroopArrowBtn::Make(ui);
                item->gameObject->name = IconData::GetFriendFighterTroopIcon(i + 1);
                view->TroopItems.push_back(item);
            });
        }
    });
    return view;
}
