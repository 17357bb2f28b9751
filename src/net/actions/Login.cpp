// Login, roles and the session: 100, 999 to 1006, 1100, 1107.
#include "net/ActionGeneralTranslate.h"
#include "net/DESAlgorithmNew.h"
#include "net/GameAction.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"

// A password never travels as it was typed.
static std::string Encoded(const std::string& password) {
    return DESAlgorithmNew::EncodePwd(password, Settings::Text("ClientPasswordKey"));
}

class Action100 : public GameAction {  // a list of items; nothing sends it
    void DecodePackage() override {
        List("Children_1", [&] {
            Int("itemId");
            Log::Line(Format("itemNum:{0}", Int("itemNum")));
        });
    }
};
static const Registered<Action100> action100(static_cast<ActionType>(100));

class Action999 : public GameAction {};  // the session lives on
static const Registered<Action999> action999(ActionType::HeartBeat);

class Action1000 : public GameAction {  // a passport for this device; nothing sends it
    void SendParameter() override { SendText("DeviceID"); }
    void DecodePackage() override {
        Text("PassportId");
        Text("Password");
    }
};
static const Registered<Action1000> action1000(ActionType::GetPassport);

// The answer of every kind of login.
class LoginAction : public GameAction {
    void DecodePackage() override { KeepRecord("loginRp", ActionGeneralTranslate::DecodeLoginResponse(*reader)); }
};

class Action1001 : public LoginAction {  // with an account of the game's own
    void SendParameter() override {
        SendInt("MobileType");
        SendText("Pid");
        NetWriter::writeString("Pwd", Encoded(param->Text("Pwd")));
        SendText("RetailID");
        NetWriter::writeInt32("GameType", 1);
        NetWriter::writeInt32("ServerID", 1);
        SendText("DeviceID");
        NetWriter::writeString("NickName", "n");
        NetWriter::writeString("HeadID", "1");
        const Device::Size screen = Device::ScreenSize();
        NetWriter::writeWord("ScreenX", screen.width);
        NetWriter::writeWord("ScreenY", screen.height);
    }
};
static const Registered<Action1001> action1001(ActionType::Login);

class Action1002 : public GameAction {  // the role to play
    void SendParameter() override { SendInt("roleId"); }
};
static const Registered<Action1002> action1002(ActionType::ChooseRole);

class Action1003 : public LoginAction {  // with a channel's token
    void SendParameter() override {
        SendText("retailToken");
        SendInt("retailType");
    }
};
static const Registered<Action1003> action1003(ActionType::TokenLogin);

class Action1005 : public LoginAction {
    void SendParameter() override { SendText("extention"); }
};
static const Registered<Action1005> action1005(ActionType::KuaifaLogin);

class Action1006 : public GameAction {  // a new account
    void SendParameter() override {
        SendText("account");
        NetWriter::writeString("password", Encoded(param->Text("password")));
        SendText("deviceid");
    }
    void DecodePackage() override { Int("ret"); }
};
static const Registered<Action1006> action1006(ActionType::RegisterPassport);

class Action1100 : public LoginAction {  // after a login at the channel
    void SendParameter() override { SendText("passportId"); }
};
static const Registered<Action1100> action1100(ActionType::GetBaseLoginInfo);

class Action1107 : public GameAction {  // a new role
    void SendParameter() override {
        SendText("nickName");
        SendInt("roleTypeId");
    }
    void DecodePackage() override {
        Int("vipLv");
        Int("payTotal");
        Int("createTime");
        Int("userRoleId");
    }
};
static const Registered<Action1107> action1107(ActionType::CreateRole);
