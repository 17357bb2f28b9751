/*
 * Defines the layouts of the beast replies, which only hold decoded data and have no Apply of
 * their own.
 */
#pragma once

#include <vector>

#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"

struct Rp_BeastUpStage : StatusResponse<> {
    bool upStageSuccess = false;
    int newluckyValue = 0;
    std::vector<NetItemInfo> costItemList;
    int upStageBeastId = 0;

    void ResetOptionalFields() override { costItemList.clear(); }
    void Fields(PacketBody& body) override {
        body(FlagAsNumber{upStageSuccess, 1}, Short{newluckyValue}, costItemList);
        /* The id is sent only after a successful upgrade. Otherwise upStageBeastId keeps its
           earlier value, so check upStageSuccess before using it. */
        if (upStageSuccess) body(Short{upStageBeastId});
    }
};

struct Rp_BeastUpLv : StatusResponse<> {
    int curBeastLv = 0, curGold = 0;
    void Fields(PacketBody& body) override { body(Short{curBeastLv}, curGold); }
};

struct Rp_BeastBuyItem : StatusResponse<> {
    int curDiamond = 0;
    NetItemInfo buyItem;
    void Fields(PacketBody& body) override { body(curDiamond, buyItem); }
};
