#pragma once
#include <string>
#include <vector>

#include "platform/base/Tracked.h"

struct NetChangeItemInfo;

enum class ExchangeState { Success = 0, CodeNotExist = 1, CodeIsOverDue = 2, HasExchangedInSameBatch = 3 };

// Redeems exchange codes. The server returns the type of a code; a table contains the rewards of each type.
class SettingManager : public Tracked {
public:
    using Awards = std::vector<NetChangeItemInfo>;  // empty if the code was refused

    void SendExchangeReq(const std::string& exchangeCode, Handler<ExchangeState, const Awards&> callback);
};
