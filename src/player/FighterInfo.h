#pragma once
#include <memory>

#include "platform/base/OrderedMap.h"
#include "player/FighterStage.h"
#include "skills/SkillInfo.h"

class EquipSlotInfo;
struct FighterConfig;

using EquipSlotMap = OrderedMap<int, std::shared_ptr<EquipSlotInfo>>;  // by position
using SkillMap = OrderedMap<SkillSlotType, std::shared_ptr<SkillInfo>>;

// One kind of hero, owned or not.
class FighterInfo {
public:
    explicit FighterInfo(const FighterConfig* config) : configInfo(config) {}

    // Makes the hero the player's.
    void SetInfo(int id, int lv, int star, int curStage, int exp, EquipSlotMap equipList, SkillMap skillMap);

    const FighterConfig* configInfo;
    int id = 0;  // of the owned hero
    bool enable = false;
    int level = 1;
    FighterStage stage = FighterStage::White;
    int star = 0;
    int curExp = 0;
    EquipSlotMap curEquipMap;
    SkillMap skillMap;
};
