#pragma once

#include <functional>

#include "login/channel/ISdk.h"
#include "net/ActionParam.h"
#include "platform/base/Tracked.h"

class ActionResult;

// SDKs of further channels (app stores), for builds that need them: select one with UserInfo::SetSdkMgr.

// Ids of the channels (app stores), as sent with orders.
enum class RetailTypes {
    Local_Test = 0,
    Ios_Xy = 1,
    Ios_KuaiYong = 2,
    Ios_Itool = 4,
    Ios_I4 = 5,
    Andriod_Uc = 100,
    Andriod_Oppo = 101,
    Andriod_Vivo = 102,
    Andriod_Huawei = 103,
    Andriod_Xiaomi = 104,
    Andriod_4399 = 105,
    Andriod_Meizu = 106,
    Android_Kuaifa = 107,
    Android_Jinli = 108,
    Android_Kupai = 109,
    Android_360 = 110,
    Android_ZhuoWang = 111,
    Android_GuoPan = 112,
    Android_ZhangYou = 113,
    Android_MoLi = 114,
    Android_YiJie = 115,
    Android_Baidu = 116,
    Android_LianXiang = 117,
    Android_Quick = 118,
};

// Login data from a channel (app store) that only provides a token.
struct SdkLoginInfo {
    std::string Token;
    int RetailType = 0;

    void Login(Handler<ActionResult*> onLogin) const;
};

struct XyLoginInfo : SdkLoginInfo {
    std::string Uid;

    ActionParam MakeLoginParam() const;
};

// For builds without a channel (app store).
class LocalSdk : public ISdk {
public:
    static LocalSdk* Instance();

    void InitSDK() override;
    int GetRetailId() override { return 0; }
    void SetAuthUrl(const std::string&) override {}
    void SubmitGameData(const U8ExtraGameData&) override {}
    bool SDKExit() override;
    std::string GetRetailTypeStr() override { return "Local_Test"; }
    void PayFixNum(int, int, const std::string&, int) override {}
    void Login() override {}
    void LogOut() override {}
};

// A channel (app store) whose SDK is called through the Android part of the app.
class U8SDKInterface : public ISdk {
public:
    static U8SDKInterface* Instance();

    virtual void LoginCustom(const std::string& customData) = 0;
    virtual void SwitchLogin() = 0;
    virtual void ShowAccountCenter() = 0;
    virtual void Pay(const U8PayParams& params) = 0;
    virtual bool IsSupportExit() = 0;
    virtual bool IsSupportAccountCenter() = 0;
    virtual bool IsSupportLogout() = 0;

    void PayFixNum(int totalPrice, int getCount, const std::string& itemName, int productId) override;
};

class SDKInterfaceAndroid : public U8SDKInterface {
public:
    // Calls a method of the Android activity by name. Set by the Android build; throws if the call fails.
    static inline std::function<std::string(const std::string& method, const std::string& argument)> callActivity;

    void InitSDK() override { CallActivityMethod("initSDK"); }
    int GetRetailId() override;
    void SetAuthUrl(const std::string& url) override { CallActivityMethod("setAuthURL", url); }
    void SubmitGameData(const U8ExtraGameData& data) override;
    bool SDKExit() override;
    std::string GetRetailTypeStr() override { return CallActivityMethod("getRetailType"); }
    void Login() override { CallActivityMethod("login"); }
    void LogOut() override { CallActivityMethod("logout"); }
    void LoginCustom(const std::string& customData) override { CallActivityMethod("loginCustom", customData); }
    void SwitchLogin() override { CallActivityMethod("switchLogin"); }
    void ShowAccountCenter() override { CallActivityMethod("showAccountCenter"); }
    void Pay(const U8PayParams& params) override;
    bool IsSupportExit() override { return CallActivityMethod("isSupportExit") == "true"; }
    bool IsSupportAccountCenter() override { return CallActivityMethod("isSupportAccountCenter") == "true"; }
    bool IsSupportLogout() override { return CallActivityMethod("isSupportLogout") == "true"; }

private:
    static std::string CallActivityMethod(const std::string& method, const std::string& argument = {});
};

// For builds without an Android part.
class SDKInterfaceDefault : public U8SDKInterface {
public:
    void InitSDK() override;
    int GetRetailId() override { return 0; }
    void SetAuthUrl(const std::string&) override {}
    void SubmitGameData(const U8ExtraGameData&) override {}
    bool SDKExit() override { return false; }
    std::string GetRetailTypeStr() override { return {}; }
    void Login() override {}
    void LogOut() override {}
    void LoginCustom(const std::string&) override {}
    void SwitchLogin() override {}
    void ShowAccountCenter() override {}
    void Pay(const U8PayParams&) override {}
    bool IsSupportExit() override { return false; }
    bool IsSupportAccountCenter() override { return false; }
    bool IsSupportLogout() override { return false; }
};
