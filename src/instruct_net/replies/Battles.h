/*
 * Defines the replies for single-player battles: set-ups, results, progress, records and
 * purchases. Fields gives the packet's layout for both reading and writing. The replies on
 * progress, records and the results of chapter and boss battles also override Apply, which passes
 * their data on to the player's state; the others only hold what was decoded. Data that a reply
 * may lack is either an optional or has a flag beside it, which must be checked before use.
 */
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "battle/BattleInfo.h"
#include "battle/BattleResult.h"
#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "net/records/NetAwards.h"
#include "net/records/NetBattleRecord.h"

// The numbers are those in the packet. Results use this instead of the standard status.
enum class BattleResultStatus { Success = 0, Fail = 1 };

// The set-up of a chapter, boss or guard battle, each of which has a request of its own.
struct Rp_Battle : StatusResponse<> {
    using EnemyMap = OrderedMap<int, std::shared_ptr<FighterBattleAttribute>>;

    // The class behind the pointer depends on the battle's mode: TDBattleInfo for tower defence,
    // otherwise NormalModeBattleInfo. Reading replaces the pointer, so a battle already handed out
    // isn't overwritten.
    std::shared_ptr<BattleInfo> newBattle;
    EnemyMap enemyInfoMap;  // enemies by an id that is only valid in this battle
    NetStrengInfo updateStrength;

    void Fields(PacketBody& body) override;
};

// The set-up of a new role's first battle, which has fewer fields than that of other battles.
struct Rp_DemoBattle : StatusResponse<> {
    // Always a NormalModeBattleInfo after reading, as this reply has no mode.
    std::shared_ptr<BattleInfo> newBattle;
    Rp_Battle::EnemyMap enemyInfoMap;

    void Fields(PacketBody& body) override;
};

struct Rp_BattleProgress : StatusResponse<> {
    int commonChapter = 0, nextCommonBattleIndex = 0, eliteChapter = 0, nextEliteBattleIndex = 0;
    void Fields(PacketBody& body) override {
        // Four 2-byte numbers, 8 bytes in all: chapter and next battle for the common chapters,
        // then the same for the elite ones.
        body(Short{commonChapter}, Short{nextCommonBattleIndex}, Short{eliteChapter}, Short{nextEliteBattleIndex});
    }
    void Apply() override;
};

struct Rp_Battle_Result : StatusResponse<BattleResultStatus> {
    BattleResult result{};
    std::optional<NetBattleAward> awardInfo;  // only sent after a victory
    // Tells whether updateProgress was in the packet. It is only read after a win, as is
    // isUpdateRecord.
    bool isUpdateProgress = false;
    NetBattleProgress updateProgress;
    bool isUpdateRecord = false;
    NetBattleRecord updateRecord;
    // Sent beside updateRecord, together with nextBuyDiamondCnt; Apply copies both into the
    // record.
    int battleBuyTimes = 0;
    int nextBuyDiamondCnt = 0;

    // Drops the award of the previous battle, since the object is reused.
    void ResetOptionalFields() override { awardInfo.reset(); }
    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_GetBattleRecord : StatusResponse<> {
    std::vector<NetBattleRecord> records;
    void Fields(PacketBody& body) override;
    void Apply() override;
};

struct Rp_WipeOutBattle : StatusResponse<> {
    std::vector<NetWipeBattleResult> wipeResultList;
    int lordCurExp = 0, lordCurLv = 0;
    int curGold = 0, curDiamond = 0;
    std::vector<NetItemInfo> updateItemList;
    NetStrengInfo updateStrength;
    bool isUpdateRecord = false;
    NetBattleRecord updateRecordInfo;

    void Fields(PacketBody& body) override;
};

struct Rp_BuyBattleCnt : StatusResponse<> {
    int curDiamond = 0, battleConfigId = 0, leftCnt = 0, leftBuyCnt = 0, nextDiamondCost = 0;
    void Fields(PacketBody& body) override {
        // The diamond values take 4 bytes and the three in between 2, so 4 + 2 + 2 + 2 + 4 = 14
        // bytes.
        body(curDiamond, Short{battleConfigId}, Short{leftCnt}, Short{leftBuyCnt}, nextDiamondCost);
    }
};

struct Rp_BossBattleInfo : PacketResponse {
    int leftBossBattleCnt = 0;
    std::vector<int> todayBossTypeList;
    // There is no status in this reply; the count comes first. ShortList sends the list's ints as
    // short numbers.
    void Fields(PacketBody& body) override { body(Short{leftBossBattleCnt}, ShortList{todayBossTypeList}); }
};

struct Rp_BossBattleResult : StatusResponse<BattleResultStatus> {
    BattleResult result{};
    // Empty unless the battle was won.
    std::optional<NetBattleAward> awardInfo;

    void ResetOptionalFields() override { awardInfo.reset(); }
    void Fields(PacketBody& body) override;
    void Apply() override;
};

// One guard battle in the list.
struct NetGuardBattle {
    int typeId = 0;
    int battleConfigId = 0;
    int status = 0;
};

struct Rp_GuardBattleInfo : StatusResponse<> {
    std::vector<NetGuardBattle> infoList;
    void ResetOptionalFields() override { infoList.clear(); }
    void Fields(PacketBody& body) override;
};

struct Rp_GuradBattleResult : StatusResponse<> {
    BattleResult result{};
    std::vector<NetChangeItemInfo> rewardList;
    void ResetOptionalFields() override { rewardList.clear(); }
    // Unlike the other results, this one has its reward list in the packet whatever the result is.
    void Fields(PacketBody& body) override { body(result, rewardList); }
};
