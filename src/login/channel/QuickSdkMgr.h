#pragma once

#include <optional>

#include "login/channel/ISdk.h"
#include "platform/scene/Component.h"
#include "platform/services/ChannelSdk.h"

// Joins the game and the channel's own software: its answers become events, a login is confirmed by the game server,
// and payments go through it.
class QuickSdkMgr : public Component, public ChannelSdkListener, public ISdk {
public:
    static constexpr int RetailId = 118;
    static inline double LoginCheckLimit = 8;  // seconds that a frame waits for the login check at most

    static QuickSdkMgr* Instance();  // made at the first call, then kept for the whole run

    void InitSDK() override;
    int GetRetailId() override { return RetailId; }
    void SetAuthUrl(const std::string& url) override { loginAuthUrl = url; }
    void SubmitGameData(const U8ExtraGameData& data) override;
    bool SDKExit() override;
    std::string GetRetailTypeStr() override { return {}; }
    void PayFixNum(int totalPrice, int getCount, const std::string& itemName, int productId) override;
    void Login() override;
    void LogOut() override;

    // Letters and digits stay, every other byte becomes "%" and two lower-case digits.
    static std::string ToUrlEncode(const std::string& text);

private:
    void onLoginSuccess(const ChannelUser& newUser) override;
    void onSwitchAccountSuccess(const ChannelUser& newUser) override;
    void onLoginFailed(const std::string& error) override;
    void onLogoutSuccess() override;
    void onPaySuccess(const std::string& orderID) override;
    void onPayFailed(const std::string& orderID) override;
    void onPayCancel(const std::string& orderID) override;
    void onExitSuccess() override;
    void OnDestroy() override;

    void LoginCheck();
    void StartPay(const U8PayParams& params);

    ChannelUser user;
    std::optional<ChannelUser> switchLoginInfo;  // the account that the next login takes
    std::string loginAuthUrl;
};
