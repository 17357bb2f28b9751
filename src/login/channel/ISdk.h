#pragma once

#include <string>

// The result of a login through the channel (app store), after the game server has checked it.
struct U8LoginResult {
    bool isSuc = false;
    bool isSwitchAccount = false;
    std::string userID, sdkUserID;
    std::string username, sdkUsername;
    std::string token;
    int roleCreateTimeStamp = 0;
    std::string PassportId;
};

// Role data that is reported to the channel (app store).
struct U8ExtraGameData {
    enum Type { TYPE_CREATE_ROLE = 2, TYPE_ENTER_GAME = 3, TYPE_LEVEL_UP = 4 };
    int dataType = 0;
    std::string roleID, roleName, roleLevel;
    int serverID = 0;
    std::string serverName;
    int moneyNum = 0;
    int roleCreateTimeStamp = 0;
};

// Data about an order, with which the channel (app store) charges the player.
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

// Interface to the SDK of a channel (app store): login, payment, role reports, exit dialog.
class ISdk {
public:
    virtual ~ISdk() = default;
    virtual void InitSDK() = 0;     // raises SdkInitSuccess when done
    virtual int GetRetailId() = 0;  // id of the channel (app store), sent with each order
    virtual void SetAuthUrl(const std::string& url) = 0;
    virtual void SubmitGameData(const U8ExtraGameData& data) = 0;
    virtual bool SDKExit() = 0;  // false if the app store's SDK has no exit dialog
    virtual std::string GetRetailTypeStr() = 0;
    virtual void PayFixNum(int totalPrice, int getCount, const std::string& itemName, int productId) = 0;
    virtual void Login() = 0;   // raises SdkLoginSuccess_U8 on success
    virtual void LogOut() = 0;  // raises SdkLogOutSuccess when done
};
