/*
 * Loads the sign-in rewards: one item for each day, and gift bags for reaching a number of
 * sign-ins. A bag can hold several items, so its cell is read as a map.
 */
#include "config/economy/SighInConfig.h"

#include "config/ConfigManager.h"
#include "config/Row.h"

SighInItemDataBase ConfigManager::sighInItemConfig("Configs/SignInItemConfig.json");
SighInGiftBagDataBase ConfigManager::sighInGiftConfig("Configs/SignInGiftBagConfig.json");

void SighInItemConfig::Read(const Row& row) {
    index = row["index"];
    awardItemId = row["awardItemId"];
    awardNum = row["awardNum"];
    specialVipLv = row["specialVipLv"];
    specialAwardTimes = row["specialAwardTimes"];
}

void SighInGiftBagConfig::Read(const Row& row) {
    index = row["index"];
    needSignCnt = row["needSignCnt"];
    awardMap = row["awardList"];
}
