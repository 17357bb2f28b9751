// Exchange codes, chests, rank lists, advertisements: 1901 to 2205.
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "net/ActionGeneralTranslate.h"
#include "net/GameAction.h"

using namespace ActionGeneralTranslate;

// Decodes replies about exchange codes, chests, rank lists and advertisements into keyed values.
// No action here overrides Apply, so the decoded values are left for whoever asked for them. Many
// replies start with a result or contain a flag that tells whether more fields follow, and a
// reader of the values has to check it before using the others.
class Action1901 : public GameAction {  // nothing sends it
    void DecodePackage() override { Int("result"); }
};
static const Registered<Action1901> action1901(ActionType::SynchExchangeCode);

class Action1902 : public GameAction {  // nothing sends it
    void DecodePackage() override { Int("count"); }
};
static const Registered<Action1902> action1902(ActionType::CheckExchangeCode);

class Action1903 : public GameAction {  // what a code is good for, as a key of the table
    void SendParameter() override { SendText("code"); }
    void DecodePackage() override {
        // The key follows just for result 0; for any other result there is no typeId to look up.
        if (Int("result") == 0) Text("typeId");
    }
};
static const Registered<Action1903> action1903(ActionType::Exchange);

class Action2001 : public GameAction {  // chests and their keys; only of keys it is said how many were bought today
    void DecodePackage() override {
        List("items", [&] {
            // The item's id is read and looked up at once, because its type decides how long this
            // record is. The client's item table must therefore class the same items as keys as
            // the server does, or the records after it would be read from the wrong place.
            const ItemConfig* item = ConfigManager::itemData.GetConfigByID(Int("itemId"));
            Int("count");
            // An id missing from the table gives null and is read as a record of two fields, like
            // a chest.
            if (item && item->type == ItemType::ChestKey) Int("buyKeyTimesToday");
        });
    }
};
static const Registered<Action2001> action2001(ActionType::ChestInfo);

class Action2002 : public GameAction {
    void SendParameter() override { SendInt("chestId"); }
    void DecodePackage() override {
        // A result other than 0 ends the reply, so none of the fields below exist then.
        if (Int("result") != 0) return;
        // The rest is three groups of id, changed amount and new total: for the chest, for its key
        // and for the award. Opening one of five chests would give a usedChestCount of 1 and a
        // curChestCount of 4.
        Int("usedChestId");
        Int("usedChestCount");
        Int("curChestCount");
        Int("usedChestKeyId");
        Int("usedChestKeyCount");
        Int("curChestKeyCount");
        Int("awardItemId");
        Int("awardItemCount");
        Int("curAwardItemCount");
    }
};
static const Registered<Action2002> action2002(ActionType::OpenChest);

class Action2003 : public GameAction {
    void SendParameter() override { SendInt("chestKeyId"); }
    void DecodePackage() override {
        // As with opening a chest, a refusal consists of the result alone.
        if (Int("result") != 0) return;
        // First what was paid and the diamonds that remain, then the keys received and their new
        // total.
        Int("diamondCost");
        Int("curDiamondCount");
        Int("awardChestKeyId");
        Int("awardChestKeyCount");
        Int("curChestKeyCount");
    }
};
static const Registered<Action2003> action2003(ActionType::BuyChestKey);

class Action2101 : public GameAction {
    void SendParameter() override { SendInt("rankType"); }
    void DecodePackage() override {
        // The server's time comes before the list, so it's there even if the list is empty.
        Date("timeNow");
        List("rankList", [&] {
            Int("userId");
            Int("ranking");
            Text("headIcon");
            Text("nickName");
            Int("score");
            Int("vipLv");
        });
        // A player without a rank gets no further fields. A missing myRanking therefore means
        // unranked and must not be shown as rank 0.
        if (!ByteFlag("isMyRankingExist")) return;
        Int("myRanking");
        Int("myScore");
    }
};
static const Registered<Action2101> action2101(ActionType::RankInfo);

class Action2201 : public GameAction {  // what the player has watched
    void DecodePackage() override {
        Date("LastResetTime");
        Date("FreeAdTimeLimit");
        // One record for each advertisement, with its own count for today and the time it was last
        // watched. The two dates above apply to all of them.
        List("AdDataList", [&] {
            Text("AdId");
            Int("TodayWatchCnt");
            Date("LastWatchTime");
        });
    }
};
static const Registered<Action2201> action2201(ActionType::GetAdDataInfo);

class Action2202 : public GameAction {
    void SendParameter() override { SendText("adId"); }
    void DecodePackage() override { ByteFlag("isFree"); }
};
static const Registered<Action2202> action2202(ActionType::StartWatchAd);

class Action2203 : public GameAction {
    void DecodePackage() override {
        // The rewards have no fixed length, so the date can be found just by decoding them first.
        Keep("rewardList", DecodeNetChangeItemInfos(*reader));
        Date("lastWatchTime");
    }
};
static const Registered<Action2203> action2203(ActionType::GetAdTaskAdReward);

class Action2205 : public GameAction {
    void DecodePackage() override {
        KeepRecord("newstrength", DecodeNetStrengInfo(*reader));
        Date("lastWatchTime");
    }
};
static const Registered<Action2205> action2205(ActionType::GetStrengthAdReward);
