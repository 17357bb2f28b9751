/*
 * Edits the order in which heroes cast their skills in automatic battle. Show clones the caller's
 * plan and collects the special skills of the lineup's heroes. Tapping a place selects it and
 * lists these skills; choosing one, or clearing the place, changes the clone and redraws the
 * places from it. Saving copies the clone into the caller's plan, runs the save handler and closes
 * the window, while cancelling just closes it. Init must run after the places and buttons are
 * built, as it attaches their handlers.
 */
#include "player/lineup/StrategyWindow.h"

#include "battle/BattleStrategy.h"
#include "config/fighters/FighterConfig.h"
#include "config/skills/SkillConfig.h"
#include "player/FighterInfo.h"
#include "player/ZhenRongInfo.h"
#include "player/items/SkillToolTip.h"

void StrategyItem::Show(const std::shared_ptr<AutoCastSkillInfo>& info) {
    // A place counts as occupied if its entry exists, is available and has a hero config. A
    // missing skill config still shows the hero, but without a skill name.
    const bool isOccupied = info && info->Available() && info->FighterConfig;
    icon->isEmptySlot = !isOccupied;
    skillNameLb->gameObject->SetActive(isOccupied);
    icon->text = isOccupied ? "" : "+";
    if (!isOccupied) return;
    icon->name = info->FighterConfig->iconName;
    skillNameLb->text = info->SkillConfig ? info->SkillConfig->name : "";
}

void StrategyChooseItem::OnCreate() {
    OnPress(gameObject, {this, &StrategyChooseItem::OnPressed});
}

void StrategyChooseItem::Show(const std::shared_ptr<AutoCastSkillInfo>& info) {
    // Unlike in StrategyItem::Show, info must not be null here. It is kept for OnPressed, which
    // needs the description later.
    m_info = info;
    icon->name = info->FighterConfig ? info->FighterConfig->iconName : "";
    if (info->SkillConfig) skill->Show(info->SkillConfig->iconName, info->SkillConfig->name);
}

void StrategyChooseItem::OnPressed(GameObject*, bool pressed) {
    SkillToolTip::ShowTip(pressed && m_info && m_info->SkillConfig ? m_info->SkillConfig->desc : "", gameObject);
}

void StrategyWindow::Init(Handler<const Plan&> onSave) {
    onSaveAction = std::move(onSave);
    OnClick(SaveBtn, {this, &StrategyWindow::OnSaveBtn});
    OnClick(CancleBtn, {this, &StrategyWindow::ClickOnClose});
    OnClick(clearBtn, {this, &StrategyWindow::OnClearBtn});
    for (StrategyItem* item : ItemList) {
        OnClick(item->gameObject, {this, [this, item] { OnItem(*item); }});
    }
    FullScreenWindow::Init();
}

void StrategyWindow::Show(const Plan& plan, const std::shared_ptr<ZhenRongInfo>& lineup) {
    // The window stays closed without a plan, a lineup or heroes in it.
    if (!plan || !lineup || lineup->shangzhenFighterList.empty()) return;
    // savedPlan points to the caller's own object, while the edits and the cleanup below go to the
    // clone.
    savedPlan = plan;
    viewModel = plan->Clone();
    viewModel->CleanNotAvailbleSkill(lineup->shangzhenFighterList);
    canChooseList.clear();
    for (const auto& fighter : lineup->shangzhenFighterList) {
        const int skill = fighter->configInfo->specialSkillID;
        // An ID of 0 means that the hero has no skill to offer. These entries are just choices
        // with priority 0; OnChooseSkill makes a new entry with the number of the place.
        if (skill != 0) canChooseList.push_back(std::make_shared<AutoCastSkillInfo>(skill, fighter->id, false, 0));
    }
    SelectSlot(nullptr);
    FullScreenWindow::Show();
}

void StrategyWindow::UpdateDisplay() {
    for (StrategyItem* item : ItemList) {
        const auto* entry = viewModel->PriorityMap().Find(item->Priority);
        item->Show(entry ? *entry : nullptr);
    }
}

void StrategyWindow::OnItem(StrategyItem& item) {
    SelectSlot(&item);
    skillChoiceList->Show(canChooseList, [this](StrategyChooseItem& row, const Choice& choice) {
        row.Show(choice);
        // The handler holds its own copy of the shared pointer, so it stays valid when
        // canChooseList is rebuilt.
        OnClick(row.gameObject, {this, [this, choice] { OnChooseSkill(choice); }});
    });
}

// Puts a skill into the selected place of the casting order. Each place has its own entry, so a hero can be in the
// order several times.
void StrategyWindow::OnChooseSkill(const Choice& choice) {
    if (!curItem) return;
    const int priority = curItem->Priority;
    // A null choice comes from the clear button and removes the entry of this place, if there is
    // one.
    if (choice) {
        viewModel->ReplaceSkill(
            std::make_shared<AutoCastSkillInfo>(choice->SkillTypeId, choice->FighterId, false, priority));
    } else if (const auto* entry = viewModel->PriorityMap().Find(priority)) {
        viewModel->RemoveSkill(*entry);
    }
    SelectSlot(nullptr);
    UpdateDisplay();
}

void StrategyWindow::SelectSlot(StrategyItem* item) {
    curItem = item;
    // Null matches no place, so the glow goes off everywhere, and the hint replaces the skill
    // list.
    for (StrategyItem* other : ItemList) other->selectionGlow->enabled = other == item;
    skillChoiceView->SetActive(item != nullptr);
    selectPlaceHintObj->SetActive(!item);
}

void StrategyWindow::Hide() {
    SelectSlot(nullptr);
    FullScreenWindow::Hide();
}

// Assigns through the pointer, so that the caller's plan object itself gets the new contents.
// Replacing savedPlan would leave the caller with the old ones.
void StrategyWindow::OnSaveBtn(GameObject* go) {
    *savedPlan = *viewModel;
    onSaveAction(savedPlan);
    ClickOnClose(go);
}

static const Template<StrategyChooseItem> choice("Prefabs/UI/StrategyChooseItem", [](StrategyChooseItem& item,
                                                                                     Layout& ui) {
    ui.Size(170, 134);
    ui.Column({.width = 170, .gap = 6, .crossAlign = Align::Middle}, [&] {
        item.icon = ui.Piece(92);
        item.skill = ui.Amount(28, 20);
        item.skill->number->text = "绝技";
    });
});

static const Template<StrategyWindow> strategyWindow("Prefabs/UI/StrategyWindow", [](StrategyWindow& window,
                                                                                     Layout& ui) {
    constexpr int SlotCount = 8;
    ui.Window(window, "技能顺序", 1060, 664);
    ui.Text("自动战斗时，众将依次施放绝技，周而复始", 20, Theme::SecondaryText);
    ui.Row({.gap = 10}, [&] {
        window.ItemList = ui.Repeat(SlotCount, [&](int i) {
            StrategyItem* item = nullptr;
            ui.Card({.width = 116, .height = 256, .gap = 6, .crossAlign = Align::Middle}, [&] {
                item = ui.Here()->Add<StrategyItem>();
                // Priorities count from 1: the first place, i = 0, gets 1 and the eighth gets 8.
                // UpdateDisplay looks up the plan's entries by these numbers.
                item->Priority = i + 1;
                item->selectionGlow = ui.Glow(ui.Here());
                item->priorityLb = ui.Label(22, 60, Theme::SecondaryText);
                item->priorityLb->text = std::to_string(i + 1);
                item->icon = ui.Piece(84);
                item->skillNameLb = ui.VerticalText(25, 104);
            });
            item->gameObject->name = "StrategyItem" + std::to_string(i + 1);
            return item;
        });
    });
    ui.Lacquer({.width = 1000, .height = 166, .padding = 16}, [&] {
        window.selectPlaceHintObj = ui.At(0, 0, [&] { ui.Text("点选上面的一个位置，再为它选择绝技", 22); });
        ui.Row({.gap = 16, .fill = true}, [&] {
            // The row holds both the skill list and the clear button, so SelectSlot shows and
            // hides them together.
            window.skillChoiceView = ui.Here();
            window.skillChoiceList = ui.List<StrategyChooseItem>("Prefabs/UI/StrategyChooseItem", 0, {.gap = 16});
            window.clearBtn = ui.Button("清空此位", 150, 54, Style::Plain);
        });
        window.skillChoiceView->SetActive(false);
    });
    ui.Row({.gap = 40}, [&] {
        window.CancleBtn = ui.Button("取消", 170, 54, Style::Plain);
        window.SaveBtn = ui.Button("保存", 170, 54);
    });
});
