#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"

// Currencies and items share one id space.
enum class CurrencyType { Gold = 1000, Diamond = 1001, SurviveCurrency = 1002, ArenaCurrency = 1003, YunTie = 1004 };

enum class ItemType {
    All = -1,
    Equip = 0,
    Consume = 1,
    CompoundMat = 2,
    SoulStone = 3,
    Garbage = 4,
    LordEquip = 5,
    Chest = 6,
    ChestKey = 7,
};

enum class UseType {
    None = 0,
    Strength = 1,
    Exp = 2,
    LordExp = 3,
    VipExp = 4,
    Charge = 5,
    DiamondLotteryTen = 6,
    IgnoreAd = 7,
};

struct ItemConfig {
    static constexpr int NullItem = 0;
    static constexpr int NoCompoundFlag = 0;
    static constexpr int Gold = 1000;
    static constexpr int Diamond = 1001;
    static constexpr int GeneralStoneId = 300;
    static constexpr int DiamondLotteryItemTypeID = 400;
    static constexpr int YunTieId = 322;

    int typeID = 0;
    int price = 0;
    std::string name;
    std::string desc;
    std::string icon;
    std::string produceDesc;  // tells where to get the item; shown if no battle drops it
    ItemType type = ItemType::Equip;
    UseType itemUseType = UseType::None;
    int useValue = 0;
    int compoundFomularID = NoCompoundFlag;
    std::vector<int> relatedItem;  // ingredients of this item, and items that are crafted from it
    std::vector<int> produceFrom;  // battles that drop this item

    bool canCompound() const { return compoundFomularID != NoCompoundFlag; }
    static bool IsCurrencyType(int id);

    void Read(const Row& row);
};

class ItemDataBase : public ConfigTable<ItemConfig, &ItemConfig::typeID> {
public:
    using ConfigTable::ConfigTable;

    // Finds an item, or else a piece of hero equipment, by id.
    const ItemConfig* GetConfigByID(int id) const;
};
