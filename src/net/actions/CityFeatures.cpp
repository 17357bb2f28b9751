// The tutorial, tasks, shops and the lottery: 1105, 1150 to 1153, 1160 to 1162, 1165, 1181, 1182.
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"
#include "net/records/NetDailyTaskInfo.h"

using namespace ActionGeneralTranslate;

// Decodes the replies for the tutorial, tasks, shops and lottery into keyed values, without
// overriding Apply to change the player's data. Several replies vary in length: a status, a flag
// or a draw type read early decides which fields follow, so each branch has to consume exactly
// what the server wrote. The two shop replies that carry goods share one decoder in ShopAction,
// and the lottery prices use the one inherited from LotteryInfoAction.
class Action1105 : public GameAction {  // a guide has begun
    void SendParameter() override { SendShort("typeId"); }
    void DecodePackage() override { Short("status"); }
};
static const Registered<Action1105> action1105(ActionType::GuideComplete);

class Action1150 : public GameAction {  // the main tasks; nothing sends it
    void DecodePackage() override {
        List("Children_1", [&] { Int("taskId"); });
    }
};
static const Registered<Action1150> action1150(ActionType::MainLineTaskInfo);

class Action1151 : public GameAction {  // the reward of a main task, and the one that follows it
    void SendParameter() override { SendInt("tId"); }
    void DecodePackage() override {
        KeepRecord("TaskRewardInfo", DecodeNetTaskRewardInfo(*reader));
        // Zero means that there is a next task, and just then its id follows. With any other value
        // the reply ends here and nextTaskId isn't read.
        if (Keep("anyNextTask", reader->getWORD() == 0)) Int("nextTaskId");
    }
};
static const Registered<Action1151> action1151(ActionType::MainLineTaskComplete);

class Action1152 : public GameAction {  // the daily tasks; of one whose award was taken there is no count
    void DecodePackage() override {
        std::vector<NetDailyTaskInfo> tasks;
        reader->Records([&] {
            // The reference points into the vector and is used within this one record, before the
            // next emplace_back can move the elements.
            NetDailyTaskInfo& task = tasks.emplace_back();
            task.typeId = reader->getInt();
            // Zero means that the award was taken. So a record with word 0 ends here, while one
            // with word 1 goes on with its count; reading the wrong number of fields would shift
            // all later records.
            task.getAward = reader->getWORD() == 0;
            if (!task.getAward) task.curValue = reader->getInt();
        });
        Keep("taskList", std::move(tasks));
    }
};
static const Registered<Action1152> action1152(ActionType::DailyTaskInfo);

class Action1153 : public GameAction {  // the reward of a daily task
    void SendParameter() override { SendInt("tId"); }
    void DecodePackage() override { KeepRecord("taskReward", DecodeNetTaskRewardInfo(*reader)); }
};
static const Registered<Action1153> action1153(ActionType::DailyTaskComplete);

// Holds what the request for a shop and the one for new goods have in common: both send the shop's
// type, and both replies begin with the whole shop.
class ShopAction : public GameAction {
protected:
    void SendParameter() override { SendShort("type"); }
    void Shop() {
        ShopViewModel shop;
        shop.type = static_cast<ShopType>(reader->getWORD());
        shop.refreshCurrencyTypeId = reader->getWORD();
        shop.nextRefreshCost = reader->getInt();
        reader->Records([&] {
            const ShopItemInfo item = DecodeShopItemInfo(*reader);
            // The goods are keyed by item type id, so a caller finds an item by its type and not
            // by its place in the reply.
            shop.shopItemMap.Add(item.itemTypeId, item);
        });
        KeepRecord("shop", std::move(shop));
    }
};

class Action1160 : public ShopAction {
    void DecodePackage() override { Shop(); }
};
static const Registered<Action1160> action1160(ActionType::ShopInfo);

class Action1161 : public GameAction {  // buys what lies in a slot
    void SendParameter() override {
        SendShort("sType");
        SendShort("id");
    }
    void DecodePackage() override {
        Short("itemTypeId");
        Int("itemGetNum");
        Int("itemCurNum");
        Short("currencyType");
        Int("costCurrencyNum");
        Int("curCurrencyNum");
    }
};
static const Registered<Action1161> action1161(ActionType::ShopBuyItem);

class Action1162 : public ShopAction {  // new goods
    void DecodePackage() override {
        // The shop comes first in the reply and the price of the refresh after it, so this call
        // can't move below the two reads.
        Shop();
        Int("costCurrency");
        Int("curCurrency");
    }
};
static const Registered<Action1162> action1162(ActionType::ShopRefresh);

class Action1165 : public GameAction {  // whether the mystery shop is open
    void DecodePackage() override {
        Short("IsOpen");
        Int("leftTime");
    }
};
static const Registered<Action1165> action1165(ActionType::ShenMiShopInfo);

class Action1181 : public GameAction {  // draws
    void SendParameter() override { SendShort("lotteryType"); }
    void DecodePackage() override {
        // The status decides the rest of the reply: a success brings the draw, the two cooldown
        // statuses bring the time left, and any other status brings nothing more.
        switch (ShortAs<DrawResultStatus>("status")) {
            case DrawResultStatus::Success: Draw(); break;
            case DrawResultStatus::GoldFreeInCd:
            case DrawResultStatus::DiamondFreeInCd: Int("cdTimeLeft"); break;
            default: break;
        }
    }
    // Reads the part that follows a successful status. The draw type selects the fields in front
    // of the awards.
    void Draw() {
        switch (ShortAs<LotteryDrawType>("lotteryType")) {
            // A free gold draw reports how many free draws are left as well as the cooldown; a
            // free diamond draw reports just the cooldown.
            case LotteryDrawType::GoldFree:
                Short("leftGoldFreeTimes");
                Int("cdTimeLeft");
                break;
            case LotteryDrawType::DiamondFree: Int("cdTimeLeft"); break;
            // Every other type is treated as a paid draw, with the currency, the price and the
            // balance after it.
            default:
                Short("costCurrencyType");
                Int("costCurrency");
                Int("curCurrency");
        }
        // Stands after the switch because the awards end the reply for every draw type, whichever
        // fields came before.
        Keep("awardList", reader->ItemList(DecodeLotteryAward));
    }
};
static const Registered<Action1181> action1181(ActionType::LotteryStart);

class Action1182 : public LotteryInfoAction {  // prices and free draws
    void DecodePackage() override { LotteryInfo(); }
};
static const Registered<Action1182> action1182(ActionType::LotteryInfo);
