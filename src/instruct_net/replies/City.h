/*
 * Defines the binary replies for the shop, the lottery, gold exchange, tasks and sign-in. In each
 * reply, Fields lists the members in the order they stand in the packet body, and Apply, where a
 * reply declares it, carries the values on into the game's models. The order of arguments is thus
 * part of the protocol: swapping two of them shifts what the later ones receive. Replies derived
 * from StatusResponse also have a status, which comes from the base and so isn't listed in Fields.
 */
#pragma once

#include <memory>
#include <vector>

#include "city/gold/GoldExchangeInfo.h"
#include "city/lottery/LotteryAward.h"
#include "city/shops/ShopViewModel.h"
#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "net/records/NetAwards.h"
#include "net/records/NetDailyTaskInfo.h"

enum class CurrencyType;

/* Apply has to run before Clear, because Clear drops this reply's reference and StoreShop would
   then be handed a null pointer. Clear doesn't destroy a model that another shared_ptr still
   holds. */
struct Rp_ShopInfo : PacketResponse {
    std::shared_ptr<ShopViewModel> shopViewModle;
    void Fields(PacketBody& body) override;
    void Apply() override { ShopViewModel::StoreShop(shopViewModle); }
    void Clear() override { shopViewModle = nullptr; }
};

struct Rp_BuyShopItem : StatusResponse<> {
    int itemTypeId = 0, itemGetNum = 0, itemCurNum = 0;
    CurrencyType currencyType{};
    int costCurrencyNum = 0, curCurrencyNum = 0;
    void Fields(PacketBody& body) override {
        /* Only the three item values are wrapped in Short; the currency type and both amounts go
           through unwrapped. The wrapper belongs to the packet layout, so it can't be added or
           removed here alone. */
        body(Short{itemTypeId}, Short{itemGetNum}, Short{itemCurNum}, currencyType, costCurrencyNum, curCurrencyNum);
    }
    void Apply() override;
};

struct Rp_RefreshShopInfo : StatusResponse<> {
    int costCurrencyNum = 0, curCurrencyNum = 0;
    std::shared_ptr<ShopViewModel> newShopViewModle;
    void Fields(PacketBody& body) override;
    void Apply() override;
    /* Releases just the new shop. The two currency values are plain numbers and are left as they
       are. */
    void Clear() override { newShopViewModle = nullptr; }
};

struct Rp_LotteryDraw : PacketResponse {
    LotteryDraw draw;
    void Fields(PacketBody& body) override;
    void Apply() override;

private:
    void ReadOrWriteCost(PacketBody& body);
};

struct Rp_LotteryInfo : PacketResponse {
    int freeGoldCnt = 0, freeGoldLeftCd = 0, freeDiamondLeftCd = 0;
    int goldOneCost = 0, goldTenCost = 0, diamondOneCost = 0, diamondTenCost = 0;
    void Fields(PacketBody& body) override {
        body(Short{freeGoldCnt}, freeGoldLeftCd, freeDiamondLeftCd, goldOneCost, goldTenCost, diamondOneCost,
             diamondTenCost);
    }
    void Apply() override;
};

/* Has no Apply of its own: the data stays in info, where users of the reply read it. */
struct Rp_GoldExchangeInfo : PacketResponse {
    GoldExchangeInfo info;
    void Fields(PacketBody& body) override { body(info); }
};

struct Rp_GoldExchangeStart : StatusResponse<> {
    GoldExchangeInfo info;
    int curDiamond = 0, curGold = 0;
    bool isCrit = false;
    int critCnt = 0;
    void Fields(PacketBody& body) override {
        body(info, curDiamond, curGold, isCrit);
        /* critCnt is in the body only if the isCrit flag just before it is true. Otherwise this
           code doesn't touch critCnt, so check isCrit before using it. */
        if (isCrit) body(Short{critCnt});
    }
    void Apply() override;
};

struct Rp_MainTaskInfo : PacketResponse {
    std::vector<int> taskIdList;
    void Fields(PacketBody& body) override { body(ShortList{taskIdList}); }
    void Apply() override;
};

struct Rp_FinishMainTask : StatusResponse<> {
    NetTaskRewardInfo taskReward;
    bool anyNextTask = false;
    int newTaskTypeId = 0;
    /* Puts a default reward in place of the current one, so that no reward from earlier use of
       this object is left behind. */
    void ResetOptionalFields() override { taskReward = {}; }
    void Fields(PacketBody& body) override {
        /* The flag has to be handled before the next line, which uses it to decide whether a task
           id follows. FlagAsNumber gets 0 here but 1 in Rp_SighInInfo, so the two calls can't be
           exchanged. */
        body(taskReward, FlagAsNumber{anyNextTask, 0});
        if (anyNextTask) body(Short{newTaskTypeId});
    }
    void Apply() override;
};

struct Rp_DailyTaskInfo : PacketResponse {
    std::vector<NetDailyTaskInfo> taskList;
    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_FinishDailyTask : StatusResponse<> {
    NetTaskRewardInfo taskReward;
    void Fields(PacketBody& body) override { body(taskReward); }
    void Apply() override;
};

struct Rp_SighInInfo : StatusResponse<> {
    bool isTodaySighed = false;
    int monthSighTotal = 0, nextGiftBagIndex = 0;
    void Fields(PacketBody& body) override {
        body(FlagAsNumber{isTodaySighed, 1}, Short{monthSighTotal}, Short{nextGiftBagIndex});
    }
    void Apply() override;
};

struct Rp_SighInToday : StatusResponse<> {
    int monthSighTotal = 0;
    std::vector<NetChangeItemInfo> awardList;
    /* The list is emptied so that awards of an earlier sign-in can't be taken for those of this
       reply. */
    void ResetOptionalFields() override { awardList.clear(); }
    void Fields(PacketBody& body) override { body(Short{monthSighTotal}, awardList); }
    void Apply() override;
};

struct Rp_SighInGiftBag : StatusResponse<> {
    int nextGiftBagIndex = 0;
    std::vector<NetChangeItemInfo> awardList;
    void ResetOptionalFields() override { awardList.clear(); }
    void Fields(PacketBody& body) override { body(Short{nextGiftBagIndex}, awardList); }
    void Apply() override;
};
