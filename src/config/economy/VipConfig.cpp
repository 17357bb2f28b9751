/*
 * Loads the limits and charge needed for each VIP level, and picks a chat colour by level from a
 * fixed list in code.
 */
#include "config/economy/VipConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

VipDataBase ConfigManager::vipConfig("Configs/VipInfoConfig.json");

Color VipConfig::GetVipChatColor(int vipLv) {
    static constexpr Color VipColors[] = {
        {1, 1, 1},         {0.17f, 1, 0.48f}, {0.17f, 1, 0.99f}, {0.16f, 0.5f, 1},
        {0.5f, 0.16f, 1},  {1, 0.17f, 0.95f}, {1, 0.17f, 0.48f}, {1, 0.17f, 0.17f},
        {1, 0.35f, 0.17f}, {1, 0.54f, 0.17f}, {0.94f, 1, 0.26f},
    };
    // The list has 11 colours, so the index stays within 0 to 10: level 16 gets the same colour as
    // level 10, and a negative level gets the first.
    return VipColors[std::clamp(vipLv, 0, static_cast<int>(std::size(VipColors)) - 1)];
}

void VipConfig::Read(const Row& row) {
    lv = row["VipID"];
    needChargeToNextLv = row["needChargeToNextLv"];
    descId = row["descId"];
    mineCnt = row["formineTimes"];
    resetEliteCnt = row["resetEliteCnt"];
    SlaveCnt = row["slaveFriendNum"];
}
