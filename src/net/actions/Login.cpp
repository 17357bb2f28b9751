// Messages 999 to 1001, 1003, 1005, 1006 and 1100: login and session.
#include "login/accounts/LoginResponse.h"
#include "net/ActionGeneralTranslate.h"
#include "net/DESAlgorithmNew.h"
#include "net/GameAction.h"
#include "net/PlayerTexts.h"
#include "platform/base/Numbers.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"

using namespace ActionGeneralTranslate;

static LoginResponse DecodeLoginResponse(NetReader& reader) {
    LoginResponse response;
    response.SessionID = reader.readString();
    response.UserID = reader.readString();
    if (!ParseUInt64(response.UserID)) throw std::runtime_error("the user id is no number");
    response.anyRole = reader.getByte() != 0;
    if (!response.anyRole) return response;
    reader.Records([&] {
        LoginRoleInfo& role = response.RoleList.emplace_back();
        role.UserRoleId = reader.getInt();
        role.nickName = PlayerTexts::ReadName(reader);
        role.roleTypeId = reader.getInt();
        role.vipLv = reader.getInt();
        role.payTotal = reader.getInt();
        role.RoleCreateTime = reader.getInt();
        role.roleLv = reader.getInt();
    });
    return response;
}

// Returns the password as requests contain it: encrypted with a key that the server knows, too.
static std::string EncodePassword(const std::string& password) {
    return DESAlgorithmNew::EncodePwd(password, Settings::Text("ClientPasswordKey"));
}

class Action999 : public GameAction {};  // the heartbeat, a message without fields
static const Registered<Action999> heartBeat(ActionType::HeartBeat);

class Action1000 : public GameAction {  // unused message that creates an account for the device
    void SendParameter() override { SendText("DeviceID"); }
    void DecodePackage() override {
        ReadText("PassportId");
        ReadText("Password");
    }
};
static const Registered<Action1000> getPassport(ActionType::GetPassport);

// Base for all kinds of login, whose replies have the same fields. Later requests use the session from this reply.
class LoginAction : public GameAction {
    void DecodePackage() override { StoreRecord("loginRp", DecodeLoginResponse(*reader)); }
    void Apply() override {
        const auto login = actionResult->Record<LoginResponse>("loginRp");
        NetWriter::setUserID(*ParseUInt64(login->UserID));
        NetWriter::setSessionID(login->SessionID);
    }
};

class Action1001 : public LoginAction {  // login with the game's own account
    void SendParameter() override {
        SendInt("MobileType");
        SendText("Pid");
        NetWriter::writeString("Pwd", EncodePassword(param.Text("Pwd")));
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
static const Registered<Action1001> loginAction(ActionType::Login, LoginQuery);

class Action1003 : public LoginAction {  // login with a token from an app store's SDK
    void SendParameter() override {
        SendText("retailToken");
        SendInt("retailType");
    }
};
static const Registered<Action1003> tokenLogin(ActionType::TokenLogin, LoginQuery);

class Action1005 : public LoginAction {
    void SendParameter() override { SendText("extention"); }
};
static const Registered<Action1005> kuaifaLogin(ActionType::KuaifaLogin, LoginQuery);

class Action1006 : public GameAction {  // registers an account
    void SendParameter() override {
        SendText("account");
        NetWriter::writeString("password", EncodePassword(param.Text("password")));
        SendText("deviceid");
    }
    void DecodePackage() override { ReadInt("ret"); }
};
static const Registered<Action1006> registerPassport(ActionType::RegisterPassport);

class Action1100 : public LoginAction {  // login after the app store's SDK has confirmed the player
    void SendParameter() override { SendText("passportId"); }
};
static const Registered<Action1100> getBaseLoginInfo(ActionType::GetBaseLoginInfo, LoginQuery);
