#pragma once
#include <string>
#include <vector>

#include "platform/services/AntiAddiction.h"

// A stub for builds without an anti-addiction SDK. Records its calls; every check succeeds unless resultCode is
// changed.
class AntiAddictionStandIn : public AntiAddiction {
public:
    static AntiAddictionStandIn& Instance();

    int resultCode = 500;  // result code of each check; 0: no reply
    std::string extra;     // explanation that is sent together with resultCode

    std::string clientId;
    AntiAddictionSwitches switches;
    std::vector<std::string> checkedAccounts;  // accounts passed to StartAgeCheck
    bool isPlaying = false;

    void Send(int code, const std::string& extra = "");  // simulates a message that the SDK sends on its own

    void Init(const std::string& clientId, const AntiAddictionSwitches& switches, MessageHandler onMessage,
              std::function<void(const std::string&)> onException) override;
    void StartAgeCheck(const std::string& userId, bool platformLogin) override;
    void EnterGame() override;
    void LeaveGame() override;

private:
    MessageHandler m_onMessage;
};
