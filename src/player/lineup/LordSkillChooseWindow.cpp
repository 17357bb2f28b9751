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
        kind->onTap = {this, [this, kind](const LordSkillItem::Skill& skill) { Toggle(*kind, skill); }};
        for (LordSkillItem* slot : kind->slots) slot->onTap = kind->onTap;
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
        kind.items->Show(skills, [&](LordSkillChooseItem& item, const auto& entry) {
            item.Show(entry.second);
            item.onTap = kind.onTap;
            item.chosen->enabled = std::ranges::count(kind.chosen, entry.second) > 0;
        });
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

static constexpr float SkillSize = 76;

static void BuildSkill(LordSkillItem& item, Layout& ui) {
    ui.Size(SkillSize, SkillSize);
    ui.Ground(Skin::TabOff, {.width = SkillSize, .height = SkillSize, .align = Align::Middle, .across = Align::Middle},
              [&] { item.icon = ui.Sprite(SkillSize - 8, SkillSize - 8); });
}

static const Template<LordSkillInZhenSlot> skillInLineup("Prefabs/UI/LordSkillInZhenSlot", BuildSkill);
static const Template<LordSkillChooseItem> skillToChoose("Prefabs/UI/LordSkillChooseItem",
                                                         [](LordSkillChooseItem& item, Layout& ui) {
                                                             BuildSkill(item, ui);
                                                             item.chosen = ui.Glow(item.gameObject);
                                                         });

static const Template<LordSkillChooseWindow> lordSkillChooseWindow(
    "Prefabs/UI/LordSkillChooseWindow", [](LordSkillChooseWindow& window, Layout& ui) {
        ui.Window(window, "主公技能", 760, 460);
        const auto build = [&](LordSkillChooseWindow::Kind& kind, std::string_view title) {
            ui.Row({.gap = 14}, [&] {
                ui.Text(title, 24);
                kind.slots = ui.Repeat(ZhenRongInfo::MaxInZhenActiveSkill, [&](int) {
                    return ui.Use<LordSkillInZhenSlot>("Prefabs/UI/LordSkillInZhenSlot");
                });
                ui.Space(20);
                kind.items = Repeater<LordSkillChooseItem>::Make(ui, "Prefabs/UI/LordSkillChooseItem",
                                                                 {.width = 420, .height = SkillSize, .gap = 14});
            });
        };
        build(window.active, "主动");
        build(window.passive, "被动");
        window.confirmBtn = ui.Button("确 定", 220, 66);
    });
