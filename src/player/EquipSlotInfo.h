#pragma once
#include <cstdint>
#include <memory>

#include "platform/base/Tracked.h"

class BaseEventBody;
class FighterInfo;
struct FighterEquipConfig;
struct ItemInfo;

enum class EquipSlotState { NotReachLevel = 0, NoGear = 1, HaveGear = 2, Equipped = 3 };
// Whether a hero's equipment is available: it is in the bag, can be crafted now, lacks materials, or can't be crafted.
enum class EquipInBagState { None = 0, EnoughEquip = 1, NoEquipHaveMat = 2, NoEquipNoMat = 3, NoEquip = 4 };

// One equipment slot of a hero. It updates its state whenever the hero's level or the bag changes.
class EquipSlotInfo : public Tracked, public std::enable_shared_from_this<EquipSlotInfo> {
public:
    EquipSlotInfo(uint16_t typeID, int sLV, const std::shared_ptr<FighterInfo>& owner, bool full, int index);

    bool isFull = false;  // true if the hero wears this slot's equipment
    uint16_t equipTypeId = 0;
    int strengthLv = 0;
    const FighterEquipConfig* config = nullptr;
    std::weak_ptr<FighterInfo> owner;
    int index = 0;  // position of the slot, 1 to 6
    EquipInBagState inBagState = EquipInBagState::None;
    EquipSlotState slotState = EquipSlotState::NotReachLevel;

    void UpdateState();
    void PutOn();
    bool AnyNewNotify() const { return slotState == EquipSlotState::HaveGear; }
    // Asks the server to move this slot's equipment from the bag to the hero.
    void SendPutOnReq(Handler<> onEnd);

private:
    void OnLvUp(BaseEventBody& info);
    void OnItemNumChange(BaseEventBody& info);
    void CheckItem(const ItemInfo& item);

    bool isInit = false;
};
