/*
 * Tracks whether an equipment slot is filled and, if not, whether its hero could fill it now.
 * Changes lead to UpdateState, which derives both states from isFull, the bag and the hero's
 * level, and sends an event if either differs from before. The constructor registers the handlers
 * that call it again after a level-up or a relevant change in the bag.
 */
#include "player/EquipSlotInfo.h"

#include "app/EventManager.h"
#include "config/ConfigManager.h"
#include "config/items/FighterEquipConfig.h"
#include "net/Net.h"
#include "player/FighterInfo.h"
#include "player/ItemInfo.h"
#include "player/UserInfo.h"

EquipSlotInfo::EquipSlotInfo(uint16_t typeID, int sLV, const std::shared_ptr<FighterInfo>& owner, bool full, int index)
    : isFull(full),
      equipTypeId(typeID),
      strengthLv(sLV),
      config(ConfigManager::fighterEquipData.GetConfigByID(typeID)),
      owner(owner),
      index(index) {
    UpdateState();
    // Set only after the first UpdateState: shared_from_this, which the event needs, throws while
    // the object is still being constructed.
    isInit = true;
    EventManager::AddEventListener(CustomEventType::User_ItemNum_Change, {this, &EquipSlotInfo::OnItemNumChange});
    EventManager::AddEventListener(CustomEventType::Fighter_Level_Up, {this, &EquipSlotInfo::OnLvUp});
}

void EquipSlotInfo::UpdateState() {
    if (!config) return;
    const EquipInBagState oldInBagState = inBagState;
    const EquipSlotState oldSlotState = slotState;
    if (isFull) {
        inBagState = EquipInBagState::None;
        slotState = EquipSlotState::Equipped;
    } else {
        inBagState = UserInfo::GetEquipStateInBag(*config);
        const auto fighter = owner.lock();
        // The level is checked first, so a slot whose equipment is in the bag still reports
        // NotReachLevel. A hero that no longer exists counts the same.
        if (!fighter || fighter->level < config->requireLv)
            slotState = EquipSlotState::NotReachLevel;
        else if (inBagState == EquipInBagState::EnoughEquip || inBagState == EquipInBagState::NoEquipHaveMat)
            slotState = EquipSlotState::HaveGear;
        else
            slotState = EquipSlotState::NoGear;
    }
    if (isInit && (inBagState != oldInBagState || slotState != oldSlotState)) {
        EventManager::DispatchSimpleEvent(CustomEventType::EquipSlotState_Change, shared_from_this());
    }
}

void EquipSlotInfo::PutOn() {
    if (isFull) return;
    isFull = true;
    strengthLv = 0;
    UpdateState();
    if (const auto fighter = owner.lock()) fighter->PutOnEquip();
}

void EquipSlotInfo::SendPutOnReq(Handler<> onEnd) {
    const auto fighter = owner.lock();
    if (!fighter) return;
    Net::Send(ActionType::FighterPutOnEquip, onEnd,
              ActionParam()
                  .Int("fighterID", fighter->id)
                  .Short("equipTypeID", equipTypeId)
                  .Short("equipPositionIndex", index));
}

void EquipSlotInfo::OnLvUp(BaseEventBody& info) {
    // The event can concern another hero. The null check matters too, since an empty record would
    // equal an expired owner.
    const auto fighter = info.eventData().Record<FighterInfo>();
    if (fighter && fighter == owner.lock()) UpdateState();
}

void EquipSlotInfo::OnItemNumChange(BaseEventBody& info) {
    if (const auto item = info.eventData().Record<ItemInfo>()) CheckItem(*item);
}

void EquipSlotInfo::CheckItem(const ItemInfo& item) {
    // The state of a filled slot doesn't depend on the bag.
    if (!isFull && UserInfo::IsItemRelatedToTarget(config, item.config->typeID)) UpdateState();
}
