#pragma once
#include <cstdint>
#include <memory>

#include "platform/base/Tracked.h"

class FighterInfo;
struct FighterEquipConfig;

// One equipment slot of a hero.
class EquipSlotInfo : public Tracked {
public:
    EquipSlotInfo(uint16_t typeID, int sLV, const std::shared_ptr<FighterInfo>& owner, bool full, int index);

    bool isFull = false;  // the equipment is worn
    uint16_t equipTypeId = 0;
    int strengthLv = 0;
    const FighterEquipConfig* config = nullptr;
    std::weak_ptr<FighterInfo> owner;
    int index = 0;  // 1 to 6
};
