/*
 * Connects the game with the Quick channel SDK, starting logins, payments and the exit through
 * ChannelSdk and receiving the answers as its listener. A login passes through three stages: a
 * report stores the user in switchLoginInfo, OnFrame takes it if isLoginAwaited is set, and
 * LoginCheck has the game server verify it before SdkLoginSuccess_U8 is dispatched. Payments are
 * followed by order id: PayCheckMono runs the check, and paidOrders keeps a late failure report
 * from stopping it.
 */
#include "login/channel/QuickSdkMgr.h"

#include <rapidjson/document.h>

#include <cctype>

#include "app/EventManager.h"
#include "app/ui/TipPool.h"
#include "login/payment/ChargeMgr.h"
#include "login/payment/PayCheckMono.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/services/Http.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"

QuickSdkMgr* QuickSdkMgr::Instance() {
    static Ref<QuickSdkMgr> instance;
    if (!instance) {
        auto* manager = GameObject::CreateWith<QuickSdkMgr>("QuickSdk");
        // The SDK keeps this object as its listener, so it has to survive a change of scene.
        manager->gameObject->KeepAcrossScenes();
        Log::Line("设置监听");
        ChannelSdk::Current().SetListener(manager);
        instance = manager;
    }
    return instance.Get();
}

void QuickSdkMgr::OnDestroy() {
    // Otherwise the SDK would go on reporting to a destroyed object.
    ChannelSdk::Current().SetListener(nullptr);
}

void QuickSdkMgr::InitSDK() {
    ChannelSdk::Current().Init();
    Log::Line("Quick初始化成功");
    EventManager::QueueSimpleEvent(CustomEventType::SdkInitSuccess);
}

void QuickSdkMgr::Login() {
    // Set before the SDK is called, since onLoginSuccess drops a login that isn't awaited and the
    // answer may come within the call. After an account switch the user is already stored, so the
    // login screen is skipped and OnFrame continues with that user.
    isLoginAwaited = true;
    if (!switchLoginInfo) ChannelSdk::Current().Login();
}

void QuickSdkMgr::LogOut() {
    ChannelSdk::Current().Logout();
}

bool QuickSdkMgr::SDKExit() {
    const bool hasDialog = ChannelSdk::Current().HasExitDialog();
    Log::Line(std::string("Quick Exit") + (hasDialog ? "True" : "False"));
    if (hasDialog) ChannelSdk::Current().Exit();
    return hasDialog;
}

// Logs in after all reports of a frame, since some SDKs report the log-out of the previous account last, or a login
// several times. Later logins are ignored: they would end the session, or enter an account that the player has left.
void QuickSdkMgr::OnFrame() {
    // The order matters: the flag is cleared only once a user is stored. With the conditions
    // swapped, the first frame without a user would end the wait.
    if (!switchLoginInfo || !std::exchange(isLoginAwaited, false)) return;
    // Emptying the field makes the next Login open the SDK's login screen again instead of reusing
    // this user.
    user = *std::exchange(switchLoginInfo, std::nullopt);
    Log::Line("登陆成功:" + user.uid);
    LoginCheck();
}

void QuickSdkMgr::onLoginSuccess(const ChannelUser& newUser) {
    if (isLoginAwaited) switchLoginInfo = newUser;
}

void QuickSdkMgr::onSwitchAccountSuccess(const ChannelUser& newUser) {
    // Stored in either case: an awaited login continues with this user in OnFrame; otherwise the
    // event tells the game, and the user is kept for its next Login.
    switchLoginInfo = newUser;
    if (!isLoginAwaited) EventManager::QueueSimpleEvent(CustomEventType::SwichAccount);
}

// The login can still succeed, since the SDK's login screen may stay open.
void QuickSdkMgr::onLoginFailed(const std::string& error) {
    SimpleTip::ShowTip("登录失败：" + error);
}

void QuickSdkMgr::onLogoutSuccess() {
    if (isLoginAwaited) return;  // in the SDK's login screen, the player has left the account that it remembered
    // A stored user would let the next Login enter the account that was just left.
    switchLoginInfo.reset();
    EventManager::QueueSimpleEvent(CustomEventType::SdkLogOutSuccess);
}

void QuickSdkMgr::onPaySuccess(const std::string& cpOrderID) {
    Log::Line("SDK充值成功");
    // From now on, EndPayment ignores a failure or cancellation reported for this order.
    paidOrders.insert(cpOrderID);
    PayCheckMono::Instance()->StartPayCheck(cpOrderID);
    UserInfo::chargeMgr->OnReturnPay();
}

void QuickSdkMgr::onPayFailed(const std::string& cpOrderID) {
    EndPayment(cpOrderID, "充值失败");
}

void QuickSdkMgr::onPayCancel(const std::string& cpOrderID) {
    EndPayment(cpOrderID, "取消充值");
}

// Shared by failure and cancellation: tells the player the reason and stops the check that
// StartPay has started.
void QuickSdkMgr::EndPayment(const std::string& cpOrderID, const std::string& reason) {
    if (paidOrders.contains(cpOrderID)) return;  // the player has only closed the receipt
    SimpleTip::ShowTip(reason);
    PayCheckMono::Instance()->StopPayCheckCoroutine(cpOrderID);
}

void QuickSdkMgr::onExitSuccess() {
    // The game quits only here, after the SDK's report; SDKExit merely opens the dialog.
    ChannelSdk::Current().ExitGame();
}

// Encodes each byte except ASCII letters and digits: "a_b" becomes "a%5fb", and "中" becomes
// "%e4%b8%ad". An "@" inside a value becomes "%40", so it can't be confused with the separators in
// LoginCheck.
std::string QuickSdkMgr::ToUrlEncode(const std::string& text) {
    std::string encoded;
    for (const char character : text) {
        // std::isalnum is undefined for negative values, which a plain char can have for bytes
        // from 128 on.
        const auto byte = static_cast<unsigned char>(character);
        encoded += byte < 128 && std::isalnum(byte) ? std::string(1, character) : Format("%{0:x2}", int{byte});
    }
    return encoded;
}

// The login data from the channel (app store) isn't trusted: only the game server's answer completes the login.
void QuickSdkMgr::LoginCheck() {
    const std::string loginData =
        ToUrlEncode(user.uid) + "@" + ToUrlEncode(user.userName) + "@" + ToUrlEncode(user.token);
    // Blocks OnFrame, and with it the game, until the answer arrives or LoginCheckTimeout has
    // passed.
    const DataRequest reply = Http::GetBlocking(
        loginAuthUrl + "?login=" + std::to_string(RetailId) + "&extention=" + loginData, LoginCheckTimeout);
    rapidjson::Document document;
    // A failed request is parsed as empty text, which is a parse error, so it ends like a
    // malformed answer. The iterative parser keeps deeply nested JSON from exhausting the stack.
    document.Parse<rapidjson::kParseIterativeFlag>(reply.Failed() ? "" : reply.Text().c_str());
    // A missing key or a value of another type gives empty text, which the check of isSuc then
    // rejects.
    const auto readText = [&](const char* key) -> std::string {
        if (document.HasParseError() || !document.IsObject()) return {};
        const auto found = document.FindMember(key);
        return found != document.MemberEnd() && found->value.IsString() ? found->value.GetString() : "";
    };
    auto result = std::make_shared<U8LoginResult>();
    result->userID = readText("userID");
    result->token = readText("sessionId");
    result->PassportId = readText("passportId");
    // All three values are required, and the user id must also parse as an unsigned 64-bit number.
    result->isSuc = ParseUInt64(result->userID) && !result->token.empty() && !result->PassportId.empty();
    if (result->isSuc) {
        EventManager::DispatchSimpleEvent(CustomEventType::SdkLoginSuccess_U8, result);
    } else {
        // OnFrame has already cleared isLoginAwaited, so another attempt needs a new call of
        // Login.
        SimpleTip::ShowTip("登录失败");
    }
}

void QuickSdkMgr::SubmitGameData(const U8ExtraGameData& data) {
    ChannelRole role;
    role.gameRoleBalance = std::to_string(data.moneyNum);
    role.gameRoleID = data.roleID;
    role.gameRoleLevel = data.roleLevel;
    role.gameRoleName = data.roleName;
    // Gang, gender, profession and friends are reported as fixed values; the other fields come
    // from the game.
    role.partyName = "无帮会";
    role.serverID = std::to_string(data.serverID);
    role.serverName = data.serverName;
    role.vipLevel = std::to_string(UserInfo::chargeMgr->VipLv);
    role.roleCreateTime = std::to_string(data.roleCreateTimeStamp);
    role.gameRoleGender = "男";
    role.gameRolePower = std::to_string(UserInfo::lordInfo->curPower());
    role.partyId = "0";
    role.professionId = "1";
    role.profession = "无职业";
    role.partyRoleId = "1";
    role.partyRoleName = "无";
    role.friendlist = "无";
    // The data type selects the SDK call; an unknown type reports nothing.
    switch (data.dataType) {
        case U8ExtraGameData::TYPE_CREATE_ROLE: ChannelSdk::Current().CreateRole(role); break;
        case U8ExtraGameData::TYPE_ENTER_GAME: ChannelSdk::Current().EnterGame(role); break;
        case U8ExtraGameData::TYPE_LEVEL_UP: ChannelSdk::Current().UpdateRole(role); break;
        default: break;
    }
}

void QuickSdkMgr::PayFixNum(int totalPrice, int getCount, const std::string& itemName, int productId) {
    // The SDK needs an order id, so the order data are fetched first and StartPay continues with
    // them.
    UserInfo::chargeMgr->GetPayParam(totalPrice, getCount, itemName, productId,
                                     {this, [this](const U8PayParams& params) { StartPay(params); }});
}

void QuickSdkMgr::StartPay(const U8PayParams& params) {
    ChannelOrder order;
    order.goodsID = params.productId;
    order.goodsName = "钻石";
    order.amount = params.price;
    order.count = params.productNum;
    order.cpOrderID = params.orderID;
    order.extrasParams = "extparma";
    order.price = params.price;
    order.goodsDesc = "钻石";

    ChannelRole role;
    role.gameRoleBalance = std::to_string(params.coinNum);
    role.gameRoleID = params.roleId;
    role.gameRoleLevel = std::to_string(params.roleLevel);
    role.gameRoleName = params.roleName;
    // The order data contain no gang, so its name is read from the gang model; an empty one is
    // replaced by a fixed text.
    const std::string& gangName = UserInfo::gangManger->gangMemberListModel.gangName;
    role.partyName = gangName.empty() ? "无工会" : gangName;
    role.serverID = params.serverId;
    role.serverName = params.serverName;
    role.vipLevel = params.vip;
    role.roleCreateTime = std::to_string(UserInfo::CreateRoleTimeStamp);
    PayCheckMono::Instance()->StartPayCheck(params.orderID);  // first, since the SDK may answer at once
    ChannelSdk::Current().Pay(order, role);
}
