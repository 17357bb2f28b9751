/*
 * Sends an exchange code to the server and turns the number and the award list of the reply into
 * the callback's typed arguments.
 */
#include "player/settings/SettingManager.h"

#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"

void SettingManager::SendExchangeReq(const std::string& exchangeCode, Handler<ExchangeState, const Awards&> callback) {
    // Captures the callback by value, since the parameter is gone once this method returns.
    const auto onReply = [callback](ActionResult* result) {
        callback(static_cast<ExchangeState>(result->Int("result")), result->List<NetChangeItemInfo>("awards"));
    };
    Net::Send(ActionType::Exchange, {this, onReply}, ActionParam().Text("code", exchangeCode));
}
