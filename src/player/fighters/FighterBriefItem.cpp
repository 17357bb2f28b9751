#include "player/fighters/FighterBriefItem.h"

#include <algorithm>

#include "config/fighters/FighterConfig.h"
#include "player/FighterInfo.h"

FighterBriefItem* FighterBriefItem::Make(Layout& ui, float size) {
    FighterBriefItem* item = nullptr;
    ui.Stack(size, size, [&] {
        item = ui.Here()->Add<FighterBriefItem>();
        item->icon = ui.Piece(size);
        const float tag = std::min(size, 110.0f) * 0.42f;
        ui.At(size * 0.5f - tag * 0.45f, size * -0.33f, [&] {
            ui.Ground(Skin::Note, {.width = tag, .height = tag * 0.6f, .padding = 1, .across = Align::Middle},
                      [&] { item->lvLb = ui.Label(static_cast<int>(tag * 0.5f)); });
        });
    });
    item->gameObject->name = "FighterBriefItem";
    return item;
}

void FighterBriefItem::Init(Handler<const Fighter&> onClick) {
    onClickAction = std::move(onClick);
    OnClick(gameObject, {this, &FighterBriefItem::OnTap});
}

void FighterBriefItem::OnTap(GameObject*) {
    if (m_info) onClickAction(Fighter(m_info));
}

void FighterBriefItem::Show(const Fighter& fighter) {
    m_info = fighter;
    UpdateDisplay();
}

void FighterBriefItem::UpdateDisplay() {
    if (!m_info) {
        Hide();
        return;
    }
    icon->name = m_info->configInfo->iconName;
    icon->stage = static_cast<int>(m_info->stage);
    lvLb->text = std::to_string(m_info->level);
    if (star) star->ShowCurStar(m_info->star);
    gameObject->SetActive(true);
}

void EliteRim::Draw(Painter& painter) {
    painter.Ring({0, 0}, size / 2.0f, 2, Ink::Gold);
}
