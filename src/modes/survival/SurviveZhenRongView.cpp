/*
 * Builds the lineup editor for a survival run and puts the health of the heroes on top of the
 * shared editor. Health is read from the current run in the survival manager: the hero list shows
 * it through AddHeroMarks and ShowState, and the places of the lineup poll it on each frame.
 * GetFighterHealth is the common source for both, and also decides who can be chosen. The
 * templates at the end create the bars and notes that these methods use without a null check, so a
 * view has to be built through them.
 */
#include "modes/survival/SurviveZhenRongView.h"

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "battle/ui/HPBar.h"
#include "modes/survival/scenery/Wayside.h"
#include "platform/field/Props.h"
#include "platform/scene/Time.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/fighters/FighterBriefItem.h"

static const SurviveZhenRongInfo& GetRunLineup() {
    return UserInfo::surviveManager->curSurviveZhenRong;
}

const SurviveFighterInfo& SurviveZhenRongView::GetFighterHealth(const FighterSlotInfo& slot) {
    // Static, because the method returns a reference that must outlive the call. A hero without an
    // entry counts as unhurt: hpPercent is a fraction, and 1 is full health.
    static const SurviveFighterInfo fullHealth{.hpPercent = 1};
    const SurviveFighterInfo* state = GetRunLineup().surviveFighterMap.Find(slot.fighterDetail->id);
    return state ? *state : fullHealth;
}

void SurviveZhenRongView::Show(Handler<> onConfirm) {
    lordHpBar->SetAmount(GetRunLineup().surviveLordInfo.hpPercent);
    Show(GetRunLineup().normalZhenRongInfo, std::move(onConfirm), nullptr, false);
}

// Removes the heroes whose health the server hasn't sent.
void SurviveZhenRongView::ProcessZhenRongInfo(const Lineup& lineup) {
    // The base version goes first, because the filter below works on the slots as that call leaves
    // them.
    ZhenRongView::ProcessZhenRongInfo(lineup);
    // A copy, since removing entries from the map that the loop walks through would disturb the
    // loop.
    const OrderedMap<int, Slot> all = allFighterSlot;
    for (const auto& [id, slot] : all) {
        if (!GetRunLineup().surviveFighterMap.Contains(id)) allFighterSlot.Remove(id);
    }
}

void SurviveZhenRongView::OnChooseFighter(const Slot& slot) {
    // An empty slot goes on to the base class. For a dead hero the base method isn't called, so
    // the choice has no effect beyond the tip.
    if (slot && GetFighterHealth(*slot).isDead)
        SimpleTip::ShowTip(TextManger::FighterIsDead);
    else
        ZhenRongView::OnChooseFighter(slot);
}

void SurviveZhenRongView::AddHeroMarks(FighterZhenrongSlot& row, const FighterSlotInfo& slot) {
    if (auto* hero = dynamic_cast<FighterSurviveZhenRongSlot*>(&row)) hero->ShowState(GetFighterHealth(slot));
}

// Used for the hero list and the lineup alike, so both change colour at the same point: 0.34 is
// red, 0.35 is still green.
static void ShowHealth(HPBar& bar, float part) {
    constexpr float LowHealthFraction = 0.35f;
    bar.SetAmount(part);
    bar.bar->color = part < LowHealthFraction ? Color::Bytes(206, 62, 48) : Color::Bytes(70, 150, 124);
}

void FighterSurviveZhenRongSlot::ShowState(const SurviveFighterInfo& state) {
    // A dead hero gets an empty bar, whatever hpPercent still holds.
    ShowHealth(*fighterHp, state.isDead ? 0 : state.hpPercent);
    isDeadObj->SetActive(state.isDead);
    item->icon->isFlat = state.isDead;
    item->lvLb->gameObject->Parent()->SetActive(!state.isDead && !item->icon->isEmptySlot);
}

void SurviveShangZhenSlot::OnFrame() {
    // Checked on each frame, so the bar follows when the player puts another hero here or clears
    // the place.
    hpBar->bar->enabled = lineupSlot->info() && lineupSlot->fighterItem->IsActive();
    if (lineupSlot->info()) ShowHealth(*hpBar, SurviveZhenRongView::GetFighterHealth(*lineupSlot->info()).hpPercent);
}

// --- Widget templates of this lineup editor

static const Template<FighterSurviveZhenRongSlot> campSlot(
    "Prefabs/UI/FighterSurviveZhenRongSlot", [](FighterSurviveZhenRongSlot& row, Layout& ui) {
        // The base build has to come first: it creates the item that the bar and the note are
        // attached to.
        FighterZhenrongSlot::Build(row, ui);
        ui.InFrontOf(row.item->gameObject, 0, 42, [&] {
            row.fighterHp = ui.Here()->Add<HPBar>();
            row.fighterHp->bar = ui.Bar(78, 8);
        });
        row.isDeadObj = ui.InFrontOf(row.item->gameObject, 0, -32, [&] {
            ui.Background(Skin::Note, {.padding = 4}, [&] { ui.Text("阵亡", 18, Color::Bytes(255, 170, 150)); });
        });
    });

// The campfire in the background.
class Campfire : public Widget {
public:
    void Draw(Painter& painter) override {
        const float time = Time::RealIdleAnimationTime();
        Ink::DrawLight(painter, {0, 20}, {620, 260}, Color::Bytes(255, 150, 70, 170));
        painter.Line({-38, -4}, {34, 10}, 11, 9, Color::Bytes(70, 44, 34));
        painter.Line({38, -4}, {-34, 10}, 11, 9, Color::Bytes(90, 56, 40));
        painter.Push({0, 4});
        Props::DrawFlame(painter, 66, time, 3);
        painter.Pop();
    }
};

static const Template<SurviveZhenRongView> camp("Prefabs/UI/SurviveZhenRongView", [](SurviveZhenRongView& view,
                                                                                     Layout& ui) {
    ZhenRongView::Build(view, ui);
    auto* land = view.gameObject->FindInSubtree<Land>(true);
    land->isNight = true;
    // Must be the name of the template above. Rows of another type fail the cast in AddHeroMarks
    // and show no health.
    view.fighterGrid->rowPath = "Prefabs/UI/FighterSurviveZhenRongSlot";
    ui.InFrontOf(land->gameObject, -84, 56, [&] { ui.Add<Campfire>(200, 100); });
    ui.InFrontOf(land->gameObject, -540, 94, [&] { ui.Add<Carriage>(200, 140)->hasHorse = false; });
    ui.InFrontOf(land->gameObject, -540, 174, [&] {
        view.lordHpBar = ui.Here()->Add<HPBar>();
        view.lordHpBar->bar = ui.Bar(130, 14);
    });
    for (ShangZhenSlot* lineupSlot : view.shangzhenSlotList) {
        // Half the height plus 12 puts the bar just above the slot: for a slot 200 high, 112 above
        // its middle.
        ui.InFrontOf(lineupSlot->gameObject, 0, lineupSlot->Get<Widget>()->size.y / 2 + 12, [&] {
            auto* health = ui.Here()->Add<SurviveShangZhenSlot>();
            health->lineupSlot = lineupSlot;
            health->hpBar = ui.Here()->Add<HPBar>();
            health->hpBar->bar = ui.Bar(120, 13);
        });
    }
});
