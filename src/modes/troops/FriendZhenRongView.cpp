/*
 * Adapts the editor for one lineup to several troops by loading one troop at a time into the
 * inherited fields. ProcessZhenRongInfo makes one slot per hero, shared by all troops; switching
 * troops keeps these slots and only marks anew which heroes are on the board. Edits go straight
 * into the given lineups, and the confirm handler is what saves them. A hero's troop is looked up
 * in the lineups each time, so it needs no separate record, but a move must remove the hero from
 * the old troop before adding him to the new one.
 */
#include "modes/troops/FriendZhenRongView.h"

#include <algorithm>

#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "config/fighters/FighterConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Text.h"
#include "platform/ui/Fade.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "player/fighters/FighterBriefItem.h"

void FriendZhenRongView::Init() {
    for (size_t i = 0; i < TroopTagMenu.size(); ++i) {
        // Flags are stored in troop order, so flag 0 selects troop 1. The number is captured by
        // value, since each handler needs its own.
        const int index = static_cast<int>(i) + 1;
        OnClick(TroopTagMenu[i], {this, [this, index] { ChooseTroop(index); }});
    }
    OnClick(nextBtn, {this, &FriendZhenRongView::OnNextBtn});
    ZhenRongView::Init();
}

void FriendZhenRongView::Show(const ZhenRong& curZhenRong, Handler<> onConfrimeAction,
                              FriendBattleZhenRong::SaveStrategy onSaveStrategyAction) {
    _confirmAction = std::move(onConfrimeAction);
    _onSaveStrategy = std::move(onSaveStrategyAction);
    _zhenRongInfo = curZhenRong;
    // Without a troop there is nothing to edit, so the editor is not opened.
    if (!curZhenRong || curZhenRong->TroopMap().empty()) return;
    // The index and _zhenRongInfo must be set before ShowWithStrategy, because the overrides in
    // this class read them.
    _curChooseTroopIndex = curZhenRong->TroopMap().begin()->first;
    // The troop number is read when a plan is saved, not when the editor opens. If it opens with
    // troop 1 and the player switches to 2, the plan is saved for 2.
    const SaveStrategy save{this, [this](const Strategy& plan, const Handler<>& then) {
                                _onSaveStrategy(_curChooseTroopIndex, plan, then);
                            }};
    ShowWithStrategy(curZhenRong->GetStrategy(_curChooseTroopIndex),
                     curZhenRong->GetTroopZhenRong(_curChooseTroopIndex), save,
                     Handler<>{this, &FriendZhenRongView::OnConfirm}, _confirmAction, true);
    StrategyBtn->SetActive(true);  // always visible: a tap at a low lord level shows the required level
    HighlightTroopFlag(_curChooseTroopIndex);
    NotifyGuides();
}

// Sorts the heroes by troop, followed by those without a troop.
void FriendZhenRongView::ProcessZhenRongInfo(const Lineup& lineup) {
    ClearLineup();
    const auto add = [this](const std::shared_ptr<FighterInfo>& fighter) {
        // The first entry wins. Heroes in troops are added first and appear again in
        // enableFighterMap; without this check they would be listed twice.
        if (allFighterSlot.Contains(fighter->id)) return;
        const bool isInZhenFa = UserInfo::ZhenFaManager->IsFighterInZhenFa(fighter->id);
        AddFighterSlot(std::make_shared<FighterSlotInfo>(FighterSlotInfo{fighter, false, -1, isInZhenFa}));
    };
    // Going through the troops first also gives a slot to each troop member who is missing from
    // enableFighterMap; ShowLineupOnBoard needs one for every hero of the lineup.
    for (const auto& [index, troop] : _zhenRongInfo->TroopMap())
        for (const auto& fighter : troop->shangzhenFighterList) add(fighter);
    for (const auto& [id, fighter] : UserInfo::enableFighterMap) add(fighter);
    ShowLineupOnBoard(lineup);
}

// Slots are shared between troops, so all marks are cleared before those of the new lineup are
// set. Otherwise heroes of the previous troop would still count as being on the board.
void FriendZhenRongView::ShowLineupOnBoard(const Lineup& lineup) {
    zhenRongInfo = lineup;
    shangZhenInfoList.clear();
    for (const auto& [id, slot] : allFighterSlot) slot->isInZhen = false;
    for (const auto& fighter : lineup->shangzhenFighterList) {
        const Slot& slot = allFighterSlot[fighter->id];
        slot->isInZhen = true;
        shangZhenInfoList.push_back(slot);
    }
}

// Does nothing for the troop already shown or a number without a troop. Lineup and cast plan are
// replaced together, before the display is updated, so that the plan on screen belongs to the
// heroes on screen.
void FriendZhenRongView::ChooseTroop(int index) {
    const auto* troop = _zhenRongInfo->TroopMap().Find(index);
    if (!troop || index == _curChooseTroopIndex) return;
    Fade::FadeChange(gameObject);
    _curChooseTroopIndex = index;
    battleStrategy = _zhenRongInfo->GetStrategy(index);
    ShowLineupOnBoard(*troop);
    UpdateFighterDisplay();
    UpdateChooseBeast();
    HighlightTroopFlag(index);
}

int FriendZhenRongView::GetTroopIndex(const std::shared_ptr<FighterInfo>& fighter) const {
    // Compares pointers, not ids: a hero is found only through the same FighterInfo object that
    // the lineup holds. The search covers the current troop too.
    for (const auto& [index, troop] : _zhenRongInfo->TroopMap())
        if (std::ranges::count(troop->shangzhenFighterList, fighter) > 0) return index;
    return 0;
}

// An empty slot counts as troop 0 and goes to the base class. The test for troop 0 comes first in
// the condition, so the slot is not read when it is null.
void FriendZhenRongView::OnChooseFighter(const Slot& slot) {
    const int troop = slot ? GetTroopIndex(slot->fighterDetail) : 0;
    const bool isInOtherTroop = troop != 0 && troop != _curChooseTroopIndex && !slot->IsInZhenFa;
    // The base class handles heroes who are in no other troop, and shows a message if this troop is full.
    if (!isInOtherTroop || std::ssize(shangZhenInfoList) >= MaxInZhen) {
        ZhenRongView::OnChooseFighter(slot);
        return;
    }
    // The hero stays in his old troop until the player agrees to the exchange.
    TipOption::Ask(TextManger::ExchangeFriendFighter, UntilHidden(&FriendZhenRongView::MoveToCurrentTroop, slot));
}

// Removal has to come first. If a hero from troop 3 were added to troop 1 beforehand,
// GetTroopIndex would find him in both, could return 1, and he would be taken out of the wrong
// troop.
void FriendZhenRongView::MoveToCurrentTroop(const Slot& slot) {
    _zhenRongInfo->GetTroopZhenRong(GetTroopIndex(slot->fighterDetail))->DownFighter(slot->fighterDetail);
    FighterShangZhen(slot);
}

// A small flag with the number of the hero's troop.
class TroopMark : public Sprite {};

void FriendZhenRongView::AddHeroMarks(FighterZhenrongSlot& row, const FighterSlotInfo& slot) {
    const int troop = GetTroopIndex(slot.fighterDetail);
    GameObject* heroObj = row.item->gameObject;
    // A row that already has a mark reuses it, so repeated updates don't stack several flags on
    // one hero.
    auto* mark = heroObj->FindInSubtree<TroopMark>(true);
    if (!mark) {
        mark = GameObject::CreateWith<TroopMark>("troopMark", heroObj);
        mark->size = {60, 32};
    }
    mark->gameObject->SetActive(troop != 0);
    // Hidden in every case, as the numbered flag tells which troop the hero is in.
    row.inZhenObj->SetActive(false);
    if (troop == 0) {
        heroObj->name = Format("FriendZhenRongBrief{0}", slot.fighterDetail->configInfo->typeId);
        return;
    }
    mark->name = IconData::GetFriendFighterTroopIcon(troop);
    // Heroes in any troop, including the one being edited, leave an empty place in the list: no
    // portrait, level or border, just the flag.
    row.item->icon->isEmptySlot = true;
    row.item->lvLb->gameObject->Parent()->SetActive(false);
    row.EliteBorder->SetActive(false);
}

// The switch is passed on as a continuation of the cast plan check. The next number wraps around:
// 1 leads to 2, and 3 % 3 + 1 leads back to 1.
void FriendZhenRongView::OnNextBtn() {
    CheckCastPlan(UntilHidden(&FriendZhenRongView::ChooseNextTroop));
}

// Saves before hiding the editor.
void FriendZhenRongView::OnConfirm() {
    _confirmAction();
    Hide();
}

// Closing goes through the same cast plan check as the next button; Close then runs the base
// class's own handling.
void FriendZhenRongView::ClickOnClose(GameObject*) {
    CheckCastPlan(UntilHidden(&FriendZhenRongView::Close));
}

// The scale is applied to the parent, whose origin is the foot of the flag; scaling the flag
// itself would move its foot. The size changes over 0.2 seconds, while the alpha is set directly.
void FriendZhenRongView::HighlightTroopFlag(int index) {
    for (size_t i = 0; i < TroopTagMenu.size(); ++i) {
        const bool isSelected = static_cast<int>(i) + 1 == index;
        TweenScale::Begin(TroopTagMenu[i]->Parent(), 0.2f, glm::vec3(isSelected ? 1 : 0.68f));
        TroopTagMenu[i]->Get<Widget>()->SetAlpha(isSelected ? 1 : 0.78f);
    }
}

static const Template<FriendZhenRongView> friendZhenRongView(
    "Prefabs/UI/FriendZhenRongWindow", [](FriendZhenRongView& view, Layout& ui) {
        constexpr float FlagHeight = 138, FlagBottomY = 208;
        ZhenRongView::BuildWithExtraContent(view, ui, [&] {
            // The flags stand 120 apart, at x = -500, -380 and -260.
            for (int i = 0; i < FriendBattleZhenRong::MaxTroopIndex; ++i) {
                const Seal sign = Skin::SealOf(IconData::GetFriendFighterTroopIcon(i + 1));
                // The flag's origin is at its lower end, so that it grows upwards when it is raised.
                ui.At(-500 + 120 * static_cast<float>(i), FlagBottomY, [&] {
                    // Lifts the flag by half its height, 69, above the parent's origin. At scale
                    // 0.68 this offset shrinks to about 47 along with the flag, so the foot stays
                    // where it is.
                    ui.At(FlagHeight * 0.35f, FlagHeight / 2, [&] {
                        auto* flag = ui.Flag(Text::Substring(sign.text, 0, 1), FlagHeight, sign.color);
                        flag->kind = Flag::Kind::General;
                        // The order of these entries matters: Init and HighlightTroopFlag derive
                        // the troop number from the position in the list.
                        view.TroopTagMenu.push_back(flag->gameObject);
                    });
                });
            }
            ui.At(-60, 276, [&] { view.nextBtn = ui.Button("下一队", 130, 50, Style::Plain); });
        });
    });
