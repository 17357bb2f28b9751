/*
 * Adapts the general lineup editor to the defence of a mine, where a hero may already be guarding
 * another mine. Such heroes are marked in the list and have to be released, after a question,
 * before they can be chosen. inMineFighterMap is the editor's own copy of who guards which mine,
 * rebuilt by ProcessZhenRongInfo and reduced while editing. Show sets curChooseMine, against which
 * the map is compared, and Hide clears both.
 */
#include "modes/mine/MineDefenceZhenrongView.h"

#include "app/texts/TextManger.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "modes/mine/MineInfo.h"
#include "net/records/StandardStatus.h"
#include "player/UserInfo.h"

void MineDefenceZhenrongView::Show(const std::shared_ptr<MineInfo>& mine, Handler<> onConfirm, Handler<> onClose) {
    // Set before the editor opens, since IsInOtherMine finds no hero in another mine while this is
    // null.
    curChooseMine = mine;
    ShowWithStrategy(mine->DefenceStrategy, mine->curDefenceZhenRong, {this, &MineDefenceZhenrongView::SaveStrategy},
                     std::move(onConfirm), std::move(onClose), true);
}

void MineDefenceZhenrongView::Hide() {
    inMineFighterMap.clear();
    curChooseMine = nullptr;
    ZhenRongView::Hide();
}

Handler<> MineDefenceZhenrongView::HideIfMineIsLost() {
    // The handler keeps the mine and the hiding action from the moment of this call, so it doesn't
    // depend on curChooseMine later. It reloads the mine first and hides the editor only if the
    // owner is no longer the player.
    return {curChooseMine.get(), [hide = HideLater(), mine = curChooseMine] {
                mine->GetDetailInfo({mine.get(), [hide, mine] {
                                         if (mine->ownerType != MineOwnerType::Self) hide();
                                     }});
            }};
}

void MineDefenceZhenrongView::ProcessZhenRongInfo(const Lineup& lineup) {
    ZhenRongView::ProcessZhenRongInfo(lineup);
    inMineFighterMap.clear();
    for (const MineFighterInfo& fighter : UserInfo::inMineFighterList) {
        // If a hero is listed twice, the last entry counts.
        inMineFighterMap[fighter.fighterId] = fighter.mineId;
    }
}

bool MineDefenceZhenrongView::IsInOtherMine(int fighterId) const {
    const auto found = inMineFighterMap.find(fighterId);
    // A hero in mine 12 counts as taken while mine 15 is edited, but not while mine 12 is.
    return found != inMineFighterMap.end() && curChooseMine && found->second != curChooseMine->id;
}

void MineDefenceZhenrongView::AddHeroMarks(FighterZhenrongSlot& row, const FighterSlotInfo& slot) {
    if (!IsInOtherMine(slot.fighterDetail->id)) return;
    row.inMineObj->SetActive(true);
    row.inZhenObj->SetActive(false);
}

void MineDefenceZhenrongView::OnChooseFighter(const Slot& slot) {
    if (!slot || !IsInOtherMine(slot->fighterDetail->id)) {
        ZhenRongView::OnChooseFighter(slot);
        return;
    }
    // Keeps only the hero's id for the answer, and ties the action to the current editing session.
    const Handler<> removeFromOtherMine{EditingLifetime(),
                                        [this, id = slot->fighterDetail->id] { RemoveFromOtherMine(id); }};
    TipOption::Ask(TextManger::XiaZhenFromOtherMine, [removeFromOtherMine] { removeFromOtherMine(); });
}

// Makes a hero of another mine's defence available: another tap adds him to this lineup.
void MineDefenceZhenrongView::RemoveFromOtherMine(int fighterId) {
    // Changes only the local copy; UserInfo keeps its entry, so the mark returns when the map is
    // next rebuilt.
    inMineFighterMap.erase(fighterId);
    fighterGrid->Refresh();
}

void MineDefenceZhenrongView::OnFighterXiaZhen(const std::shared_ptr<FighterInfo>& fighter) {
    // erase returns the number of entries removed, so the list is redrawn only if the hero had
    // one.
    if (inMineFighterMap.erase(fighter->id) > 0) fighterGrid->Refresh();
}

void MineDefenceZhenrongView::SaveStrategy(const Strategy& plan, const Handler<>& then) {
    // Without a mine nothing is sent, and then isn't called either.
    if (!curChooseMine) return;
    curChooseMine->SaveDefenceStrategy(
        plan, {EditingLifetime(), [then](StandardStatus status) { ShowStrategyResult(status, then); }},
        HideIfMineIsLost());
}

// The layout is that of the general editor; only the overridden methods make it a mine's.
static const Template<MineDefenceZhenrongView> mineDefence("Prefabs/UI/MineDefenceZhenRongView", ZhenRongView::Build);
