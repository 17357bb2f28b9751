/*
 * Implements the channel SDKs that can be selected instead of Quick. On Android, calls go by
 * method name through CallActivityMethod, which carries structured data as one flat JSON string
 * and returns answers as text. A payment takes two steps: PayFixNum lets ChargeMgr get the order
 * data, then its callback hands them to Pay.
 */
#include "login/channel/OtherSdks.h"

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "app/EventManager.h"
#include "login/payment/ChargeMgr.h"
#include "net/Net.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/services/Device.h"
#include "player/UserInfo.h"

namespace {

// Writes a flat JSON object of strings and integers.
class JsonObjectWriter {
public:
    JsonObjectWriter() { m_writer.StartObject(); }
    JsonObjectWriter& Add(const char* key, const std::string& text) {
        m_writer.Key(key);
        // The writer escapes quotes and backslashes, so a role name that contains them still gives
        // valid JSON.
        m_writer.String(text.c_str());
        return *this;
    }
    JsonObjectWriter& Add(const char* key, int number) {
        m_writer.Key(key);
        m_writer.Int(number);
        return *this;
    }
    // Closes the object that the constructor opened, so it must be called once, after the last
    // Add.
    std::string Text() {
        m_writer.EndObject();
        return m_buffer.GetString();
    }

private:
    // Declared before m_writer, which is initialized with a reference to it.
    rapidjson::StringBuffer m_buffer;
    rapidjson::Writer<rapidjson::StringBuffer> m_writer{m_buffer};
};

}  // namespace

void SdkLoginInfo::Login(Handler<ActionResult*> onLogin) const {
    Net::Send(ActionType::TokenLogin, std::move(onLogin),
              ActionParam().Text("retailToken", Token).Int("retailType", RetailType));
}

// Only Uid, Token and the device identifier vary. The inherited Login doesn't send these
// parameters; the caller has to do it.
ActionParam XyLoginInfo::MakeLoginParam() const {
    return ActionParam()
        .Text("uidXy", Uid)
        .Text("token", Token)
        .Text("RetailID", "0001")
        .Int("MobileType", 1)
        .Text("Pid", "")
        .Text("Pwd", "")
        .Text("DeviceID", Device::Identifier());
}

LocalSdk* LocalSdk::Instance() {
    static LocalSdk instance;
    return &instance;
}

void LocalSdk::InitSDK() {
    EventManager::QueueSimpleEvent(CustomEventType::SdkInitSuccess);
}

bool LocalSdk::SDKExit() {
    // True tells the caller that the SDK handles the exit; here the log-out event takes the place
    // of a dialog.
    EventManager::QueueSimpleEvent(CustomEventType::SdkLogOutSuccess);
    return true;
}

U8SDKInterface* U8SDKInterface::Instance() {
    // This is the Android variant in every case; SDKInterfaceDefault can't be reached through this
    // method.
    static SDKInterfaceAndroid instance;
    return &instance;
}

void U8SDKInterface::PayFixNum(int totalPrice, int getCount, const std::string& itemName, int productId) {
    // The handler is tied to the login session, but the lambda also needs this object to outlive
    // the request, as the static one from Instance() does.
    UserInfo::chargeMgr->GetPayParam(totalPrice, getCount, itemName, productId,
                                     {UserInfo::Session(), [this](const U8PayParams& params) { Pay(params); }});
}

std::string SDKInterfaceAndroid::CallActivityMethod(const std::string& method, const std::string& argument) {
    // An unset callActivity throws std::bad_function_call, which is caught here too. A failed call
    // therefore yields empty text, which the IsSupport methods read as false.
    try {
        return callActivity(method, argument);
    } catch (const std::exception& error) {
        Log::Error("errorMethodName:" + method + ",errorMsg:" + error.what());
        return {};
    }
}

int SDKInterfaceAndroid::GetRetailId() {
    // Reads the text of GetRetailTypeStr as a number. If it isn't one, the id is 0, the same as
    // Local_Test.
    return ParseInt(CallActivityMethod("getRetailType")).value_or(0);
}

bool SDKInterfaceAndroid::SDKExit() {
    const bool hasDialog = IsSupportExit();
    if (hasDialog) CallActivityMethod("exit");
    return hasDialog;
}

void SDKInterfaceAndroid::SubmitGameData(const U8ExtraGameData& data) {
    CallActivityMethod("submitExtraData", JsonObjectWriter()
                                              .Add("dataType", data.dataType)
                                              .Add("roleID", data.roleID)
                                              .Add("roleName", data.roleName)
                                              .Add("roleLevel", data.roleLevel)
                                              .Add("serverID", data.serverID)
                                              .Add("serverName", data.serverName)
                                              .Add("moneyNum", data.moneyNum)
                                              .Add("roleCreateTimeStamp", data.roleCreateTimeStamp)
                                              .Text());
}

void SDKInterfaceAndroid::Pay(const U8PayParams& params) {
    // The keys are what the Android part reads, so they must not follow a renamed field:
    // payNotifyUrl is sent as payUrl.
    CallActivityMethod("pay", JsonObjectWriter()
                                  .Add("productId", params.productId)
                                  .Add("productName", params.productName)
                                  .Add("productDesc", params.productDesc)
                                  .Add("productNum", params.productNum)
                                  .Add("price", params.price)
                                  .Add("buyNum", params.buyNum)
                                  .Add("coinNum", params.coinNum)
                                  .Add("serverId", params.serverId)
                                  .Add("serverName", params.serverName)
                                  .Add("roleId", params.roleId)
                                  .Add("roleName", params.roleName)
                                  .Add("roleLevel", params.roleLevel)
                                  .Add("vip", params.vip)
                                  .Add("orderID", params.orderID)
                                  .Add("extension", params.extension)
                                  .Add("payUrl", params.payNotifyUrl)
                                  .Text());
}

void SDKInterfaceDefault::InitSDK() {
    // No SDK will report the end of the initialization in these builds, so the event has to be
    // raised here.
    EventManager::QueueSimpleEvent(CustomEventType::SdkInitSuccess);
}
