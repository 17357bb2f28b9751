#pragma once
#include <string>

// An account of the channel, which is the app store that the game was installed from.
struct ChannelUser {
    std::string uid;
    std::string userName;
    std::string token;
};

struct ChannelRole {
    std::string gameRoleBalance, gameRoleID, gameRoleLevel, gameRoleName, partyName, serverID, serverName, vipLevel;
    std::string roleCreateTime, gameRoleGender, gameRolePower, partyId, professionId, profession;
    std::string partyRoleId, partyRoleName, friendlist;
};

struct ChannelOrder {
    std::string goodsID, goodsName;
    int amount = 0;
    int count = 0;
    std::string cpOrderID, extrasParams;
    int price = 0;
    std::string goodsDesc, quantifier;
};

// Callbacks of the channel SDK, always on the main thread.
class ChannelSdkListener {
public:
    virtual ~ChannelSdkListener() = default;
    virtual void onInitSuccess() {}
    virtual void onInitFailed(const std::string& /*error*/) {}
    virtual void onLoginSuccess(const ChannelUser& /*user*/) {}
    virtual void onSwitchAccountSuccess(const ChannelUser& /*user*/) {}
    virtual void onLoginFailed(const std::string& /*error*/) {}
    virtual void onLogoutSuccess() {}
    virtual void onSucceed(const std::string& /*result*/) {}
    virtual void onFailed(const std::string& /*error*/) {}
    // These get the order's ChannelOrder::cpOrderID, not the channel's own id for it.
    virtual void onPaySuccess(const std::string& /*cpOrderID*/) {}
    virtual void onPayFailed(const std::string& /*cpOrderID*/) {}
    virtual void onPayCancel(const std::string& /*cpOrderID*/) {}
    virtual void onExitSuccess() {}
};

// Interface of the channel's SDK: login, payment, role reports, exit dialog.
class ChannelSdk {
public:
    // The active implementation: a stub, unless the build sets a real one.
    static ChannelSdk& Current();
    static void SetCurrent(ChannelSdk* sdk);  // null restores the stub

    virtual ~ChannelSdk() = default;
    virtual void SetListener(ChannelSdkListener* listener) = 0;  // null removes the listener
    virtual void Init() = 0;
    virtual void Login() = 0;
    virtual void Logout() = 0;
    virtual void Pay(const ChannelOrder& order, const ChannelRole& role) = 0;
    virtual void CreateRole(const ChannelRole& role) = 0;
    virtual void EnterGame(const ChannelRole& role) = 0;
    virtual void UpdateRole(const ChannelRole& role) = 0;
    virtual bool HasExitDialog() = 0;
    virtual void Exit() = 0;  // opens the app store's own exit dialog
    virtual void ExitGame() = 0;
};
