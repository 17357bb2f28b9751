#include "modes/troops/FriendTroopSetView.h"

#include "app/texts/IconData.h"
#include "config/fighters/FighterConfig.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "player/FighterInfo.h"
#include "player/ZhenRongInfo.h"

void FriendTroopItem::Init(Handler<FriendTroopItem*> onTap) {
    m_onTap = std::move(onTap);
    for (GameObject* part : {gameObject, arrowBtn->gameObject})
        OnClick(part, {this, [this](GameObject*) { m_onTap(this); }});
}

void FriendTroopItem::UpdateDisplay(const FriendBattleZhenRong& zhenRong, int curIndex) {
    const auto* troop = zhenRong.TroopMap().Find(curIndex);
    gameObject->SetActive(troop != nullptr);
    if (!troop) return;
    SetIndex(curIndex);
    row->ShowBeast((*troop)->CurChooseBeastTypeId);
    row->heroes.clear();
    for (const auto& fighter : (*troop)->shangzhenFighterList)
        row->heroes.push_back(
            {fighter->configInfo->iconName, static_cast<int>(fighter->stage), fighter->level, fighter->star});
}

void FriendTroopItem::SetIndex(int index) {
    _curIndex = index;
    row->ShowIndex(index);
}

void FriendTroopSetView::Init() {
    for (FriendTroopItem* item : TroopItems) {
        _initPositions.push_back(item->gameObject->localPosition);
        item->Init({this, &FriendTroopSetView::OnItem});
        item->gameObject->SetActive(false);
    }
}

void FriendTroopSetView::DataBind(const ZhenRong& zhenRong) {
    _curZhenRong = zhenRong;
    for (size_t i = 0; i < TroopItems.size(); ++i) {
        FriendTroopItem& item = *TroopItems[i];
        item.gameObject->GetOrAdd<TweenPosition>()->Stop();
        item.gameObject->localPosition = _initPositions[i];
        if (zhenRong)
            item.UpdateDisplay(*zhenRong, static_cast<int>(i) + 1);
        else
            item.gameObject->SetActive(false);
    }
    ChangeState(States::Display);
    gameObject->SetActive(true);
}

void FriendTroopSetView::SetSwitch() {
    if (_curStates == States::Display)
        ChangeState(States::StartChoose);
    else if (_curStates == States::StartChoose)
        ChangeState(States::Display);
}

void FriendTroopSetView::OnItem(FriendTroopItem* item) {
    if (_curStates == States::StartChoose) {
        _curChooseItem = item;
        ChangeState(States::StartSet);
    } else if (_curStates == States::StartSet) {
        if (item != _curChooseItem) Exchange(*_curChooseItem, *item);
        ChangeState(States::StartChoose);
    }
}

void FriendTroopSetView::Exchange(FriendTroopItem& one, FriendTroopItem& other) {
    constexpr float Seconds = 0.3f;
    const int here = one.CurIndex(), there = other.CurIndex();
    _curZhenRong->ChangeTroopIndex(here, there);
    const auto move = [this](FriendTroopItem& item, int index) {
        item.SetIndex(index);
        TweenPosition::Begin(item.gameObject, Seconds, _initPositions[static_cast<size_t>(index) - 1]);
    };
    move(one, there);
    move(other, here);
}

void FriendTroopSetView::ChangeState(States state) {
    _curStates = state;
    orderBtn->SetText(IsInChoose() ? "完 成" : "调整顺序");
    orderBtn->style = IsInChoose() ? Style::Jade : Style::Plain;
    orderBtn->SetEnabled(state != States::StartSet);  // disabled while a troop is selected for a swap
    if (state != States::StartSet) _curChooseItem = nullptr;
    for (FriendTroopItem* item : TroopItems) {
        item->row->isLifted = item == _curChooseItem;
        item->arrowBtn->gameObject->SetActive(IsInChoose() && !item->row->isLifted);
        item->arrowBtn->swaps = state == States::StartSet;
    }
}

FriendTroopSetView* FriendTroopSetView::Build(Layout& ui, float river) {
    FriendTroopSetView* view = nullptr;
    ui.At(0, 0, [&] {
        view = ui.Here()->Add<FriendTroopSetView>();
        for (int i = 0; i < FriendBattleZhenRong::MaxTroopIndex; ++i) {
            ui.At(river - TroopRow::FromRiver, TroopBoard::Lines[i], [&] {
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
