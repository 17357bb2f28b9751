/*
 * Binds one hero to a small tappable widget. Show keeps the hero and redraws, so UpdateDisplay can
 * be called again alone after his data changes; a tap hands the held hero to the callback given to
 * Init.
 */
#include "player/FighterBriefItem.h"

#include "app/ui/StarObj.h"
#include "config/fighters/FighterConfig.h"
#include "platform/ui/Ui.h"
#include "player/FighterInfo.h"

void FighterBriefItem::Init(OnClickAction onClick) {
    onClickAction = std::move(onClick);
    OnClick(gameObject, {this, &FighterBriefItem::OnTap});
}

void FighterBriefItem::OnTap(GameObject*) {
    if (m_info && onClickAction) onClickAction(m_info);
}

void FighterBriefItem::Show(std::shared_ptr<FighterInfo> fighter) {
    m_info = std::move(fighter);
    UpdateDisplay();
}

void FighterBriefItem::UpdateDisplay() {
    if (!m_info) {
        Hide();
        return;
    }
    const int stage = static_cast<int>(m_info->stage);
    icon->name = m_info->configInfo->iconName;
    // The template may use a plain sprite as the icon; a Carving also takes the stage.
    if (auto* piece = dynamic_cast<Carving*>(icon)) piece->stage = stage;
    if (stageBorder) stageBorder->name = borderPrefix + std::to_string(stage);
    if (RareSp) RareSp->name = IconData::GetRareIcon(m_info->configInfo->rare);
    if (star) star->ShowCurStar(m_info->star);
    if (lvLb) lvLb->text = std::to_string(m_info->level);
    gameObject->SetActive(true);
}
