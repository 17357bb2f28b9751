#pragma once
#include <string>
#include <vector>

#include "platform/base/Tracked.h"

struct NetChangeItemInfo;

enum class ExchangeState { Success = 0, CodeNotExist = 1, CodeIsOverDue = 2, HasExchangedInSameBatch = 3 };

// Redeems exchange codes: the server says of what kind a code is, and a table what that kind brings.
class SettingManager : public Tracked {
public:
    using Awards = std::vector<NetChangeItemInfo>;  // empty unless the code was good

    void SendExchangeReq(const std::string& exchangeCode, Handler<ExchangeState, const Awards&> callback);
};
