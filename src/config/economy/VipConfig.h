#pragma once
#include "config/ConfigTable.h"
#include "platform/ui/Color.h"

struct VipConfig {
    static constexpr int VipLvMin = 1;
    static constexpr int VipLvMax = 16;
    static constexpr int CanBuyFoundationLv = 3;

    int lv = 0;
    int needChargeToNextLv = 0;
    int descId = 0;  // text id of the description
    int mineCnt = 0;
    int resetEliteCnt = 0;  // how often per day new attempts can be bought for each elite battle
    int SlaveCnt = 0;

    static Color GetVipChatColor(int vipLv);

    void Read(const Row& row);
};

class VipDataBase : public ConfigTable<VipConfig, &VipConfig::lv> {
public:
    using ConfigTable::ConfigTable;
};
