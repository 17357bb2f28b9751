/*
 * Displays a skill of the lord as an icon, with a tooltip on press. DataBind stores the shared
 * skill and calls UpdateDisplay, which runs the virtual Display only if there is a skill with a
 * config. LordActiveSkillItem extends Display with the name and mana cost. The lock state is read
 * anew at each display and each press, so an unlocked skill needs no new binding.
 */
#include "player/lord/LordSkillItems.h"

#include "app/EngineUtils.h"
#include "app/texts/TextManger.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Format.h"
#include "player/items/SkillItems.h"
#include "player/items/SkillToolTip.h"
#include "skills/SkillInfo.h"

// A locked skill shows its description and the lord stage that unlocks it. An unlocked one shows
// its computed description and a general tip instead. The second part has its own colour in both
// cases.
static std::string FormatSkillToolTip(const LordSkillInfo& skill, Color descColor, Color computedDescColor) {
    if (!skill.config) return "";
    const std::string desc = EngineUtils::ColorSurrondText(descColor, skill.config->desc);
    if (skill.IsLock()) {
        const std::string stage = TextManger::GetLordStageName(skill.relatedLordStage);
        return desc + "\n" +
               EngineUtils::ColorSurrondText(computedDescColor, Format(TextManger::LordStageUnLockSkill, stage));
    }
    return desc + "\n\n" +
           EngineUtils::ColorSurrondText(computedDescColor,
                                         skill.GetComputedDesc() + "\n\n" + TextManger::LordSkillTip);
}

void LordSkillDisplayItem::DataBind(std::shared_ptr<LordSkillInfo> info) {
    OnPress(gameObject, {this, &LordSkillDisplayItem::PressOnItem});
    curInfo = std::move(info);
    UpdateDisplay();
}

void LordSkillDisplayItem::UpdateDisplay() {
    // Display and its overrides read curInfo and its config without checks, so they rely on being
    // called from here. Without a config the item keeps its previous look.
    if (curInfo && curInfo->config) Display();
}

void LordSkillDisplayItem::Display() {
    for (Sprite* sprite : {icon, iconLock}) {
        if (!sprite) continue;
        sprite->name = curInfo->config->iconName;
        // Exactly one icon is active. For a locked skill the comparison is true == false for icon,
        // which hides it, and true == true for iconLock, which shows it; an unlocked skill
        // reverses both.
        sprite->gameObject->SetActive(curInfo->IsLock() == (sprite == iconLock));
    }
}

void LordActiveSkillItem::Display() {
    LordSkillDisplayItem::Display();
    nameLb->text = curInfo->config->name;
    costLb->text = std::to_string(curInfo->config->manaCost);
}

void LordSkillDisplayItem::PressOnItem(GameObject*, bool pressed) {
    // This handler runs for the press and for the release, and builds the description only for a
    // press on an item with a skill.
    SkillToolTip::ShowTip(pressed && curInfo ? FormatSkillToolTip(*curInfo, descColor, computedDescColor) : "",
                          toolTipTransform ? toolTipTransform : gameObject);
}

static void BuildIcons(LordSkillDisplayItem& item, Layout& ui) {
    BaseSkillItem::BuildIcons(ui, 76, item.icon, item.iconLock);
}

static const Template<LordSkillDisplayItem> lordSkillTemplate("Prefabs/UI/LordSkillDisplayItem",
                                                              [](LordSkillDisplayItem& item, Layout& ui) {
                                                                  ui.Size(76, 76);
                                                                  BuildIcons(item, ui);
                                                              });

static const Template<LordActiveSkillItem> lordActiveSkillTemplate(
    "Prefabs/UI/LordActiveSkillItem", [](LordActiveSkillItem& item, Layout& ui) {
        ui.Size(230, 80);
        // With the icon at 76 and the gap of 12, the name and cost get the remaining 142 of the
        // width.
        ui.Row({.width = 230, .gap = 12}, [&] {
            BuildIcons(item, ui);
            ui.Column({.gap = 4, .align = Align::Middle, .fill = true}, [&] {
                item.nameLb = ui.Label(21);
                ui.Row({.gap = 6}, [&] {
                    ui.Text("魔法", 18, Theme::SecondaryText);
                    item.costLb = ui.Label(18, 60);
                });
            });
        });
    });
