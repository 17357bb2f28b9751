#pragma once

#include <optional>
#include <set>
#include <string>

#include "login/channel/ISdk.h"
#include "platform/scene/Component.h"
#include "platform/services/ChannelSdk.h"

// Adapts the SDK of the default channel (app store): turns its callbacks into events, has logins confirmed by the game
// server, and starts payments.
class QuickSdkMgr : public Component, public ChannelSdkListener, public ISdk {
public:
    static constexpr int RetailId = 118;
    static inline double LoginCheckTimeout = 8;  // the login check blocks a frame for at most this many seconds

    static QuickSdkMgr* Instance();  // created by the first call, never destroyed

    void InitSDK() override;
    int GetRetailId() override { return RetailId; }
    void SetAuthUrl(const std::string& url) override { loginAuthUrl = url; }
    void SubmitGameData(const U8ExtraGameData& data) override;
    bool SDKExit() override;
    std::string GetRetailTypeStr() override { return {}; }
    void PayFixNum(int totalPrice, int getCount, const std::string& itemName, int productId) override;
    void Login() override;
    void LogOut() override;

    // Percent-encodes everything but letters and digits, with lower-case hex digits.
    static std::string ToUrlEncode(const std::string& text);

private:
    void onLoginSuccess(const ChannelUser& newUser) override;
    void onSwitchAccountSuccess(const ChannelUser& newUser) override;
    void onLoginFailed(const std::string& error) override;
    void onLogoutSuccess() override;
    void onPaySuccess(const std::string& cpOrderID) override;
    void onPayFailed(const std::string& cpOrderID) override;
    void onPayCancel(const std::string& cpOrderID) override;
    void onExitSuccess() override;
    void OnFrame() override;
    void OnDestroy() override;

    void LoginCheck();
    void StartPay(const U8PayParams& params);
    void EndPayment(const std::string& cpOrderID, const std::string& reason);  // ignores an order that is already paid

    ChannelUser user;
    bool isLoginAwaited = false;                 // the game has asked for a login, which the SDK hasn't reported yet
    std::optional<ChannelUser> switchLoginInfo;  // account that the SDK has reported for the next login
    std::set<std::string> paidOrders;            // orders that the SDK has reported as paid
    std::string loginAuthUrl;
};
