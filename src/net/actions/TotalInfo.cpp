// The player's state after login, gold, beasts, the monthly sign-in: 1601 to 1640.
#include "city/guide/GuideManager.h"
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"

using namespace ActionGeneralTranslate;

// Most of what the player has. Mine cities and guides go straight to their owners.
class Action1601 : public LotteryInfoAction {
    // The calls are the format of the reply: each one takes the next bytes, so a field that is
    // added, dropped or moved shifts all those behind it.
    void DecodePackage() override {
        Short("lordTypeId");
        Short("lordLv");
        Int("lordExp");
        List("Children_1", [&] {
            Short("beastTypeId");
            Short("beastLv");
            Short("beastLucky");
        });
        // Read with Byte here but with ByteFlag under the same name in Action1630, so don't assume
        // that both results can be looked up the same way.
        Byte("isTodaySighed");
        Int("monthSighTotal");
        Int("nextGiftBagIndex");
        // The same decoder runs twice; only the order in the reply tells the normal chapters from
        // the elite ones.
        Keep("commonBattleProgress", DecodeBattleProgress(*reader));
        Keep("eliteBattleProgress", DecodeBattleProgress(*reader));
        LotteryInfo();
        Keep("mailList", DecodeNormalMailList(*reader));
        DecodeMineCityList(*reader);
        Keep("mainTask", reader->RecordList(&NetReader::getInt));
        // Takes effect during decoding and leaves nothing in the result, unlike the main tasks one
        // line above.
        GuideManager::instance().Init(reader->RecordList(&NetReader::getInt));
    }
};
static const Registered<Action1601> action1601(ActionType::UserTotalInfo);

class Action1611 : public GameAction {  // gold for diamonds
    void DecodePackage() override {
        Int("todayLeftCnt");
        Int("todayMaxCnt");
        Int("needDiamond");
        Int("getGold");
    }
};
static const Registered<Action1611> action1611(ActionType::GoldExchangeInfo);

// Carries out the exchange that Action1611 describes. The reply begins with the same four fields
// and adds the new balances, which are only decoded here, as this class has no Apply of its own.
class Action1612 : public GameAction {
    void DecodePackage() override {
        Int("todayLeftCnt");
        Int("todayMaxCnt");
        Int("needDiamond");
        Int("getGold");
        Int("curDiamond");
        Int("curGold");
        // critCnt is in the reply only after a critical exchange, so check isCrit before looking
        // it up.
        if (ByteFlag("isCrit")) Int("critCnt");
    }
};
static const Registered<Action1612> action1612(ActionType::GoldExchangeStart);

class Action1620 : public GameAction {  // a beast tries for its next stage
    void SendParameter() override { SendShort("typeId"); }
    void DecodePackage() override {
        Short("result");
        Short("newluckyValue");
        List("Children_1", [&] {
            Short("typeID");
            Int("num");
        });
        Short("upStageBeastId");
    }
};
static const Registered<Action1620> action1620(ActionType::BeastUpStage);

// Raises the level of a beast. The reply has the resulting level and the gold left, not the
// differences.
class Action1621 : public GameAction {
    void SendParameter() override {
        SendShort("beastTypeId");
        SendShort("upToMaxLv");
    }
    void DecodePackage() override {
        Short("newLv");
        Int("curGold");
    }
};
static const Registered<Action1621> action1621(ActionType::BeastUpLv);

// Buys items for beasts with diamonds. The request spells the item's name typeId while the reply
// stores it as typeID.
class Action1622 : public GameAction {
    void SendParameter() override {
        SendShort("typeId");
        SendShort("buyCnt");
    }
    void DecodePackage() override {
        Int("curDiamond");
        Int("typeID");
        Int("num");
    }
};
static const Registered<Action1622> action1622(ActionType::BuyBeastItem);

class SighInAction : public GameAction {
protected:
    // Reads the awards, which both sign-in replies have at their end, so it has to be called after
    // their own fields. Each entry has the difference and the new count.
    void Awards() {
        Int("awardNum");
        List("awardList", [&] {
            Int("typeId");
            Int("changeNum");
            Int("curNum");
        });
    }
};

// Gets the state of the monthly sign-in.
class Action1630 : public GameAction {
    void DecodePackage() override {
        // Any status other than 0 ends the reply. The names below are then missing from the
        // result, so its user has to check status first.
        if (Int("status") != 0) return;
        ByteFlag("isTodaySighed");
        Int("monthSighTotal");
        Int("nextGiftBagIndex");
    }
};
static const Registered<Action1630> action1630(ActionType::SignInInfo);

class Action1631 : public SighInAction {  // signs in for today
    void DecodePackage() override {
        // A refused sign-in has neither a new total nor awards.
        if (Int("status") != 0) return;
        Int("monthSighTotal");
        Awards();
    }
};
static const Registered<Action1631> action1631(ActionType::SighInToday);

class Action1632 : public SighInAction {  // the gift for so many days
    void DecodePackage() override {
        // As with the daily sign-in, only status 0 is followed by more data.
        if (Int("status") != 0) return;
        Int("nextGiftBagIndex");
        Awards();
    }
};
static const Registered<Action1632> action1632(ActionType::SighInGiftBag);

class Action1640 : public GameAction {  // more attempts at a battle
    void SendParameter() override { SendShort("battleConfigId"); }
    void DecodePackage() override {
        Int("curDiamond");
        // The complete record replaces the need to count up the attempts here.
        Keep("battleRecord", DecodeBattleRecord(*reader));
    }
};
static const Registered<Action1640> action1640(ActionType::PveBattleBuyCnt);
