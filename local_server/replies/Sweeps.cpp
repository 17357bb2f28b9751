// Request 1140: sweeps, which win battles again without a fight.
#include "BattleRewards.h"
#include "replies/Chapters.h"
#include "replies/Guard.h"
#include "replies/SpecialBattles.h"
#include "replies/Stamina.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int SweepTicketId = 311, TicketPriceParameter = 98, MaxSweepsAtOnce = 10;

// A player without enough tickets pays diamonds for all sweeps, and keeps his tickets.
void PaySweeps(const Request& request, int times) {
    Role& role = *request.role;
    if (role.ItemCount(SweepTicketId) >= times)
        role.PayItem(SweepTicketId, times);
    else
        role.PayItem(Diamond, times * request.world.tables.FindGameParameter(TicketPriceParameter).Int("datanum"));
}

}  // namespace

static const Reply sweepBattle(1140, [](Request& request, Body& body) {
    Role& role = *request.role;
    // The client picks the count freely, so it is checked before it is multiplied into any cost or
    // reward.
    const int battleId = request.Int("battleConfigId"), times = request.Int("swipeCnt");
    const Row& battle = FindBattle(request.world, battleId);
    // From 1 to 10 sweeps pass; zero or a negative number would otherwise turn the costs below
    // into nothing or into a gain.
    if (times < 1 || times > MaxSweepsAtOnce || !battle.Int("canSaoDang")) Refuse("无法扫荡");
    const bool isChapterBattle = IsChapterBattle(battle), isGuardBattle = battle.Int("battleType") == GuardBattle;
    // These checks come before PaySweeps, so a request that they refuse has cost no tickets or
    // diamonds.
    if (isChapterBattle) CheckSweeps(request, battle, times);
    if (!isChapterBattle && role.level < battle.Int("saoDangLvRequire")) Refuse("主公等级不足");
    if (IsSpecialBattle(battle)) CheckSpecialBattle(request, battle, times);
    if (isGuardBattle) CheckGuardSweep(request, battle, times);
    CheckStamina(request, times * battle.Int("strengthCost"));
    PaySweeps(request, times);
    const BattleRewards rewards = isGuardBattle ? WaveRewards(battle, 1, 1) : RollBattleRewards(request, battle, times);
    GiveRewardsAndExp(request, body, battle, times, rewards, {});  // no heroes take part, so none gains experience
    // Tells the client whether a battle record follows at the end of the reply; it must agree with
    // the early return below.
    body.Short(isChapterBattle);
    AddBattleTaskProgress(request, battle, times);
    if (IsSpecialBattle(battle)) AddSpecialBattleWins(request, battle, times);
    if (isGuardBattle) {
        role.PayItem(GuardPass, 1);
        RecordGuardBattleVictory(request, battle, request.world.Today());
    }
    if (!isChapterBattle) return;
    // Sweeps use up the same daily attempts that are counted per battle: after 2 attempts, 3
    // sweeps make 5. They are added before the record is written, so that the record can't be
    // built from the old count.
    request.Daily<DailyChapterData>().usedAttemptsByBattle[battleId] += times;
    WriteBattleRecord(request, body, battleId);
});

}  // namespace local_server
