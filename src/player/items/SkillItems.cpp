/*
 * Shows a skill's icon, or a dimmed one with a lock, and composes the text for its tooltip.
 * DataBind stores the skill, and the press handler builds the text from it at the moment of the
 * press, so the tooltip reflects the skill's state at that time.
 */
#include "player/items/SkillItems.h"

#include "app/EngineUtils.h"
#include "config/skills/SkillConfig.h"
#include "player/items/SkillToolTip.h"
#include "skills/SkillInfo.h"

void BaseSkillItem::BuildIcons(Layout& ui, float size, Sprite*& icon, Sprite*& lockIcon) {
    ui.Stack(size, size, [&] {
        icon = ui.Sprite(size, size);
        lockIcon = ui.Sprite(size, size);
        lockIcon->color = {0.66f, 0.64f, 0.62f};
        // For a size of 100 the lock is 40 wide and shifted by 30, so its outer edge is at 30 + 20
        // = 50, flush with the icon's edge.
        const float lockOffset = size * 0.3f, lockSize = size * 0.4f;
        ui.InFrontOf(lockIcon->gameObject, lockOffset, -lockOffset, [&] {
            ui.Stack(lockSize, lockSize, [&] {
                ui.Sprite(lockSize, lockSize, Skin::Card);
                ui.Sprite(lockSize * 0.8f, lockSize * 0.8f, Skin::Lock);
            });
        });
    });
}

BaseSkillItem* BaseSkillItem::Make(Layout& ui, float size) {
    BaseSkillItem* item = nullptr;
    ui.Stack(size, size, [&] {
        item = ui.Here()->Add<BaseSkillItem>();
        BuildIcons(ui, size, item->icon, item->lockIcon);
    });
    return item;
}

void BaseSkillItem::OnCreate() {
    OnPress(gameObject, {this, &BaseSkillItem::PressOnItem});
}

void BaseSkillItem::DataBind(const std::shared_ptr<SkillInfo>& info) {
    // A skill without a config is treated as no skill, so a non-null m_info always has a config to
    // read.
    m_info = info && info->config ? info : nullptr;
    gameObject->SetActive(m_info != nullptr);
    if (!m_info) return;
    // Without a lock icon this stays false, and a locked skill keeps its normal icon.
    const bool showsLock = lockIcon && m_info->IsLock();
    icon->name = m_info->config->iconName;
    icon->gameObject->SetActive(!showsLock);
    if (!lockIcon) return;
    lockIcon->name = icon->name;
    lockIcon->gameObject->SetActive(showsLock);
}

std::string BaseSkillItem::GetToolTipString() const {
    std::string text = EngineUtils::ColorSurrondText(descColor, m_info->config->name);
    if (!addTip.empty()) text += "  " + addTip;
    text += "\n\n" + EngineUtils::ColorSurrondText(descColor, m_info->config->desc);
    if (m_info->IsAvailable() && !m_info->IsLock()) {
        text += "\n\n" + EngineUtils::ColorSurrondText(computedDescColor, m_info->GetComputedDesc());
    }
    return text;
}

void BaseSkillItem::PressOnItem(GameObject*, bool pressed) {
    // A release sends an empty text, which hides the shared tooltip. The check of m_info also
    // protects GetToolTipString, which reads it unconditionally.
    SkillToolTip::ShowTip(pressed && m_info ? GetToolTipString() : "",
                          toolTipTransform ? toolTipTransform : gameObject);
}

void SkillDescItem::Show(const SkillConfig* config) {
    if (!config) return;
    nameLb->text = config->name;
    descLb->text = config->desc;
    icon->name = config->iconName;
    gameObject->SetActive(true);
}
