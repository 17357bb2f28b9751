// Messages 100, 1112, 1114, 1115, 1163, 1164 and 1166 to 1169: items.
#include <set>

#include "net/actions/SharedReplies.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "player/FighterInfo.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "social/mail/MailManager.h"

// Loads the bag and handles selling, crafting and using items. Replies give the count that is left
// of an item, so handlers pass that count to UserInfo::UpdateBagInfo instead of subtracting what
// was used. Some replies leave out the item's id, and the handler then takes it from the request.
// Items with a further effect go on to update stamina, a hero, the lord, VIP data or currencies.
// This first class treats its reply as the complete bag, so an item that isn't listed is set to 0.
class Action1112 : public StrengthAction {  // gets all of the player's items and his stamina
    void DecodePackage() override {
        ReadList("Children_1", [&] {
            ReadShort("typeId");
            ReadInt("curNum");
        });
        ReadStrength();
        ReadStrengthPrice();
    }
    void Apply() override {
        std::set<int> missingItemIds;  // ids of the player's items that are missing in the reply: he has none left
        // The ids are collected first, so that UpdateBagInfo isn't called while bagInfo is being
        // walked through.
        for (const auto& [typeId, item] : UserInfo::bagInfo) missingItemIds.insert(typeId);
        for (const ActionResult& item : actionResult->List("Children_1")) {
            // Items that are listed leave the set, and the rest are cleared below. With 5, 7 and 9
            // in the bag and 7 and 9 in the reply, just 5 is set to 0.
            missingItemIds.erase(item.Short("typeId"));
            UserInfo::UpdateBagInfo(item.Short("typeId"), item.Int("curNum"));
        }
        for (const int typeId : missingItemIds) UserInfo::UpdateBagInfo(typeId, 0);
        UserInfo::strength->UpdateFromResult(*actionResult);
        UserInfo::strength->UpdateBuyInfo(*actionResult);
    }
};
static const Registered<Action1112> allItemAndStrengthInfo(ActionType::AllItemAndStrengthInfo);

class Action1114 : public GameAction {  // sells items
    void SendParameter() override {
        SendShort("typeId");
        SendInt("sellNum");
    }
    void DecodePackage() override {
        ReadInt("getGold");
        ReadInt("curTotalGold");
        ReadShort("sellTypeID");
        ReadInt("curItemNum");
    }
    void Apply() override {
        // Uses the total after the sale; "getGold" is the gain, and adding it here would count the
        // sale twice.
        UserInfo::SetGoldNum(actionResult->Int("curTotalGold"));
        UserInfo::UpdateBagInfo(actionResult->Short("sellTypeID"), actionResult->Int("curItemNum"));
    }
};
static const Registered<Action1114> sellItem(ActionType::SellItem, Command);

class Action1115 : public GameAction {  // crafts an item
    void SendParameter() override { SendShort("typeId"); }
    void DecodePackage() override {
        ReadShort("compundTypeID");
        ReadInt("newItemNum");
        ReadList("Children_1", [&] {
            ReadShort("costTypeId");
            ReadInt("curItemNum");
        });
    }
    void Apply() override {
        // One entry for each material used, with the count that is left. The crafted item has its
        // own fields and is stored after the materials.
        for (const ActionResult& cost : actionResult->List("Children_1")) {
            UserInfo::UpdateBagInfo(cost.Short("costTypeId"), cost.Int("curItemNum"));
        }
        UserInfo::UpdateBagInfo(actionResult->Short("compundTypeID"), actionResult->Int("newItemNum"));
    }
};
static const Registered<Action1115> compoundItem(ActionType::CompoundItem, Command);

class Action1163 : public StrengthAction {  // uses items that restore stamina
    void SendParameter() override {
        SendShort("itemTypeId");
        SendShort("useNum");
    }
    void DecodePackage() override {
        // The stamina fields come first in this packet, before the item's id and count, so this
        // call can't move below them.
        ReadStrength();
        ReadShort("typeId");
        ReadInt("curNum");
    }
    void Apply() override {
        UserInfo::strength->UpdateFromResult(*actionResult);
        UserInfo::UpdateBagInfo(actionResult->Short("typeId"), actionResult->Int("curNum"));
    }
};
static const Registered<Action1163> useStrengthItem(ActionType::UseStrengthItem, Command);

class Action1164 : public GameAction {  // uses experience pills on a hero
    void SendParameter() override {
        SendShort("useTypeId");
        SendInt("useNum");
        SendInt("fighterId");
    }
    void DecodePackage() override {
        ReadInt("fighterId");
        ReadShort("curLv");
        ReadInt("gainExp");
        ReadInt("curExp");
        ReadShort("typeId");
        ReadInt("curNum");
    }
    void Apply() override {
        UserInfo::UpdateBagInfo(actionResult->Short("typeId"), actionResult->Int("curNum"));
        // The hero may be unknown, in which case just the count of pills changes.
        if (const auto fighter = UserInfo::GetEnableFighter(actionResult->Int("fighterId"))) {
            fighter->UpdateLevel(actionResult->Short("curLv"));
            fighter->ChangeExp(actionResult->Int("curExp"));
        }
    }
};
static const Registered<Action1164> useExpItemToFighter(ActionType::UseExpItemToFighter, Command);

// Base for using items that take effect at once. The reply has the remaining count, but not the item's id.
class UseItemAction : public GameAction {
protected:
    void SendParameter() override {
        SendInt("itemId");
        SendInt("itemNum");
    }
    // Subclasses must read "itemLeftNum" in DecodePackage, and those that override Apply must call
    // this one, or the bag keeps the old count.
    void Apply() override { UserInfo::UpdateBagInfo(param.Int("itemId"), actionResult->Int("itemLeftNum")); }
};

class Action1166 : public UseItemAction {  // uses an item that gives lord experience
    void DecodePackage() override {
        ReadInt("itemLeftNum");
        ReadInt("gainExp");
        ReadInt("curExp");
        ReadInt("curLv");
    }
    void Apply() override {
        UseItemAction::Apply();
        const int newLv = actionResult->Int("curLv");
        // Must be worked out before UpdateLevel replaces the old level. From level 10 to 12 it
        // gives 2, and the stamina maximum is raised for two levels. Without a new level it gives
        // 0 and the maximum stays.
        const int gainedLevels = Truncate(static_cast<double>(newLv) - UserInfo::lordInfo->level);
        if (gainedLevels > 0) UserInfo::strength->RaiseMaxForLevelUps(gainedLevels);
        UserInfo::lordInfo->UpdateLevel(newLv);
        UserInfo::lordInfo->ChangeExp(actionResult->Int("curExp"));
    }
};
static const Registered<Action1166> useExpItemToLord(ActionType::UseExpItemToLord, Command);

class Action1167 : public UseItemAction {  // uses an item that gives VIP experience
    void DecodePackage() override {
        ReadInt("itemLeftNum");
        ReadInt("gainExp");
        ReadInt("curExp");
        ReadInt("curVipLv");
    }
    void Apply() override {
        UseItemAction::Apply();
        ChargeMgr& chargeManager = *UserInfo::chargeMgr;
        chargeManager.UpdateVipExp(actionResult->Int("curExp"));
        // Compares with the old level, so it has to stay above UpdateVipLv. The mail list is
        // refreshed just when the level differs; with the calls swapped, the change would go
        // unnoticed.
        if (actionResult->Int("curVipLv") != chargeManager.VipLv) UserInfo::mailManger->RefreshMailList(nullptr);
        chargeManager.UpdateVipLv(actionResult->Int("curVipLv"));
    }
};
static const Registered<Action1167> useVipExpItem(ActionType::UseVipExpItem, Command);

class Action1168 : public CurrencyAction {  // uses a card that counts as a payment
    void SendParameter() override {
        SendInt("itemId");
        SendInt("itemNum");
    }
    void DecodePackage() override {
        // Here the flag is true for success, unlike the result codes where 0 means success. After
        // a failure the packet has neither the count nor the currencies.
        if (!ReadShortFlag("result")) return;
        ReadInt("itemLeftNum");
        ReadCurrencies();
    }
    void Apply() override {
        // The count exists just after a success; without this check, a failed request would reach
        // for a field that wasn't read.
        if (actionResult->Bool("result"))
            UserInfo::UpdateBagInfo(param.Int("itemId"), actionResult->Int("itemLeftNum"));
        CurrencyAction::Apply();
    }
};
static const Registered<Action1168> useChargeCard(ActionType::UseChargeCard, Command);

class Action1169 : public UseItemAction {  // uses an item that removes advertisements
    void DecodePackage() override {
        // The count follows whatever the flag says, so the inherited Apply has a value to store in
        // both cases.
        ReadShortFlag("result");
        ReadInt("itemLeftNum");
    }
};
static const Registered<Action1169> useIgnoreAdCard(ActionType::UseIgnoreAdCard, Command);

class Action100 : public GameAction {  // unused message that gets a list of items
    void DecodePackage() override {
        ReadList("Children_1", [&] {
            ReadInt("itemId");
            // The read is part of the log call. Removing this line would also leave the count
            // unread and shift the entries that follow.
            Log::Line(Format("itemNum:{0}", ReadInt("itemNum")));
        });
    }
};
static const Registered<Action100> unusedItemList(static_cast<ActionType>(100));
