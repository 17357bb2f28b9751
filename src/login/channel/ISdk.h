#pragma once

#include <string>

// A channel login that the game server has confirmed.
struct U8LoginResult {
    bool isSuc = false;
    bool isSwitchAccount = false;
    std::string userID, sdkUserID;
    std::string username, sdkUsername;
    std::string token;
    int roleCreateTimeStamp = 0;
    std::string PassportId;
};

// What the channel is told of the role.
struct U8ExtraGameData {
    enum Type { TYPE_CREATE_ROLE = 2, TYPE_ENTER_GAME = 3, TYPE_LEVEL_UP = 4 };
    int dataType = 0;
    std::string roleID, roleName, roleLevel;
    int serverID = 0;
    std::string serverName;
    int moneyNum = 0;
    int roleCreateTimeStamp = 0;
};

// One payment.
struct U8PayParams {
    std::string productId, productName, productDesc;
    int productNum = 0;
    int price = 0;
    int buyNum = 0;
    int coinNum = 0;
    std::string serverId, serverName;
    std::string roleId, roleName;
    int roleLevel = 0;
    std::string vip;
    std::string orderID;
    std::string extension;
    std::string payNotifyUrl;
};

// The channel as the game sees it: login, payment, role reports, exit dialog.
class ISdk {
public:
    virtual ~ISdk() = default;
    virtual void InitSDK() = 0;                           // SdkInitSuccess follows when the game may go on
    virtual int GetRetailId() = 0;                        // sent with new orders
    virtual void SetAuthUrl(const std::string& url) = 0;  // of the login check
    virtual void SubmitGameData(const U8ExtraGameData& data) = 0;
    virtual bool SDKExit() = 0;  // whether the channel shows an exit dialog of its own
    virtual std::string GetRetailTypeStr() = 0;
    virtual void PayFixNum(int totalPrice, int getCount, const std::string& itemName, int productId) = 0;
    virtual void Login() = 0;   // ends in SdkLoginSuccess_U8
    virtual void LogOut() = 0;  // ends in SdkLogOutSuccess
};
