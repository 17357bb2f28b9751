#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"
#include "config/fighters/FighterAttrMap.h"
#include "net/records/NetItemInfo.h"
#include "platform/ui/Color.h"

// One level of the formation.
struct ZhenFaConfig {
    int lv = 0;
    std::string name;
    std::string icon;
    int slotCnt = 0;
    int expToNextLv = 0;
    std::vector<NetItemInfo> upLvNeedList;
    bool LastLv = false;
    FighterAttrMap AttrMap;  // bonus for the heroes in the lineup; contains only values above 0

    void Read(const Row& row);
};

class ZhenFaConfigDataBase : public ConfigTable<ZhenFaConfig, &ZhenFaConfig::lv> {
public:
    using ConfigTable::ConfigTable;
};

// One slot of the formation. The hero in it strengthens the lineup instead of fighting.
struct ZhenFaSlotConfig {
    int Index = 0;
    std::string Name;
    FighterAttrEnum AddAttrType{};
    int RequireLv = 0;  // formation level that unlocks the slot

    static Color GetStageColor(int stage);
    static std::string GetStageSpName(int stage);

    void Read(const Row& row);
};

class ZhenFaSlotConfigDataBase : public ConfigTable<ZhenFaSlotConfig, &ZhenFaSlotConfig::Index> {
public:
    using ConfigTable::ConfigTable;
};
