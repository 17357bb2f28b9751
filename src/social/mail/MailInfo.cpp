#include "social/mail/MailInfo.h"

#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/social/MailConfig.h"

void MailInfo::UpdateInfo(int id, int typeId, MailState state, int timestamp) {
    _id = id;
    _curSate = state;
    _timestamp = timestamp;
    _config = ConfigManager::mailConfig.GetConfigByID(typeId);
}

std::vector<AwardViewModel> MailInfo::NetAttachmentToAward(const std::vector<NetItemInfo>& currencyList,
                                                           const std::vector<NetItemInfo>& itemList) {
    std::vector<AwardViewModel> awards;
    auto addCurrency = [&](const NetItemInfo& info) {
        awards.push_back({AwardViewType::Currency, info.num, std::to_string(info.typeID)});
    };
    for (const NetItemInfo& info : currencyList) addCurrency(info);
    for (const NetItemInfo& info : itemList) {
        if (ItemConfig::IsCurrencyType(info.typeID))
            addCurrency(info);
        else if (const ItemConfig* item = ConfigManager::itemData.GetConfigByID(info.typeID))
            awards.push_back({AwardViewType::Item, info.num, item->icon});
    }
    return awards;
}
