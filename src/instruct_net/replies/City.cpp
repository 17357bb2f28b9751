// Replies for features of the city: shops (2160 to 2162), lottery (2181, 2182), gold exchange (2611, 2612), tasks (2150
// to 2153) and sign-in (2630 to 2632).
#include "instruct_net/replies/City.h"

#include "app/ui/TipPool.h"
#include "city/gold/GoldExchangeViewModel.h"
#include "city/lottery/LotteryController.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/DailyTaskManager.h"
#include "city/tasks/MainTaskManager.h"
#include "config/items/ItemConfig.h"
#include "instruct_net/Requests.h"
#include "net/records/NetFighterInfo.h"
#include "player/UserInfo.h"

// The goods of a shop. Only the first one of each item type is kept.
static void ReadOrWriteShopItems(PacketBody& body, ShopViewModel& shop) {
    std::vector<ShopItemInfo> items;
    for (const auto& [typeId, item] : shop.shopItemMap) items.push_back(item);
    body(items);
    // This also runs after writing, when each type is in the map already and nothing changes.
    for (const ShopItemInfo& item : items) shop.shopItemMap.Add(item.itemTypeId, item);
}

void Rp_ShopInfo::Fields(PacketBody& body) {
    // Reading fills a new shop, so one that was handed out earlier stays as it is. Writing needs
    // shopViewModle to be set.
    if (body.IsReading()) shopViewModle = std::make_shared<ShopViewModel>();
    ShopViewModel& shop = *shopViewModle;
    body(shop.type, Short{shop.refreshCurrencyTypeId}, shop.nextRefreshCost);
    ReadOrWriteShopItems(body, shop);
}
static const Registered<Rp_ShopInfo> shopInfo(ResponseInstruction::ShopInfo_rp);

void Rp_BuyShopItem::Apply() {
    if (status != StandardStatus::Success) return;
    // The reply doesn't say which shop it belongs to. subject, which Action sets from the request
    // before Apply, holds the shop's type.
    ShopViewModel::ApplyPurchase(UserInfo::shops[static_cast<ShopType>(subject)].get(), itemTypeId, itemCurNum,
                                 static_cast<int>(currencyType), curCurrencyNum);
}
static const Registered<Rp_BuyShopItem> buyShopItem(ResponseInstruction::BuyShopItem_rp);

void Rp_RefreshShopInfo::Fields(PacketBody& body) {
    if (body.IsReading()) newShopViewModle = std::make_shared<ShopViewModel>();
    ShopViewModel& shop = *newShopViewModle;
    // Differs from Rp_ShopInfo in the two numbers before the next price: what this refresh cost
    // and how much of the currency is left.
    body(shop.type, Short{shop.refreshCurrencyTypeId}, costCurrencyNum, curCurrencyNum, shop.nextRefreshCost);
    ReadOrWriteShopItems(body, shop);
}
void Rp_RefreshShopInfo::Apply() {
    if (status != StandardStatus::Success) return;
    ShopViewModel::StoreShop(newShopViewModle);
    // The refresh was paid in the shop's refresh currency, so the remaining amount is stored under
    // that type id.
    UserInfo::UpdateBagInfo(newShopViewModle->refreshCurrencyTypeId, curCurrencyNum);
}
static const Registered<Rp_RefreshShopInfo> refreshShopInfo(ResponseInstruction::RefreshShopInfo_rp);

// What follows the position and type depends on the award. An item has just the item block at the
// end. A fighter has its type and a repeat flag, then either the whole hero if it is new, or the
// item block if the player gets an item in its place. An award of any other type ends after the
// type.
static void ReadOrWriteLotteryAward(PacketBody& body, LotteryAward& award) {
    body(Short{award.positionIndex}, award.type);
    if (award.type == AwardType::Fighter) {
        body(Short{award.fighterTypeId});
        // A number that no member stores; without this step the repeat flag would be read from the
        // wrong position.
        body.SkipNumber();
        body(FlagAsNumber{award.repeatFighter, 1});
        if (!award.repeatFighter) {
            if (body.IsReading()) award.awardFighterInfo = std::make_shared<NetFighterInfo>();
            NetFighterInfo& hero = *award.awardFighterInfo;
            // The hero's own data don't repeat the type, so it is taken from the award. It must be
            // set before the equipment is read, which needs it.
            hero.typeId = award.fighterTypeId;
            body(hero.id, Short{hero.curLv}, hero.curExp, Short{hero.star}, Short{hero.stage});
            ReadOrWriteEquipSlots(body, hero.curEquipMap, hero.typeId);
            ReadOrWriteSkills(body, hero.skillMap);
        }
    }
    // The change of the item's count has only 2 bytes here, but 4 in all other replies.
    if (award.type == AwardType::Item || (award.type == AwardType::Fighter && award.repeatFighter)) {
        NetChangeItemInfo& item = award.awardItemInfo;
        // 2 + 2 + 4 = 8 bytes.
        body(Short{item.typeId}, Short{item.changeNum}, item.curNum);
    }
}

// Paid draws send the currency, the price and the new balance. Free draws send when the next one
// is possible, and for gold also how many are left. The draw type must have been read before.
void Rp_LotteryDraw::ReadOrWriteCost(PacketBody& body) {
    switch (draw.drawType) {
        case LotteryDrawType::GoldOne:
        case LotteryDrawType::GoldTen:
        case LotteryDrawType::DiamondOne:
        case LotteryDrawType::DiamondTen: {
            // The packet only tells gold from diamonds. When reading, the initial value doesn't
            // matter, as body overwrites it before the currency is derived from it.
            bool isPaidInGold = draw.costCurrencyType == CurrencyType::Gold;
            body(FlagAsNumber{isPaidInGold, 0}, draw.costCurrency, draw.curCurrency);
            draw.costCurrencyType = isPaidInGold ? CurrencyType::Gold : CurrencyType::Diamond;
            break;
        }
        case LotteryDrawType::GoldFree: body(Short{draw.leftGoldFreeTimes}, draw.leftCdTime); break;
        case LotteryDrawType::DiamondFree: body(draw.leftCdTime); break;
        default: break;
    }
}

void Rp_LotteryDraw::Fields(PacketBody& body) {
    body(draw.status);
    // A free diamond draw refused because of its cooldown sends the remaining time and nothing
    // else. Other refusals end after the status.
    if (draw.status == DrawResultStatus::DiamondFreeInCd) body(draw.leftCdTime);
    if (draw.status != DrawResultStatus::Success) return;
    body(draw.drawType);
    ReadOrWriteCost(body);
    body.List(draw.awardList, [&](LotteryAward& award) { ReadOrWriteLotteryAward(body, award); });
}
// If a free gold draw is refused because of its cooldown, the reply doesn't contain the remaining time, so the known
// one is used.
void Rp_LotteryDraw::Apply() {
    LotteryController& lottery = *UserInfo::lotteryController;
    // Works on a copy, so that draw keeps what the packet said.
    LotteryDraw drawResult = draw;
    if (draw.status == DrawResultStatus::GoldFreeInCd) drawResult.leftCdTime = lottery.FreeGoldLeftCd();
    // Called for refusals as well, so the controller has to look at the status itself.
    lottery.ApplyLotteryDraw(drawResult);
}
static const Registered<Rp_LotteryDraw> lotteryDraw(ResponseInstruction::LotteryDraw_rp);

void Rp_LotteryInfo::Apply() {
    UserInfo::lotteryController->UpdateLotteryInfo(freeGoldCnt, freeGoldLeftCd, freeDiamondLeftCd, goldOneCost,
                                                   goldTenCost, diamondOneCost, diamondTenCost);
}
static const Registered<Rp_LotteryInfo> lotteryInfo(ResponseInstruction::LotteryInfo_rp);

static const Registered<Rp_GoldExchangeInfo> goldExchangeInfo(ResponseInstruction::GoldExchangeInfo_rp);

void Rp_GoldExchangeStart::Apply() {
    // After a failed exchange the amounts in this object may not be current, so nothing is
    // applied.
    if (status == StandardStatus::Success) GoldExchangeViewModel::ApplyExchange(curDiamond, curGold, isCrit, critCnt);
}
static const Registered<Rp_GoldExchangeStart> goldExchangeStart(ResponseInstruction::GoldExchangeStart_rp);

void Rp_MainTaskInfo::Apply() {
    UserInfo::mainTaskManager->Init(taskIdList);
}
static const Registered<Rp_MainTaskInfo> mainTaskInfo(ResponseInstruction::MainTaskInfo_rp);

// Shared by main and daily tasks. Grants the reward, or shows a tip if the claim failed, and
// returns whether the caller may mark the task as finished.
static bool ApplyTaskReward(StandardStatus status, const NetTaskRewardInfo& reward) {
    const bool isClaimed = status == StandardStatus::Success;
    if (isClaimed) {
        MainTaskManager::GetTaskReward(reward);
    } else {
        SimpleTip::ShowTip("领取奖励失败!");
    }
    return isClaimed;
}

void Rp_FinishMainTask::Apply() {
    if (!ApplyTaskReward(status, taskReward)) return;
    // subject is the finished task, known only from the request. newTaskTypeId counts only if
    // anyNextTask is set; otherwise NoTaskId tells the manager that no task follows.
    UserInfo::mainTaskManager->FinishTask(subject, anyNextTask ? newTaskTypeId : MainTaskManager::NoTaskId);
}
static const Registered<Rp_FinishMainTask> finishMainTask(ResponseInstruction::FinishMainTask_rp);

void Rp_DailyTaskInfo::Fields(PacketBody& body) {
    body.List(taskList, [&](NetDailyTaskInfo& task) {
        body(Short{task.typeId}, FlagAsNumber{task.getAward, 0});
        // The progress is left out for tasks with getAward set, so their curValue isn't from the
        // packet.
        if (!task.getAward) body(task.curValue);
    });
}
void Rp_DailyTaskInfo::Apply() {
    UserInfo::dailyTaskManager->ApplyTasks(taskList);
}
static const Registered<Rp_DailyTaskInfo> dailyTaskInfo(ResponseInstruction::DailyTaskInfo_rp);

void Rp_FinishDailyTask::Apply() {
    // The reward comes first, and the task named by subject is finished only if the claim
    // succeeded.
    if (ApplyTaskReward(status, taskReward)) UserInfo::dailyTaskManager->FinishTask(subject);
}
static const Registered<Rp_FinishDailyTask> finishDailyTask(ResponseInstruction::FinishDailyTask_rp);

void Rp_SighInInfo::Apply() {
    // The status is passed on instead of being checked here, so the manager also receives
    // refusals. The other two sign-in replies do the same.
    UserInfo::sighinMgr->ApplySignInInfo(status, isTodaySighed, monthSighTotal, nextGiftBagIndex);
}
static const Registered<Rp_SighInInfo> sighInInfo(ResponseInstruction::SighInInfo_rp);

void Rp_SighInToday::Apply() {
    UserInfo::sighinMgr->ApplySighIn(status, monthSighTotal, awardList);
}
static const Registered<Rp_SighInToday> sighInToday(ResponseInstruction::SighInToday_rp);

void Rp_SighInGiftBag::Apply() {
    // nextGiftBagIndex comes from the reply, so the manager doesn't have to work out which gift
    // bag is next.
    UserInfo::sighinMgr->ApplyGiftBag(status, nextGiftBagIndex, awardList);
}
static const Registered<Rp_SighInGiftBag> sighInGiftBag(ResponseInstruction::SighInGiftBag_rp);
