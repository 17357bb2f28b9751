#pragma once
#include <functional>
#include <string>

struct AntiAddictionSwitches {
    bool useTimeLimit = false;
    bool usePaymentLimit = false;
    bool showSwitchAccount = false;
};

// The service that checks who plays and how long minors do.
class AntiAddiction {
public:
    // A code and, for some, a text that explains it; on the main thread.
    using Message = std::function<void(int code, const std::string& extra)>;

    // The one in use: the stand-in, until a build with the service sets its own.
    static AntiAddiction& Current();
    static void SetCurrent(AntiAddiction* service);  // null brings the stand-in back

    virtual ~AntiAddiction() = default;
    virtual void Init(const std::string& clientId, const AntiAddictionSwitches& switches, Message onMessage,
                      std::function<void(const std::string&)> onException) = 0;
    virtual void StartUp(const std::string& userId, bool platformLogin) = 0;  // checks this account
    virtual void EnterGame() = 0;
    virtual void LeaveGame() = 0;
};
