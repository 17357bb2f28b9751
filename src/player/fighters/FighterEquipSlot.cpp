#include "player/fighters/FighterEquipSlot.h"

#include "app/texts/TextManger.h"
#include "city/MainCityManager.h"
#include "config/items/FighterEquipConfig.h"
#include "player/EquipSlotInfo.h"
#include "player/fighters/FighterEquipDetailWindow.h"

FighterEquipSlot* FighterEquipSlot::Make(Layout& ui, int position) {
    constexpr float Size = 84;
    FighterEquipSlot* slot = nullptr;
    ui.Stack(Size, Size, [&] {
        slot = ui.Here()->Add<FighterEquipSlot>();
        slot->canEquip = ui.Glow(ui.Here());
        slot->icon = ui.Sprite(Size, Size);
        slot->putOn = slot->icon->gameObject->Add<TweenScale>();
        slot->putOn->from = glm::vec3(1.6f);
        ui.At(36, 36, [&] { slot->tip = ui.Sprite(30, 30); });
        ui.At(0, -36, [&] {
            ui.Stack(78, 28, [&] {
                slot->tipGround = ui.Sprite(78, 28, Skin::Bar);
                slot->tipGround->pivot = {0, 0};
                slot->tipLb = ui.Label(18, 70, Theme::OnDark);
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
    m_info = info && info->config ? info : nullptr;
    gameObject->SetActive(m_info != nullptr);
    if (!m_info) return;
    icon->name = m_info->config->icon;
    icon->SetAlpha(m_info->isFull ? 1 : 0.45f);
    const bool canDo = m_info->slotState == EquipSlotState::HaveGear;
    canEquip->enabled = canDo;
    tip->gameObject->SetActive(!m_info->isFull);
    tipGround->gameObject->Parent()->SetActive(!m_info->isFull);
    tip->name = canDo ? CanEquip : CantEquip;
    tipGround->color = canDo ? Ink::Jade : Ink::Black;
    tipLb->text = canDo                                                ? TextManger::HaveGear
                  : m_info->slotState == EquipSlotState::NotReachLevel ? TextManger::NotReachLv
                                                                       : TextManger::NoGear;
}

void FighterEquipSlot::Click(GameObject*) {
    if (m_info) MainCityManager::Open<FighterEquipDetailWindow>(m_info);
}
