// Shops 2160 to 2162, lottery 2181 and 2182, gold exchange 2611 and 2612, tasks 2150 to 2153, sign-in 2630 to 2632
#include "instruct_net/replies/City.h"

#include "city/tasks/MainTaskManager.h"
#include "config/items/ItemConfig.h"
#include "net/records/NetFighterInfo.h"
#include "player/UserInfo.h"

// --- Shops

// What comes twice is dropped.
static void Goods(PacketBody& body, ShopViewModel& shop) {
    std::vector<ShopItemInfo> items;
    for (const auto& [typeId, item] : shop.shopItemMap) items.push_back(item);
    body(items);
    for (const ShopItemInfo& item : items) shop.shopItemMap.Add(item.itemTypeId, item);
}

void Rp_ShopInfo::Fields(PacketBody& body) {
    if (body.IsReading()) shopViewModle = std::make_shared<ShopViewModel>();
    ShopViewModel& shop = *shopViewModle;
    body(shop.type, Short{shop.refreshCurrencyTypeId}, shop.nextRefreshCost);
    Goods(body, shop);
}
static const Registered<Rp_ShopInfo> shopInfo(ResponseInstruction::ShopInfo_rp);

static const Registered<Rp_BuyShopItem> buyShopItem(ResponseInstruction::BuyShopItem_rp);

void Rp_RefreshShopInfo::Fields(PacketBody& body) {
    if (body.IsReading()) newShopViewModle = std::make_shared<ShopViewModel>();
    ShopViewModel& shop = *newShopViewModle;
    body(shop.type, Short{shop.refreshCurrencyTypeId}, costCurrencyNum, curCurrencyNum, shop.nextRefreshCost);
    Goods(body, shop);
}
static const Registered<Rp_RefreshShopInfo> refreshShopInfo(ResponseInstruction::RefreshShopInfo_rp);

// --- Lottery

static void Award(PacketBody& body, LotteryAward& award) {
    body(Short{award.positionIndex}, award.type);
    if (award.type == AwardType::Fighter) {
        body(Short{award.fighterTypeId});
        body.Unused();
        body(IsNumber{award.repeatFighter, 1});
        if (!award.repeatFighter) {
            if (body.IsReading()) award.awardFighterInfo = std::make_shared<NetFighterInfo>();
            NetFighterInfo& hero = *award.awardFighterInfo;
            hero.typeId = award.fighterTypeId;
            body(hero.id, Short{hero.curLv}, hero.curExp, Short{hero.star}, Short{hero.stage});
            EquipSlots(body, hero.curEquipMap, hero.typeId);
            Skills(body, hero.skillMap);
        }
    }
    // The one record of its kind whose change has 2 bytes.
    if (award.type == AwardType::Item || (award.type == AwardType::Fighter && award.repeatFighter)) {
        NetChangeItemInfo& item = award.awardItemInfo;
        body(Short{item.typeId}, Short{item.changeNum}, item.curNum);
    }
}

void Rp_LotteryDraw::Cost(PacketBody& body) {
    switch (drawType) {
        case LotteryDrawType::GoldOne:
        case LotteryDrawType::GoldTen:
        case LotteryDrawType::DiamondOne:
        case LotteryDrawType::DiamondTen: {
            bool isGold = costCurrencyType == CurrencyType::Gold;
            body(IsNumber{isGold, 0}, costCurrency, curCurrency);
            costCurrencyType = isGold ? CurrencyType::Gold : CurrencyType::Diamond;
            break;
        }
        case LotteryDrawType::GoldFree: body(Short{leftGoldFreeTimes}, leftCdTime); break;
        case LotteryDrawType::DiamondFree: body(leftCdTime); break;
        default: break;
    }
}

void Rp_LotteryDraw::Fields(PacketBody& body) {
    body(status);
    if (status == DrawResultStatus::DiamondFreeInCd) body(leftCdTime);
    if (status != DrawResultStatus::Success) return;
    body(drawType);
    Cost(body);
    body.List(awardList, [&](LotteryAward& award) { Award(body, award); });
}
static const Registered<Rp_LotteryDraw> lotteryDraw(ResponseInstruction::LotteryDraw_rp);
static const Registered<Rp_LotteryInfo> lotteryInfo(ResponseInstruction::LotteryInfo_rp);

// --- Gold for diamonds

static const Registered<Rp_GoldExchangeInfo> goldExchangeInfo(ResponseInstruction::GoldExchangeInfo_rp);
static const Registered<Rp_GoldExchangeStart> goldExchangeStart(ResponseInstruction::GoldExchangeStart_rp);

// --- Tasks

void Rp_MainTaskInfo::Apply() {
    UserInfo::mainTaskManager->Init(taskIdList);
}
static const Registered<Rp_MainTaskInfo> mainTaskInfo(ResponseInstruction::MainTaskInfo_rp);
static const Registered<Rp_FinishMainTask> finishMainTask(ResponseInstruction::FinishMainTask_rp);

void Rp_DailyTaskInfo::Fields(PacketBody& body) {
    body.List(taskList, [&](NetDailyTaskInfo& task) {
        body(Short{task.typeId}, IsNumber{task.getAward, 0});
        if (!task.getAward) body(task.curValue);
    });
}
static const Registered<Rp_DailyTaskInfo> dailyTaskInfo(ResponseInstruction::DailyTaskInfo_rp);
static const Registered<Rp_FinishDailyTask> finishDailyTask(ResponseInstruction::FinishDailyTask_rp);

// --- Sign-in

static const Registered<Rp_SighInInfo> sighInInfo(ResponseInstruction::SighInInfo_rp);
static const Registered<Rp_SighInToday> sighInToday(ResponseInstruction::SighInToday_rp);
static const Registered<Rp_SighInGiftBag> sighInGiftBag(ResponseInstruction::SighInGiftBag_rp);
