// Replies 2401 to 2408: survival mode.
#include "instruct_net/replies/Survival.h"

#include "player/UserInfo.h"

// Reads and writes the survival replies and, if the status is Success, hands their data to
// UserInfo::surviveManager. The info, award and revival replies share NetSurviveProgress, whose
// Apply is their common way to update the player's progress. The replies with the enemy, the fight
// and its result define no Apply here, so their data stays in the reply.
void Fields(PacketBody& body, NetSurviveProgress& progress) {
    body(progress.status, Short{progress.stage}, Short{progress.level});
}
// The caller supplies hasReward because the progress in the packet doesn't contain it: the info
// reply passes its own flag, the award reply false and the revival reply the current value.
void NetSurviveProgress::Apply(bool hasReward) const {
    UserInfo::surviveManager->UpdateProgress(status, stage, level, hasReward);
}

void Rp_SurviveInfo::Fields(PacketBody& body) {
    body.List(stages, [&](Stage& stage) {
        body(Short{stage.id});
        // The packet has no index for a level, so levels are numbered here. The counter starts
        // again at 0 for each stage: the third level of any stage gets 2.
        int index = 0;
        body.List(stage.levels, [&](SurviveLevelInfo& level) {
            body(Short{level.typeId}, level.anyTreasure);
            level.index = index++;
        });
    });
    body(progress, anyExtraReward, Short{resetCnt}, resetDiamondCost);
}
void Rp_SurviveInfo::Apply() {
    if (status != StandardStatus::Success) return;
    UserInfo::surviveManager->UpdateResetInfo(resetCnt, resetDiamondCost);
    std::vector<SurviveStageInfo> islands;
    // The size is taken before the new element is added, so it is the position of the stage: 0 for
    // the first, 1 for the second.
    for (const Stage& stage : stages) islands.emplace_back(stage.id, stage.levels, static_cast<int>(islands.size()));
    UserInfo::surviveManager->InitStageInfo(islands);
    // The progress names a stage and a level, so it is applied after the stages have been set.
    progress.Apply(anyExtraReward);
}
static const Registered<Rp_SurviveInfo> surviveInfo(ResponseInstruction::SurviveInfo_rp);

void Rp_SurviveAward::Apply() {
    if (status == StandardStatus::Success) progress.Apply(false);
}
static const Registered<Rp_SurviveAward> surviveAward(ResponseInstruction::SurviveAward_rp);

static const Registered<Rp_SurviveEnemyInfo> surviveEnemyInfo(ResponseInstruction::SurviveEnemyInfo_rp);

// Converts the health to a fraction of the maximum; 0 if the maximum is 0.
SurviveFighterInfo Rp_SurviveFightPrepare::Health::ToFighterInfo() const {
    // The casts keep the fraction: 30 of 120 gives 0.25, where a division of integers would give
    // 0. The last value is true once no health is left.
    return {id, maxHp > 0 ? static_cast<float>(hp) / static_cast<float>(maxHp) : 0, hp < 1};
}
void Rp_SurviveFightPrepare::Fields(PacketBody& body) {
    // The lord's health comes without an id, so lord.id keeps its default 0.
    body(lineup, lord.hp, lord.maxHp);
    body.List(fighters, [&](Health& fighter) { body(fighter.id, fighter.hp, fighter.maxHp); });
}
void Rp_SurviveFightPrepare::Apply() {
    if (status != StandardStatus::Success) return;
    OrderedMap<int, SurviveFighterInfo> fighterInfos;
    for (const Health& fighter : fighters) fighterInfos.Add(fighter.id, fighter.ToFighterInfo());
    UserInfo::surviveManager->curSurviveZhenRong.InitFromNet(lineup, lord.ToFighterInfo(), fighterInfos);
}
static const Registered<Rp_SurviveFightPrepare> surviveFightPrepare(ResponseInstruction::SurviveFightPrepare_rp);

void Rp_SurviveFight::Fields(PacketBody& body) {
    if (body.IsReading()) battleInfo = std::make_shared<ArenaBattleInfo>();
    // The player's squad and the enemy's go through different functions, since only the player's
    // can be wounded, so the two calls can't be swapped.
    ReadOrWriteWoundedSquad(body, battleInfo->userFighterAtrrList, battleInfo->userStrategy);
    ReadOrWriteFullHealthSquad(body, battleInfo->enemyFighterAttrList, battleInfo->enemyStrategy);
}
static const Registered<Rp_SurviveFight> surviveFight(ResponseInstruction::SurviveFight_rp);

void Rp_SurviveFightResult::Fields(PacketBody& body) {
    body(result);
    if (result == BattleResult::Win) body(awardInfo);
}
static const Registered<Rp_SurviveFightResult> surviveFightResult(ResponseInstruction::SurviveFightResult_rp);

void Rp_SurviveResetProgress::Fields(PacketBody& body) {
    // The class name is needed here: without it the function would call itself. The diamonds
    // follow the complete info data.
    Rp_SurviveInfo::Fields(body);
    body(userCurDiamond);
}
static const Registered<Rp_SurviveResetProgress> surviveResetProgress(ResponseInstruction::SurviveResetProgress_rp);

void Rp_SurviveRevival::Apply() {
    // This reply doesn't tell whether there is an extra reward, so the current flag is passed
    // back. A fixed false would lose a reward that is still open.
    if (status == StandardStatus::Success) progress.Apply(UserInfo::surviveManager->anyExtraReward);
}
static const Registered<Rp_SurviveRevival> surviveRevival(ResponseInstruction::SurviveRevival_rp);
