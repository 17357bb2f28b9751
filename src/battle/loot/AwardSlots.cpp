/*
 * Fills the slots of the winners on the result screen and defines the templates they are built
 * from. A template runs the shared Build, which sets the slot's pointers, so the other methods
 * need a slot made from a template. GetAward sets the portrait and hands the award to
 * ShowExperienceGain with the table for lords or for fighters, while ShowPortraitOnly hides the
 * experience. ShowLevel is called before the bar starts, on level-ups and at the bar's end.
 */
#include "battle/loot/AwardSlots.h"

#include <cmath>

#include "app/GameFactory.h"
#include "battle/FighterAwardInfo.h"
#include "battle/FighterBattleAttribute.h"
#include "battle/ui/AnimaExpBar.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterGrowth.h"
#include "config/lords/LordConfig.h"
#include "platform/scene/Time.h"
#include "platform/ui/Layout.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/fighters/FighterBriefItem.h"

void AwardSlot::ShowExperienceGain(const FighterAwardInfo& award, const LevelExpDataBase& table) {
    expLb->text = award.gainExp > 0 ? "经验+" + std::to_string(award.gainExp)
                  : table.IsLastLevel(award.curLV)
                      ? "已满级"
                      : "已达主公等级";  // only heroes whose level is the lord's gain nothing
    ShowLevel(award.levelBeforeBattle, false);
    // The mutable lambda counts in its own copy of the level: from level 3, the first call shows 4
    // and the second 5.
    const auto onLevelUp = [this, level = award.levelBeforeBattle]() mutable { ShowLevel(++level, true); };
    // Sets the final level whatever onLevelUp has counted, and leaves the level-up mark on only if
    // the level has risen. The award is captured by value, so that the callback can outlive this
    // call.
    const auto onEnd = [this, award] { ShowLevel(award.curLV, award.curLV > award.levelBeforeBattle); };
    expBar->Show(award.expBeforeBattle, table.GetExpToNextLevel(award.levelBeforeBattle), award.levelBeforeBattle,
                 award.curExp, table.GetExpToNextLevel(award.curLV), award.curLV, onLevelUp, onEnd);
}

void AwardSlot::ShowLevel(int level, bool isNew) {
    lvLb->text = "等级 " + std::to_string(level);
    levelUpObj->SetActive(isNew);
    // Needs a PieceWidget in the subtree of bouncingPortrait, which both kinds of portrait have to
    // provide.
    bouncingPortrait->FindInSubtree<PieceWidget>(true)->isGlowing = isNew;
}

// Lets the winner's portrait bounce. Each slot has a phase of its own, so that the portraits don't move in sync.
void AwardSlot::OnAnimate() {
    const float time = Time::RealIdleAnimationTime();
    // The absolute sine gives hops from 0 to 30 units, each lasting pi / 3.4, about 0.92 seconds.
    // At time 0, slot 0 is at 0 and slot 1 at 30 * sin(0.9), about 23.5.
    bouncingPortrait->localPosition.y =
        30 * std::abs(std::sin(time * 3.4f + static_cast<float>(gameObject->Index()) * 0.9f));
}

void LordAwardSlot::GetAward(const LordInfo& lord, const FighterAwardInfo& award) {
    icon->name = "lord" + std::to_string(lord.TypeId);
    ShowExperienceGain(award, ConfigManager::lordExpData);
}

void FighterAwardSlot::GetAward(const std::shared_ptr<FighterInfo>& hero, const FighterAwardInfo& award) {
    icon->Show(hero);
    ShowExperienceGain(award, ConfigManager::fighterExpData);
}

void LordAwardSlot::ShowPortraitOnly(const FighterBattleAttribute& lord) {
    icon->name = lord.iconName;
    experienceObj->SetActive(false);
}

void FighterAwardSlot::ShowPortraitOnly(const FighterBattleAttribute& hero) {
    icon->icon->name = hero.iconName;
    icon->icon->stage = hero.curStage;
    experienceObj->SetActive(false);
}

FighterAwardSlot* GameFactory::CreateFighterAwardSlot() {
    return CreateUIOBJ<FighterAwardSlot>("FighterAwardSlot");
}

namespace {

// Ripples in shallow water around a winner's portrait.
class Ripples : public Widget {
    void Draw(Painter& painter) override {
        const Color rippleColor = Color::Bytes(236, 206, 190);
        painter.Ellipse({0, 0}, {size.x * 0.27f, size.y * 0.3f}, Ink::Black.WithAlpha(0.5f), Ink::Black.WithAlpha(0));
        painter.Ring({0, 0}, {size.x * 0.34f, size.y * 0.34f}, 1.5f, rippleColor.WithAlpha(0.5f));
        painter.Ring({0, 0}, {size.x * 0.49f, size.y * 0.49f}, 1.2f, rippleColor.WithAlpha(0.25f));
    }
};

// Both kinds of slot share everything but the portrait, which buildPortrait adds and whose icon it
// stores.
void Build(AwardSlot& slot, Layout& ui, const Layout::Build& buildPortrait) {
    ui.Size(196, 244);
    ui.At(0, 12, [&] { ui.Add<Ripples>(196.0f, 52.0f); });
    ui.At(0, 60, [&] {
        // The outer stack keeps the space of the portrait, while the inner one is exempt from the
        // layout, so that OnAnimate can move it.
        ui.Stack(124, 124, [&] { slot.bouncingPortrait = ui.IgnoreLayout(ui.Stack(124, 124, buildPortrait)); });
    });
    slot.experienceObj = ui.At(0, 0, [&] {
        ui.At(0, -32, [&] {
            ui.Row({.gap = 8}, [&] {
                slot.lvLb = ui.Text("等级 100", 20, Theme::TextOnDark);
                slot.levelUpObj =
                    ui.Background(Skin::Badge, {.padding = 5}, [&] { ui.Text("升级", 18, Theme::TextOnDark); });
            });
        });
        ui.At(0, -58, [&] { slot.expBar = ui.Add<AnimaExpBar>(156.0f, 16.0f); });
        ui.At(0, -84, [&] { slot.expLb = ui.CenteredLabel(20, 190, Color::Bytes(250, 214, 140)); });
    });
    slot.expBar->delay = 0.8f;
}

const Template<LordAwardSlot> lordSlot("Prefabs/UI/LordAwardSlot", [](LordAwardSlot& slot, Layout& ui) {
    Build(slot, ui, [&] { slot.icon = ui.Piece(124, "lord1"); });
});

const Template<FighterAwardSlot> heroSlot("Prefabs/UI/FighterAwardSlot", [](FighterAwardSlot& slot, Layout& ui) {
    Build(slot, ui, [&] {
        slot.icon = FighterBriefItem::Make(ui, 124);
        slot.icon->lvLb->gameObject->Parent()->SetActive(false);  // the slot shows the level below the portrait
    });
});

// The beaten opponent on the result screen, drawn as a round wooden piece.
const Template<PieceWidget> fallen("Prefabs/UI/FallenEnemy", [](PieceWidget& piece) {
    piece.size = {160, 160};
    piece.discMaterial = Ink::DiscMaterial::Lacquer;
    piece.isFlat = true;
});

}  // namespace
