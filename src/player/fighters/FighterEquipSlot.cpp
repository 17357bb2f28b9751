/*
 * Shows one equipment slot of a hero and opens the equipment window for it on a tap. Make builds
 * the widgets once and keeps pointers to them in the slot, Show fills them from an EquipSlotInfo
 * as often as needed, and Click passes on the info that Show stored last. Make must therefore come
 * before Show, which uses the widget pointers without a check.
 */
#include "player/fighters/FighterEquipSlot.h"

#include "app/texts/TextManger.h"
#include "city/MainCityManager.h"
#include "config/items/FighterEquipConfig.h"
#include "player/EquipSlotInfo.h"
#include "player/fighters/FighterEquipDetailWindow.h"

FighterEquipSlot* FighterEquipSlot::Make(Layout& ui, int position) {
    constexpr float SlotSize = 84;
    FighterEquipSlot* slot = nullptr;
    ui.Stack(SlotSize, SlotSize, [&] {
        slot = ui.Here()->Add<FighterEquipSlot>();
        slot->canEquipGlow = ui.Glow(ui.Here());
        slot->icon = ui.Sprite(SlotSize, SlotSize);
        slot->equipTween = slot->icon->gameObject->Add<TweenScale>();
        slot->equipTween->from = glm::vec3(1.6f);
        ui.At(36, 36, [&] { slot->tip = ui.Sprite(30, 30); });
        ui.At(0, -36, [&] {
            ui.Stack(78, 28, [&] {
                slot->tipBackground = ui.Sprite(78, 28, Skin::Bar);
                slot->tipBackground->pivot = {0, 0};
                slot->tipLb = ui.Label(18, 70, Theme::TextOnDark);
            });
        });
    });
    slot->gameObject->name = "FighterEquipSlot" + std::to_string(position);
    return slot;
}

void FighterEquipSlot::OnCreate() {
    OnClick(gameObject, {this, &FighterEquipSlot::Click});
}

void FighterEquipSlot::Show(const std::shared_ptr<EquipSlotInfo>& info) {
    // An info without a config is treated like null, because the icon name below comes from the
    // config. m_info then stays null and Click does nothing.
    m_info = info && info->config ? info : nullptr;
    gameObject->SetActive(m_info != nullptr);
    if (!m_info) return;
    icon->name = m_info->config->icon;
    icon->SetAlpha(m_info->isFull ? 1 : 0.45f);
    const bool isEquippable = m_info->slotState == EquipSlotState::HaveGear;
    canEquipGlow->enabled = isEquippable;
    tip->gameObject->SetActive(!m_info->isFull);
    // The parent is the 78 x 28 stack from Make, so the hint's background and text disappear
    // together once the slot is full.
    tipBackground->gameObject->Parent()->SetActive(!m_info->isFull);
    tip->name = isEquippable ? CanEquipIcon : CantEquipIcon;
    tipBackground->color = isEquippable ? Ink::Jade : Ink::Black;
    tipLb->text = isEquippable                                         ? TextManger::HaveGear
                  : m_info->slotState == EquipSlotState::NotReachLevel ? TextManger::NotReachLv
                                                                       : TextManger::NoGear;
}

void FighterEquipSlot::Click() {
    if (m_info) MainCityManager::Open<FighterEquipDetailWindow>(m_info);
}
