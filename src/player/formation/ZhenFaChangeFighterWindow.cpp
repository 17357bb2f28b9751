/*
 * Offers the heroes who aren't in the formation and reports the chosen id to the handler given to
 * Init. A tap goes through OnFighterTap, which asks first if the hero's type is in the player's
 * lineup; the clear button goes straight to Choose with 0. Init has to run before the window is
 * used, since it stores the handler and connects the button.
 */
#include "player/formation/ZhenFaChangeFighterWindow.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "app/ui/TipOption.h"
#include "config/fighters/FighterConfig.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"
#include "player/fighters/FighterBriefItem.h"

void ZhenFaFighterItem::Show(const std::shared_ptr<FighterInfo>& fighter) {
    FighterItem->Show(fighter);
    NameLb->text = fighter->configInfo->name;
    NameLb->color = FighterConfig::GetFighterStageTextColor(static_cast<int>(fighter->stage));
}

void ZhenFaChangeFighterWindow::Init(Handler<int> onChoose) {
    onChooseFighter = std::move(onChoose);
    OnClick(ClearBtn, {this, &ZhenFaChangeFighterWindow::OnClearBtn});
    FullScreenWindow::Init();
}

// Also loads the player's lineup: OnFighterTap asks before it moves a hero from the lineup to the formation.
void ZhenFaChangeFighterWindow::Show() {
    FullScreenWindow::Show();
    UserInfo::UpdatePVEZhenRong(nullptr);
}

void ZhenFaChangeFighterWindow::UpdateDisplay() {
    std::vector<std::shared_ptr<FighterInfo>> availableFighters;
    std::ranges::copy_if(UserInfo::enableFighterList, std::back_inserter(availableFighters),
                         [](const auto& fighter) { return !UserInfo::ZhenFaManager->IsFighterInZhenFa(fighter->id); });
    // Highest level first through the negated level, then lowest type id: level 30 with type 7
    // comes before level 30 with type 9, and both come before level 20.
    std::ranges::sort(availableFighters, {}, [](const std::shared_ptr<FighterInfo>& fighter) {
        return std::pair(-fighter->level, fighter->configInfo->typeId);
    });
    EmptyLb->SetActive(availableFighters.empty());
    FighterTable->Show(availableFighters, [this](ZhenFaFighterItem& item, const std::shared_ptr<FighterInfo>& fighter) {
        item.Show(fighter);
        // Captures the shared pointer by value, so the hero stays alive for as long as the row
        // keeps this handler.
        OnClick(item.gameObject, {this, [this, fighter] { OnFighterTap(*fighter); }});
    });
}

void ZhenFaChangeFighterWindow::OnFighterTap(const FighterInfo& fighter) {
    // Compares types, not ids, so any hero of the same type in the lineup leads to the question.
    if (!UserInfo::pveZhenRong->IsFighterTypeInZhen(fighter.configInfo->typeId)) return Choose(fighter.id);
    // The answer comes later, when the reference may no longer be valid, so the callback copies
    // the id.
    TipOption::Ask(fighter.configInfo->name + "已经上阵，站阵后会离开阵容。\n您确定要站阵吗？",
                   [this, id = fighter.id] { Choose(id); });
}

void ZhenFaChangeFighterWindow::Choose(int fighterId) {
    // Hides first, so the handler runs after this window has been told to close.
    Hide();
    onChooseFighter(fighterId);
}

static const Template<ZhenFaFighterItem> zhenFaFighterItem("Prefabs/UI/ZhenFaFighterItem", [](ZhenFaFighterItem& item,
                                                                                              Layout& ui) {
    ui.Size(108, 128);
    ui.Column({.width = 108, .gap = 4, .crossAlign = Align::Middle}, [&] {
        item.FighterItem = FighterBriefItem::Make(ui, 94);
        item.NameLb = ui.Label(18, 106);
    });
});

static const Template<ZhenFaChangeFighterWindow> zhenFaChangeFighterWindow(
    "Prefabs/UI/ZhenFaChangeFighterWindow", [](ZhenFaChangeFighterWindow& window, Layout& ui) {
        ui.Window(window, "选择站阵武将", 860, 560);
        ui.Lacquer({.width = 800, .padding = 16, .fill = true}, [&] {
            ui.Scroll([&] {
                window.FighterTable = ui.List<ZhenFaFighterItem>("Prefabs/UI/ZhenFaFighterItem", 6, {.gap = 20});
            });
        });
        window.EmptyLb = ui.At(0, 30, [&] { ui.Text("没有可以站阵的武将", 22, Theme::TextOnDark); });
        // Hidden until UpdateDisplay knows whether the list is empty.
        window.EmptyLb->SetActive(false);
        ui.Text("站阵的武将不能上阵，也不再防守竞技场与矿产", 20, Theme::SecondaryText);
        ui.Space(1);  // as far from the box as from the edge of the sheet
        window.ClearBtn = ui.Button("撤下武将", 200, 54, Style::Plain);
    });
