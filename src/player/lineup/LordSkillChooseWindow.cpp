#include "player/lineup/LordSkillChooseWindow.h"

#include <algorithm>

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Format.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "skills/SkillInfo.h"

void LordSkillItem::OnCreate() {
    OnClick(gameObject, {this, [this](GameObject*) {
                             if (m_skill) onTap(m_skill);
                         }});
}

void LordSkillItem::Show(const Skill& skill) {
    m_skill = skill;
    icon->gameObject->SetActive(skill && skill->config);
    if (skill && skill->config) icon->name = skill->config->iconName;
}

void LordSkillChooseWindow::Init() {
    for (Kind* kind : {&active, &passive}) {
        const Handler<LordSkillItem::Skill> toggle{
            this, [this, kind](const LordSkillItem::Skill& skill) { Toggle(*kind, skill); }};
        for (LordSkillItem* slot : kind->slots) slot->onTap = toggle;
        for (LordSkillItem* item : kind->items) item->onTap = toggle;
    }
    OnClick(confirmBtn, {this, &LordSkillChooseWindow::OnConfirm});
    FullScreenWindow::Init();
}

void LordSkillChooseWindow::Show(const std::shared_ptr<ZhenRongInfo>& lineup) {
    m_lineup = lineup;
    active.chosen = lineup->shangzhenActiveSkillList;
    passive.chosen = lineup->shangzhenPassiveSkillList;
    FullScreenWindow::Show();
}

void LordSkillChooseWindow::Toggle(Kind& kind, const std::shared_ptr<SkillInfo>& skill) {
    if (std::erase(kind.chosen, skill) == 0) {
        const bool isActive = &kind == &active;
        const int most = isActive ? ZhenRongInfo::MaxInZhenActiveSkill : ZhenRongInfo::MaxInZhenPassiveSkill;
        if (std::ssize(kind.chosen) >= most) {
            return SimpleTip::ShowTip(
                Format(isActive ? TextManger::ActiveSkillOverFlow : TextManger::PassiveSkillOverFlow, most));
        }
        kind.chosen.push_back(skill);
    }
    UpdateDisplay();
}

void LordSkillChooseWindow::UpdateDisplay() {
    const auto show = [](Kind& kind, const LordInfo::LordSkillMap& skills) {
        for (size_t i = 0; i < kind.slots.size(); ++i)
            kind.slots[i]->Show(i < kind.chosen.size() ? kind.chosen[i] : nullptr);
        auto skill = skills.begin();
        for (LordSkillChooseItem* item : kind.items) {
            const auto own = skill != skills.end() ? (skill++)->second : nullptr;
            item->Show(own);
            item->chosen->enabled = own && std::ranges::find(kind.chosen, own) != kind.chosen.end();
        }
    };
    show(active, UserInfo::lordInfo->activeSkillMap);
    show(passive, UserInfo::lordInfo->passiveSkillMap);
}

void LordSkillChooseWindow::OnConfirm(GameObject*) {
    m_lineup->shangzhenActiveSkillList.clear();
    m_lineup->shangzhenPassiveSkillList.clear();
    for (const auto& skill : active.chosen) m_lineup->UpActiveSkill(skill);
    for (const auto& skill : passive.chosen) m_lineup->UpPassiveSkill(skill);
    Hide();
}

template <class Item>
static Item* BuildItem(Layout& ui) {
    constexpr float Size = 76;
    Item* item = nullptr;
    ui.Ground(Skin::TabOff, {.width = Size, .height = Size, .align = Align::Middle, .across = Align::Middle}, [&] {
        item = ui.Here()->Add<Item>();
        item->icon = ui.Sprite(Size - 8, Size - 8);
    });
    return item;
}

static const Template<LordSkillChooseWindow> lordSkillChooseWindow(
    "Prefabs/UI/LordSkillChooseWindow", [](LordSkillChooseWindow& window, Layout& ui) {
        ui.Window(window, "主公技能", 760, 460);
        const auto build = [&](LordSkillChooseWindow::Kind& kind, std::string_view title) {
            ui.Row({.gap = 14}, [&] {
                ui.Text(title, 24);
                kind.slots = ui.Repeat(ZhenRongInfo::MaxInZhenActiveSkill,
                                       [&](int) { return BuildItem<LordSkillInZhenSlot>(ui); });
                ui.Space(20);
                kind.items = ui.Repeat(4, [&](int) {
                    auto* item = BuildItem<LordSkillChooseItem>(ui);
                    item->chosen = ui.Glow(item->gameObject);
                    return item;
                });
            });
        };
        build(window.active, "主动");
        build(window.passive, "被动");
        window.confirmBtn = ui.Button("确 定", 220, 66);
    });
