// Replies 2401 to 2408: survival mode.
#include "instruct_net/replies/Survival.h"

#include "player/UserInfo.h"

void Fields(PacketBody& body, NetSurviveProgress& progress) {
    body(progress.status, Short{progress.stage}, Short{progress.level});
}
void NetSurviveProgress::Apply(bool reward) const {
    UserInfo::surviveManager->UpdateProgress(status, stage, level, reward);
}

void Rp_SurviveInfo::Fields(PacketBody& body) {
    body.List(stages, [&](Stage& stage) {
        body(Short{stage.id});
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
    std::vector<SurviveStageInfo> told;
    for (const Stage& stage : stages) told.emplace_back(stage.id, stage.levels, static_cast<int>(told.size()));
    UserInfo::surviveManager->InitStageInfo(told);
    progress.Apply(anyExtraReward);
}
static const Registered<Rp_SurviveInfo> surviveInfo(ResponseInstruction::SurviveInfo_rp);

void Rp_SurviveAward::Apply() {
    if (status == StandardStatus::Success) progress.Apply(false);
}
static const Registered<Rp_SurviveAward> surviveAward(ResponseInstruction::SurviveAward_rp);

static const Registered<Rp_SurviveEnemyInfo> surviveEnemyInfo(ResponseInstruction::SurviveEnemyInfo_rp);

// Converts the health to a fraction of the maximum; 0 if the maximum is 0.
SurviveFighterInfo Rp_SurviveFightPrepare::Health::Told() const {
    return {id, maxHp > 0 ? static_cast<float>(hp) / static_cast<float>(maxHp) : 0, hp < 1};
}
void Rp_SurviveFightPrepare::Fields(PacketBody& body) {
    body(lineup, lord.hp, lord.maxHp);
    body.List(fighters, [&](Health& fighter) { body(fighter.id, fighter.hp, fighter.maxHp); });
}
void Rp_SurviveFightPrepare::Apply() {
    if (status != StandardStatus::Success) return;
    OrderedMap<int, SurviveFighterInfo> told;
    for (const Health& fighter : fighters) told.Add(fighter.id, fighter.Told());
    UserInfo::surviveManager->curSurviveZhenRong.InitFromNet(lineup, lord.Told(), told);
}
static const Registered<Rp_SurviveFightPrepare> surviveFightPrepare(ResponseInstruction::SurviveFightPrepare_rp);

void Rp_SurviveFight::Fields(PacketBody& body) {
    if (body.IsReading()) battleInfo = std::make_shared<ArenaBattleInfo>();
    WoundedSquad(body, battleInfo->userFighterAtrrList, battleInfo->userStrategy);
    Squad(body, battleInfo->enemyFighterAttrList, battleInfo->enemyStrategy);
}
static const Registered<Rp_SurviveFight> surviveFight(ResponseInstruction::SurviveFight_rp);

void Rp_SurviveFightResult::Fields(PacketBody& body) {
    body(result);
    if (result == BattleResult::Win) body(awardInfo);
}
static const Registered<Rp_SurviveFightResult> surviveFightResult(ResponseInstruction::SurviveFightResult_rp);

void Rp_SurviveResetProgress::Fields(PacketBody& body) {
    Rp_SurviveInfo::Fields(body);
    body(userCurDiamond);
}
static const Registered<Rp_SurviveResetProgress> surviveResetProgress(ResponseInstruction::SurviveResetProgress_rp);

void Rp_SurviveRevival::Apply() {
    if (status == StandardStatus::Success) progress.Apply(UserInfo::surviveManager->anyExtraReward);
}
static const Registered<Rp_SurviveRevival> surviveRevival(ResponseInstruction::SurviveRevival_rp);
