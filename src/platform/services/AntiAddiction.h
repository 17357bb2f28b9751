#pragma once
#include <functional>
#include <string>

struct AntiAddictionSwitches {
    bool useTimeLimit = false;
    bool usePaymentLimit = false;
    bool showSwitchAccount = false;
};

// Interface of the anti-addiction SDK, which checks players' ages and limits the playing time of minors.
class AntiAddiction {
public:
    // Called on the main thread with a result code and an optional explanation.
    using MessageHandler = std::function<void(int code, const std::string& extra)>;

    // The active implementation: a stub, unless the build sets a real one.
    static AntiAddiction& Current();
    static void SetCurrent(AntiAddiction* service);  // null restores the stub

    virtual ~AntiAddiction() = default;
    virtual void Init(const std::string& clientId, const AntiAddictionSwitches& switches, MessageHandler onMessage,
                      std::function<void(const std::string&)> onException) = 0;
    virtual void StartAgeCheck(const std::string& userId,
                               bool platformLogin) = 0;  // starts the age check for an account
    virtual void EnterGame() = 0;
    virtual void LeaveGame() = 0;
};
