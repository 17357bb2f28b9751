// Replies 2127 to 2138: the arena.
#include "instruct_net/replies/Arena.h"

#include "app/EngineUtils.h"

void Rp_StartArenaBattle::Fields(PacketBody& body) {
    body(status, cdToNextBattle, Short{leftArenaCnt});
    // Stamped before the status check, so that the cooldown of a refused battle also has the time
    // to which it relates.
    recordTime = EngineUtils::GetTimeNow();
    if (status != ArenaBattleStatus::Success) return;
    // Each successful reply gets a new object, so holders of the previous battle's pointer keep
    // their data. When writing, battleInfo must already be set.
    if (body.IsReading()) battleInfo = std::make_shared<ArenaBattleInfo>();
    body(*battleInfo);
}
// The static object exists for its constructor, which ties the struct to its instruct. A new reply
// type needs such a line, or ResponseMap won't find it.
static const Registered<Rp_StartArenaBattle> startArenaBattle(ResponseInstruction::StartArenaBattle_rp);

static const Registered<Rp_SaveArenaStrategy> saveArenaStrategy(ResponseInstruction::SaveArenaStrategy_rp);
static const Registered<Rp_SaveArenaZhenRong> saveArenaZhenRong(ResponseInstruction::SaveArenaZhenRong_rp);
static const Registered<Rp_RefreshArenaTarget> refreshArenaTarget(ResponseInstruction::RefreshArenaTarget_rp);

void Rp_ArenaBattleResult::Fields(PacketBody& body) {
    body(result);
    // The ranks and the award follow only after a win; otherwise this method leaves them as they
    // were, so check result first.
    if (result == BattleResult::Win) body(userCurRank, recordMaxRank, awardInfo);
}
static const Registered<Rp_ArenaBattleResult> arenaBattleResult(ResponseInstruction::ArenaBattleResult_rp);

static const Registered<Rp_ArenaBattleInfo> arenaBattleInfo(ResponseInstruction::ArenaBattleInfo_rp);

void Rp_GetArenaStrategy::Fields(PacketBody& body) {
    // Passes over the strategy in the body, then supplies a default one, so curStrategy isn't null
    // once this has run.
    SkipStrategy(body);
    curStrategy = std::make_shared<BattleStrategy>();
}
static const Registered<Rp_GetArenaStrategy> arenaStrategy(ResponseInstruction::GetArenaStrategy_rp);

static const Registered<Rp_CheckPlayerArenaZhenRong> playerLineup(ResponseInstruction::CheckPlayerArenaZhenRong_rp);
static const Registered<Rp_CheckArenaRankList> arenaRankList(ResponseInstruction::CheckArenaRankList_rp);
static const Registered<Rp_CheckArenaZhenRong> arenaLineup(ResponseInstruction::CheckArenaZhenRong_rp);
static const Registered<Rp_BuyArenaCnt> buyArenaCnt(ResponseInstruction::BuyArenaCnt_rp);
static const Registered<Rp_ResetArenaCd> resetArenaCd(ResponseInstruction::ResetArenaCd_rp);
