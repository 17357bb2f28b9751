#pragma once
#include <string>
#include <vector>

#include "platform/services/AntiAddiction.h"

// Stands where a build has no such service. It keeps what it was given; every check is passed unless told otherwise.
class AntiAddictionStandIn : public AntiAddiction {
public:
    static AntiAddictionStandIn& Instance();

    int answer = 500;   // the code that a check ends with; 0 for none
    std::string extra;  // its text

    std::string clientId;
    AntiAddictionSwitches switches;
    std::vector<std::string> checked;  // accounts
    bool playing = false;

    void Send(int code, const std::string& extra = "");  // a message that the game didn't ask for

    void Init(const std::string& clientId, const AntiAddictionSwitches& switches, Message onMessage,
              std::function<void(const std::string&)> onException) override;
    void StartUp(const std::string& userId, bool platformLogin) override;
    void EnterGame() override;
    void LeaveGame() override;

private:
    Message m_onMessage;
};
