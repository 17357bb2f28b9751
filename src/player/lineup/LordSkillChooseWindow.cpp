/*
 * Lets the player pick active and passive skills for a lineup by tapping them. Show copies the
 * lineup's two skill lists into the sections, taps change these copies through ToggleSkill, and
 * OnConfirm writes them back, so closing the window without confirming leaves the lineup as it
 * was. Slots and choosable skills share their section's tap handler, so a tap on a filled slot
 * removes that skill. Init needs the built widgets, and UpdateDisplay needs UserInfo::lordInfo.
 */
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
    OnClick(gameObject, {this, [this] {
                             // An empty slot holds a null skill, so tapping it does nothing.
                             if (m_skill) onTap(m_skill);
                         }});
}

void LordSkillItem::Show(const Skill& skill) {
    // The skill is kept even if it has no config: the icon is hidden then, but a tap still reports
    // the skill.
    m_skill = skill;
    icon->gameObject->SetActive(skill && skill->config);
    if (skill && skill->config) icon->name = skill->config->iconName;
}

void LordSkillChooseWindow::Init() {
    for (SkillSection* section : {&active, &passive}) {
        // The handler captures a pointer to the section, a member of this window, so it must not
        // outlive the window. It is set before the slots copy it; the choosable skills get theirs
        // in UpdateDisplay.
        section->onTap = {this, [this, section](const LordSkillItem::Skill& skill) { ToggleSkill(*section, skill); }};
        for (LordSkillItem* slot : section->slots) slot->onTap = section->onTap;
    }
    OnClick(confirmBtn, {this, &LordSkillChooseWindow::OnConfirm});
    FullScreenWindow::Init();
}

void LordSkillChooseWindow::Show(const std::shared_ptr<ZhenRongInfo>& lineup) {
    m_lineup = lineup;
    active.chosenSkills = lineup->shangzhenActiveSkillList;
    passive.chosenSkills = lineup->shangzhenPassiveSkillList;
    FullScreenWindow::Show();
}

void LordSkillChooseWindow::ToggleSkill(SkillSection& section, const std::shared_ptr<SkillInfo>& skill) {
    // std::erase returns how many entries it removed. Zero means that the skill wasn't chosen yet,
    // so this tap adds it; otherwise the tap has just removed it, and the limit doesn't matter.
    if (std::erase(section.chosenSkills, skill) == 0) {
        const bool isActiveSkillSection = &section == &active;
        const int maxCount =
            isActiveSkillSection ? ZhenRongInfo::MaxInZhenActiveSkill : ZhenRongInfo::MaxInZhenPassiveSkill;
        // With a maximum of 2 and two skills chosen, 2 >= 2 refuses the third. Nothing has changed
        // then, so the display isn't updated.
        if (std::ssize(section.chosenSkills) >= maxCount) {
            return SimpleTip::ShowTip(Format(
                isActiveSkillSection ? TextManger::ActiveSkillOverFlow : TextManger::PassiveSkillOverFlow, maxCount));
        }
        section.chosenSkills.push_back(skill);
    }
    UpdateDisplay();
}

void LordSkillChooseWindow::UpdateDisplay() {
    const auto showSection = [](SkillSection& section, const LordInfo::LordSkillMap& skills) {
        // Slots beyond the chosen skills get null, which clears what they showed before a skill
        // was removed.
        for (size_t i = 0; i < section.slots.size(); ++i)
            section.slots[i]->Show(i < section.chosenSkills.size() ? section.chosenSkills[i] : nullptr);
        section.items->Show(skills, [&](LordSkillChooseItem& item, const auto& entry) {
            item.Show(entry.second);
            item.onTap = section.onTap;
            item.selectionGlow->enabled = std::ranges::count(section.chosenSkills, entry.second) > 0;
        });
    };
    showSection(active, UserInfo::lordInfo->activeSkillMap);
    showSection(passive, UserInfo::lordInfo->passiveSkillMap);
}

void LordSkillChooseWindow::OnConfirm() {
    // The lists are emptied first, so that deselected skills are gone and kept ones aren't entered
    // twice. The sections hold their own copies, which clearing doesn't touch.
    m_lineup->shangzhenActiveSkillList.clear();
    m_lineup->shangzhenPassiveSkillList.clear();
    for (const auto& skill : active.chosenSkills) m_lineup->UpActiveSkill(skill);
    for (const auto& skill : passive.chosenSkills) m_lineup->UpPassiveSkill(skill);
    Hide();
}

static constexpr float SkillSize = 76;

static void BuildSkill(LordSkillItem& item, Layout& ui) {
    ui.Size(SkillSize, SkillSize);
    ui.Background(Skin::UnselectedTab,
                  {.width = SkillSize, .height = SkillSize, .align = Align::Middle, .crossAlign = Align::Middle},
                  [&] { item.icon = ui.Sprite(SkillSize - 8, SkillSize - 8); });
}

static const Template<LordSkillInZhenSlot> skillInLineup("Prefabs/UI/LordSkillInZhenSlot", BuildSkill);
static const Template<LordSkillChooseItem> skillToChoose("Prefabs/UI/LordSkillChooseItem",
                                                         [](LordSkillChooseItem& item, Layout& ui) {
                                                             BuildSkill(item, ui);
                                                             item.selectionGlow = ui.Glow(item.gameObject);
                                                         });

static const Template<LordSkillChooseWindow> lordSkillChooseWindow(
    "Prefabs/UI/LordSkillChooseWindow", [](LordSkillChooseWindow& window, Layout& ui) {
        ui.Window(window, "主公技能", 760, 460);
        const auto buildSection = [&](LordSkillChooseWindow::SkillSection& section, std::string_view title) {
            ui.Row({.gap = 14}, [&] {
                ui.Text(title, 24);
                section.slots = ui.Repeat(ZhenRongInfo::MaxInZhenActiveSkill, [&](int) {
                    return ui.Use<LordSkillInZhenSlot>("Prefabs/UI/LordSkillInZhenSlot");
                });
                ui.Space(20);
                section.items = Repeater<LordSkillChooseItem>::Make(ui, "Prefabs/UI/LordSkillChooseItem",
                                                                    {.width = 420, .height = SkillSize, .gap = 14});
            });
        };
        buildSection(window.active, "主动");
        buildSection(window.passive, "被动");
        window.confirmBtn = ui.Button("确 定", 220, 66);
    });
