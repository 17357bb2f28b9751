// Messages 1004, 1007 and 1250 to 1254: payment and VIP.
#include "net/actions/SharedReplies.h"

// Creates payment orders, asks whether they are paid and loads the player's VIP data. The order ID
// that 1253 returns has the same key, "selfOrderId", under which 1251 and the other payment
// messages send it, so a new order comes before the question about its payment. VIP data and the
// address of the pay centre are copied to UserInfo, while several other replies are only decoded
// and left in the result for the caller.
class Action1004 : public GameAction {  // makes a payment without a store, for tests
    void SendParameter() override {
        SendText("payAmountStr");
        SendText("selfOrderId");
    }
    void DecodePackage() override { ReadInt("status"); }
};
static const Registered<Action1004> payTest(ActionType::PayTest, Command);

class Action1007 : public GameAction {  // unused message that validates a store receipt
    void SendParameter() override {
        SendText("receipt");
        SendText("selfOrderId");
    }
    void DecodePackage() override { ReadInt("result"); }
};
static const Registered<Action1007> validateIAP(ActionType::ValidateIAP);

class Action1250 : public GameAction {
    void DecodePackage() override {
        ReadInt("curVipLv");
        ReadInt("curVipExp");
        ReadInt("payTotal");
        ReadInt("curDiamond");
        ReadShortFlag("haveCharge");
        ReadIntMap("douleRewardMap");
    }
    // The whole result is passed on, so ApplyVipInfo depends on the keys used in DecodePackage
    // above.
    void Apply() override { UserInfo::chargeMgr->ApplyVipInfo(*actionResult); }
};
static const Registered<Action1250> vipInfo(ActionType::VipInfo);

class Action1251 : public CurrencyAction {  // asks whether an order is paid
    void SendParameter() override { SendText("selfOrderId"); }
    void DecodePackage() override {
        // The currencies follow only when the order is paid. For an unpaid one the reply ends with
        // the flag, and reading on would run past its fields.
        if (!ReadShortFlag("result")) return;
        ReadCurrencies();
    }
    // The same order may have to be asked about several times until its payment has arrived.
    bool IsRepeatable() const override { return true; }
};
static const Registered<Action1251> orderSuccess(ActionType::OrderSuccess);

class Action1252 : public GameAction {
    void DecodePackage() override { ReadText("payCenterUrl"); }
    void Apply() override { UserInfo::PayCenterUrl = actionResult->Text("payCenterUrl"); }
};
static const Registered<Action1252> getPayCenterUrl(ActionType::GetPayCenterUrl);

class Action1253 : public GameAction {  // creates an order at the pay centre
    void SendParameter() override {
        SendText("payAmountStr");
        SendInt("serverId");
        SendInt("retailId");
        // The user ID comes from NetWriter instead of the caller's parameters, and is narrowed to
        // an int because the field has 32 bits.
        NetWriter::writeInt32("customUserId", static_cast<int>(NetWriter::UserID()));
    }
    void DecodePackage() override { ReadText("selfOrderId"); }
};
static const Registered<Action1253> getNewOrder(ActionType::GetNewOrder, Command);

class Action1254 : public GameAction {  // asks whether the bundle of all heroes is available today
    void DecodePackage() override {
        ReadInt("todayBuyTotalFighterCnt");
        ReadShortFlag("canBuyTotalFighter");
    }
};
static const Registered<Action1254> getLimitBagInfo(ActionType::GetLimitBagInfo);
