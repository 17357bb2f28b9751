// Request 1140: sweeps, which win battles again without a fight.
#include <algorithm>

#include "BattleAward.h"
#include "replies/Chapters.h"
#include "replies/Guard.h"
#include "replies/SpecialBattles.h"
#include "replies/Stamina.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int Ticket = 311, TicketPrice = 98, MostAtOnce = 10;

// A player without enough tickets pays diamonds for all sweeps, and his remaining tickets are used up as well.
void PaySweeps(const Request& request, int times) {
    Role& role = *request.role;
    const int tickets = role.Count(Ticket);
    if (tickets < times) role.Pay(Diamond, times * request.world.tables.Parameter(TicketPrice).Int("datanum"));
    role.Pay(Ticket, std::min(tickets, times));
}

}  // namespace

static const Reply sweep(1140, [](Request& request, Body& body) {
    Role& role = *request.role;
    const int battleId = request.Int("battleConfigId"), times = request.Int("swipeCnt");
    const Row& battle = BattleRow(request.world, battleId);
    if (times < 1 || times > MostAtOnce || !battle.Int("canSaoDang")) Refuse("无法扫荡");
    const bool isOfChapter = IsOfChapter(battle), isGuard = battle.Int("battleType") == GuardBattle;
    if (isOfChapter) CheckSweeps(request, battle, times);
    if (!isOfChapter && role.level < battle.Int("saoDangLvRequire")) Refuse("主公等级不足");
    if (IsSpecial(battle)) CheckSpecialBattle(request, battle, times);
    if (isGuard) CheckGuardBattle(request, battle, times);
    CheckStamina(request, times * battle.Int("strengthCost"));
    PaySweeps(request, times);
    const BattleRewards rewards = isGuard ? RewardsOfWaves(battle, 1, 1) : DrawBattleRewards(request, battle, times);
    GiveAward(request, body, battle, times, rewards, {});  // no heroes take part, so none gains experience
    body.Short(isOfChapter);
    CountWonBattle(request, battle, times);
    if (IsSpecial(battle)) CountSpecialBattle(request, battle, times);
    if (isGuard) {
        role.Pay(GuardPass, 1);
        WinGuardBattle(request, battle, request.world.Today());
    }
    if (!isOfChapter) return;
    request.Daily<ChaptersDay>().fought[battleId] += times;
    WriteBattleRecord(request, body, battleId);
});

}  // namespace local_server
