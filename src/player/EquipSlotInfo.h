#pragma once
#include <cstdint>
#include <memory>

#include "platform/base/Tracked.h"

class BaseEventBody;
class FighterInfo;
struct FighterEquipConfig;
struct ItemInfo;

enum class EquipSlotState { NotReachLevel = 0, NoGear = 1, HaveGear = 2, Equipped = 3 };
// Whether a piece is in the bag, can be made from it, lacks materials, or can't be made at all.
enum class EquipInBagState { None = 0, EnoughEquip = 1, NoEquipHaveMat = 2, NoEquipNoMat = 3, NoEquip = 4 };

// One equipment slot of a hero. Its state follows the hero's level and the bag for as long as the slot lives.
class EquipSlotInfo : public Tracked, public std::enable_shared_from_this<EquipSlotInfo> {
public:
    EquipSlotInfo(uint16_t typeID, int sLV, const std::shared_ptr<FighterInfo>& owner, bool full, int index);

    bool isFull = false;  // the equipment is worn
    uint16_t equipTypeId = 0;
    int strengthLv = 0;
    const FighterEquipConfig* config = nullptr;
    std::weak_ptr<FighterInfo> owner;
    int index = 0;  // 1 to 6
    EquipInBagState inBagState = EquipInBagState::None;
    EquipSlotState slotState = EquipSlotState::NotReachLevel;

    void UpdateState();
    void PutOn();
    bool AnyNewNotify() const { return slotState == EquipSlotState::HaveGear; }
    // Asks the server to wear the piece from the bag.
    void SendPutOnReq(Handler<> onEnd);

private:
    void OnLvUp(BaseEventBody& info);
    void OnItemNumChange(BaseEventBody& info);
    void CheckItem(const ItemInfo& item);

    bool isInit = false;
};
