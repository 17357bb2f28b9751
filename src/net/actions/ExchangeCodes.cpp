// Messages 1901 to 1903: exchange codes.
#include <algorithm>
#include <limits>

#include "config/ConfigManager.h"
#include "config/economy/ExchangeTypeConfig.h"
#include "net/GameAction.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"

class Action1901 : public GameAction {  // unused: the client never sends this message
    void DecodePackage() override { ReadInt("result"); }
};
static const Registered<Action1901> synchExchangeCode(ActionType::SynchExchangeCode);

class Action1902 : public GameAction {  // unused: the client never sends this message
    void DecodePackage() override { ReadInt("count"); }
};
static const Registered<Action1902> checkExchangeCode(ActionType::CheckExchangeCode);

class Action1903 : public GameAction {  // checks an exchange code and returns the key of its rewards in the table
    void SendParameter() override { SendText("code"); }
    void DecodePackage() override {
        if (ReadInt("result") == 0) ReadText("typeId");
    }
    // The reply doesn't list the rewards, so they are looked up in the table and added to the bag.
    void Apply() override {
        const ExchangeTypeConfig* type = ConfigManager::exchangeTypeConfig.GetConfigById(actionResult->Text("typeId"));
        if (!type) return;
        std::vector<NetChangeItemInfo> awards;
        for (const ExchangeTypeItem& item : type->items) {
            const int64_t count = int64_t{UserInfo::GetItemNum(item.ItemId)} + item.Count;
            const int newCount = static_cast<int>(std::min<int64_t>(count, std::numeric_limits<int>::max()));
            UserInfo::UpdateBagInfo(item.ItemId, newCount);
            awards.push_back({.typeId = item.ItemId, .changeNum = item.Count, .curNum = newCount});
        }
        actionResult->Set("awards", awards);
    }
};
static const Registered<Action1903> exchange(ActionType::Exchange, Command);
