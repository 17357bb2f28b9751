#include "player/settings/SettingManager.h"

#include <algorithm>
#include <limits>

#include "config/ConfigManager.h"
#include "config/economy/ExchangeTypeConfig.h"
#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"

// The reply tells no counts, so what the table says is added to what the player has.
static SettingManager::Awards TakeAwards(const std::string& typeId) {
    SettingManager::Awards awards;
    const ExchangeTypeConfig* type = ConfigManager::exchangeTypeConfig.GetConfigById(typeId);
    if (!type) return awards;
    for (const ExchangeTypeItem& item : type->items) {
        const int64_t count = int64_t{UserInfo::GetItemNum(item.ItemId)} + item.Count;
        const int newCount = static_cast<int>(std::min<int64_t>(count, std::numeric_limits<int>::max()));
        UserInfo::UpdateBagInfo(item.ItemId, newCount);
        awards.push_back({.typeId = item.ItemId, .changeNum = item.Count, .curNum = newCount});
    }
    return awards;
}

void SettingManager::SendExchangeReq(const std::string& exchangeCode, Handler<ExchangeState, const Awards&> callback) {
    const auto onReply = [callback](ActionResult* result) {
        const auto state = static_cast<ExchangeState>(result->Int("result"));
        callback(state, state == ExchangeState::Success ? TakeAwards(result->Text("typeId")) : Awards());
    };
    Net::Send(ActionType::Exchange, {this, onReply}, ActionParam().Text("code", exchangeCode));
}
