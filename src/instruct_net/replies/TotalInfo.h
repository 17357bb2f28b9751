/*
 * Joins in one reply what other replies deliver separately. The lord, the lottery, the mine cities
 * and the mail briefs use the same types as there, so a change to the layout of one also changes
 * this packet.
 */
#pragma once

#include <vector>

#include "instruct_net/BaseResponse.h"
#include "instruct_net/replies/City.h"
#include "instruct_net/replies/Lord.h"
#include "instruct_net/replies/Mails.h"
#include "instruct_net/replies/Mines.h"

// The complete state of the player after login.
struct Rp_TotalInfo : PacketResponse {
    NetLord lord;
    Rp_LotteryInfo lottery;
    std::vector<NetMineCity> cities;
    std::vector<int> guideList;
    int commonChapter = 0, nextCommonBattleIndex = 0, eliteChapter = 0, nextEliteBattleIndex = 0;
    std::vector<int> taskIdList;
    std::vector<NetMailBrief> mailList;
    bool isTodaySighed = false;
    int monthSighTotal = 0, nextGiftBagIndex = 0;

    void Fields(PacketBody& body) override;
    void Apply() override;
};
