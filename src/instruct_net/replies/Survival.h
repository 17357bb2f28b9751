/*
 * Declares the replies of survival mode, from the list of stages to fights, awards and revival.
 * Each reply struct gets its status from StatusResponse, directly or through Rp_SurviveInfo, so
 * none lists it in Fields. NetSurviveProgress and Health are small parts that convert or apply
 * themselves, which keeps the Apply methods of the replies short.
 */
#pragma once

#include <memory>
#include <vector>

#include "battle/BattleResult.h"
#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "modes/survival/SurviveLogicManager.h"
#include "net/records/NetAwards.h"
#include "net/records/NetChangeItemInfo.h"

// The player's progress in survival mode.
struct NetSurviveProgress {
    SurviveLogicManager::Status status{};
    int stage = 0, level = 0;

    void Apply(bool hasReward) const;
};
void Fields(PacketBody& body, NetSurviveProgress& progress);

struct Rp_SurviveInfo : StatusResponse<> {
    // The stage as the packet has it. Apply makes a SurviveStageInfo from it and adds its
    // position.
    struct Stage {
        int id = 0;
        std::vector<SurviveLevelInfo> levels;
    };
    std::vector<Stage> stages;
    NetSurviveProgress progress;
    bool anyExtraReward = false;
    int resetCnt = 0, resetDiamondCost = 0;

    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_SurviveAward : StatusResponse<> {
    std::vector<NetChangeItemInfo> awardList;
    NetSurviveProgress progress;
    void Fields(PacketBody& body) override { body(awardList, progress); }
    void Apply() override;
};

struct Rp_SurviveEnemyInfo : StatusResponse<> {
    NetPlayerZhenInfo enemyZhenRong;
    void Fields(PacketBody& body) override { body(enemyZhenRong); }
};

struct Rp_SurviveFightPrepare : StatusResponse<> {
    // Used for both the lord and the fighters, with health in points as sent.
    struct Health {
        int id = 0, hp = 0, maxHp = 0;
        SurviveFighterInfo ToFighterInfo() const;
    };
    NetZhenRongInfo lineup;
    Health lord;
    std::vector<Health> fighters;

    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_SurviveFight : StatusResponse<> {
    // Null until the first read. Fields writes through it, so it must be set before such a reply
    // is written.
    std::shared_ptr<ArenaBattleInfo> battleInfo;
    void Fields(PacketBody& body) override;
};

struct Rp_SurviveFightResult : StatusResponse<> {
    BattleResult result{};
    // Read only after a win, so check result first.
    NetBattleAward awardInfo;
    void Fields(PacketBody& body) override;
};

// Inherits Apply, so a reset replaces stages, reset terms and progress just as the info reply
// does. userCurDiamond isn't applied and stays in the reply.
struct Rp_SurviveResetProgress : Rp_SurviveInfo {
    int userCurDiamond = 0;
    void Fields(PacketBody& body) override;
};

struct Rp_SurviveRevival : StatusResponse<> {
    NetSurviveProgress progress;
    int curDiamondCnt = 0;
    void Fields(PacketBody& body) override { body(progress, curDiamondCnt); }
    void Apply() override;
};
