/*
 * Defines the arena replies, mostly as lists of values in the order in which the packet holds
 * them. Fields serves both directions: the same call reads the members from a body or writes them
 * to it, so changing the order or width of a value changes the protocol. None of the structs
 * overrides Apply; decoding just fills the object for those who read it.
 */
#pragma once

#include <memory>
#include <vector>

#include "battle/BattleResult.h"
#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "net/records/NetArenaPlayerInfo.h"
#include "net/records/NetAwards.h"

enum class ArenaZhenRongType;

// The numbers are those in the packet, so they must not be renumbered.
enum class ArenaBattleStatus { Success = 0, Cding = 1, NotEnoughCnt = 2, TargetInBattle = 3 };

// The reply to the start of an arena battle. The cooldown is sent even if the battle is refused.
struct Rp_StartArenaBattle : PacketResponse {
    // Listed in Fields as an ordinary value, because this struct derives from PacketResponse and
    // has to read more even after a refusal.
    ArenaBattleStatus status{};
    int cdToNextBattle = 0;
    int recordTime = 0;
    int leftArenaCnt = 0;
    std::shared_ptr<ArenaBattleInfo> battleInfo;

    void Fields(PacketBody& body) override;
};

struct Rp_SaveArenaStrategy : StatusResponse<> {};
struct Rp_SaveArenaZhenRong : StatusResponse<> {};

struct Rp_RefreshArenaTarget : StatusResponse<> {
    std::vector<NetArenaPlayerInfo> targetList;
    void Fields(PacketBody& body) override { body(targetList); }
};

struct Rp_ArenaBattleResult : StatusResponse<> {
    BattleResult result{};
    int userCurRank = 0, recordMaxRank = 0;
    int awardDiamondNum = 0, curDiamondNum = 0;  // not in the reply; always 0
    NetBattleAward awardInfo;

    void Fields(PacketBody& body) override;
};

struct Rp_ArenaBattleInfo : StatusResponse<> {
    int curRank = 0, cdToNextBattle = 0, leftBattleCnt = 0, buyCntDiamondCost = 0, todayCanBuyCnt = 0;
    void Fields(PacketBody& body) override {
        // Short values take 2 bytes and plain ints 4, so these five take 4 + 4 + 2 + 4 + 2 = 16
        // bytes.
        body(curRank, cdToNextBattle, Short{leftBattleCnt}, buyCntDiamondCost, Short{todayCanBuyCnt});
    }
};

struct Rp_GetArenaStrategy : StatusResponse<> {
    std::shared_ptr<BattleStrategy> curStrategy;  // always empty: the protocol can't encode the order of skills
    void ResetOptionalFields() override { curStrategy = nullptr; }
    void Fields(PacketBody& body) override;
};

struct Rp_CheckPlayerArenaZhenRong : StatusResponse<> {
    NetPlayerZhenInfo playerZhenRongInfo;
    void Fields(PacketBody& body) override { body(playerZhenRongInfo); }
};

struct Rp_CheckArenaRankList : StatusResponse<> {
    std::vector<NetArenaPlayerInfo> rankList;
    // The reply object is reused, so the previous list has to be dropped in case a reply brings
    // none.
    void ResetOptionalFields() override { rankList.clear(); }
    void Fields(PacketBody& body) override { body(rankList); }
};

struct Rp_CheckArenaZhenRong : StatusResponse<> {
    ArenaZhenRongType zhenrRongType{};
    NetZhenRongInfo zhenRongInfo;
    void ResetOptionalFields() override { zhenRongInfo = {}; }
    void Fields(PacketBody& body) override { body(zhenrRongType, zhenRongInfo); }
};

struct Rp_BuyArenaCnt : StatusResponse<> {
    int curDiamond = 0, costDiamond = 0, curArenaCnt = 0, cdLeftTime = 0, nextCostDiamond = 0;
    void Fields(PacketBody& body) override {
        // The order in the packet differs from that of the declarations: cdLeftTime comes first
        // and curDiamond fourth.
        body(cdLeftTime, Short{curArenaCnt}, costDiamond, curDiamond, nextCostDiamond);
    }
};

struct Rp_ResetArenaCd : StatusResponse<> {
    int curDiamond = 0, costDiamond = 0, curArenaCnt = 0;
    // Here too the packet's order counts: curArenaCnt is first, though it is declared last.
    void Fields(PacketBody& body) override { body(Short{curArenaCnt}, costDiamond, curDiamond); }
};
