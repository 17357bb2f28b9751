// Messages 1620 to 1622: beasts.
#include "app/EventManager.h"
#include "net/GameAction.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

// Feeds beasts, raises their level and buys their items, then brings the player's data in line
// with the replies. The replies don't name the beast that was fed or levelled, so Apply takes its
// type from the request's own parameters and looks it up here. Bag, gold and diamond numbers are
// updated whether or not a beast is found; the changes to the beast itself are skipped when the
// lord doesn't have it.
static std::shared_ptr<BeastInfo> BeastOfLord(int typeId) {
    // Find gives a pointer to the map's entry, or null when there is none. Returning a copy of the
    // shared pointer keeps the beast alive even if the map changes afterwards.
    const auto* beast = UserInfo::lordInfo->beastMap.Find(typeId);
    return beast ? *beast : nullptr;
}

class Action1620 : public GameAction {  // feeds a beast, which may reach its next stage
    void SendParameter() override { SendShort("typeId"); }
    void DecodePackage() override {
        ReadShort("result");
        ReadShort("newluckyValue");
        ReadList("Children_1", [&] {
            ReadShort("typeID");
            ReadInt("num");
        });
        ReadShort("upStageBeastId");
    }
    void Apply() override {
        // The items come first, so the bag is right even when the beast is unknown and the method
        // returns early.
        for (const ActionResult& item : actionResult->List("Children_1")) {
            UserInfo::UpdateBagInfo(item.Short("typeID"), item.Int("num"));
        }
        const int typeId = param.Short("typeId");
        // The lookup has to use the old type and happen before BeastUpStage, which is given both
        // the old and the new type.
        const auto beast = BeastOfLord(typeId);
        if (!beast) return;
        beast->UpdateLuckyRate(actionResult->Short("newluckyValue"));
        // With a result of 0 or less the feeding changed only the lucky value, and
        // "upStageBeastId" is ignored.
        if (actionResult->Short("result") <= 0) return;
        const int newTypeId = actionResult->Short("upStageBeastId");
        UserInfo::lordInfo->BeastUpStage(typeId, newTypeId);
        beast->UpdateStage(newTypeId);
    }
};
static const Registered<Action1620> beastUpStage(ActionType::BeastUpStage, Command);

class Action1621 : public GameAction {
    void SendParameter() override {
        SendShort("beastTypeId");
        SendShort("upToMaxLv");
    }
    void DecodePackage() override {
        ReadShort("newLv");
        ReadInt("curGold");
    }
    void Apply() override {
        UserInfo::SetGoldNum(actionResult->Int("curGold"));
        const auto beast = BeastOfLord(param.Short("beastTypeId"));
        if (!beast) return;
        beast->UpdateLv(actionResult->Short("newLv"));
        // Sent after UpdateLv, so listeners that look at the beast find its new level.
        EventManager::DispatchSimpleEvent(CustomEventType::BeastLvUp, beast);
    }
};
static const Registered<Action1621> beastUpLv(ActionType::BeastUpLv, Command);

class Action1622 : public GameAction {
    void SendParameter() override {
        SendShort("typeId");
        SendShort("buyCnt");
    }
    void DecodePackage() override {
        ReadInt("curDiamond");
        ReadInt("typeID");
        ReadInt("num");
    }
    void Apply() override {
        UserInfo::UpdateBagInfo(actionResult->Int("typeID"), actionResult->Int("num"));
        UserInfo::SetDiamondNum(actionResult->Int("curDiamond"));
    }
};
static const Registered<Action1622> buyBeastItem(ActionType::BuyBeastItem, Command);
