/*
 * Declares the replies about mines: the cities, their pages, single mines, fights and the player's
 * own fighters there. Structs derived from StatusResponse leave the status to the base class,
 * while the fight replies read theirs in Fields, because it decides what comes next or is followed
 * by a result. ResetOptionalFields empties data that a packet may leave out.
 */
#pragma once

#include <memory>
#include <vector>

#include "battle/BattleResult.h"
#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "modes/mine/MineRecords.h"
#include "net/records/NetChangeItemInfo.h"
#include "net/records/NetMineDetail.h"
#include "net/records/NetStrengInfo.h"

struct Rp_MineWorldInfo : PacketResponse {
    std::vector<NetMineCity> cities;
    // Apply stores only the cities; these two flags stay in the reply.
    bool anyBattleMail = false, anyRewardMail = false;
    void Fields(PacketBody& body) override { body(cities, anyBattleMail, anyRewardMail); }
    void Apply() override;
};

// One page of mines in a city.
struct Rp_MineCityPageInfo : PacketResponse {
    struct Mine {
        int id = 0, typeId = 0, position = 0;
        MineOwnerType ownerType{};
        std::string ownerNick;
        int ownerLv = 0;
        std::vector<RewardItemInfo> extraReward;
    };
    int cityId = 0, page = 0;
    std::vector<Mine> mines;

    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_MineDetailInfo : PacketResponse {
    NetMineDetail mineDetail;
    void ResetOptionalFields() override { mineDetail.Clear(); }
    void Fields(PacketBody& body) override { body(mineDetail); }
};

struct Rp_MineGetExtraAward : StatusResponse<> {
    std::vector<NetChangeItemInfo> getReward;
    void ResetOptionalFields() override { getReward.clear(); }
    void Fields(PacketBody& body) override { body(getReward); }
};

struct Rp_SaveMineZhenRong : StatusResponse<> {};

struct Rp_PrepareMineFight : PacketResponse {
    PrepareMineFightResult status{};
    NetStrengInfo newStrengInfo;
    NetMineDetail mineDetail;
    NetPlayerZhenInfo mineCurDefenceInfo;

    // A reply with NeedFight has no mineDetail, so without this it could still show the mine of an
    // earlier reply.
    void ResetOptionalFields() override { mineDetail.Clear(); }
    void Fields(PacketBody& body) override;
};

struct Rp_StartMineFight : PacketResponse {
    MineFightStatus status{};
    NetStrengInfo strengthInfo;
    NetMineDetail mineDetail;
    // Null until a reply with status Start has been read. Sharing it lets a battle keep the data
    // after this reply is gone.
    std::shared_ptr<ArenaBattleInfo> battleInfo;

    void Fields(PacketBody& body) override;
};

struct Rp_MineFightResult : PacketResponse {
    // Fields reads status and result together before it tests either, so both are present even if
    // the status isn't Success.
    StandardStatus status{};
    BattleResult result{};
    // Part of the packet only after a win with status Success, so check both before using it.
    MineFightType type{};
    std::vector<NetChangeItemInfo> robItemList;

    void ResetOptionalFields() override { robItemList.clear(); }
    void Fields(PacketBody& body) override;
};

struct Rp_UserMineBrief : PacketResponse {
    std::vector<UserMineBrief> mineBriefList;
    void Fields(PacketBody& body) override;
};

struct Rp_GetMyInMineZhenRong : StatusResponse<> {
    std::vector<MineFighterInfo> inMineFighterList;
    // Apply copies the fighter list to UserInfo but not this lineup, which must be taken from the
    // reply.
    NetZhenRongInfo curDefenceZhenRong;
    void Fields(PacketBody& body) override;
    void Apply() override;
};
