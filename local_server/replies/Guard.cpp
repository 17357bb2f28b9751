// Requests 1501 to 1503: guard battles.
#include "replies/Guard.h"

#include <algorithm>
#include <map>
#include <set>

#include "Armies.h"
#include "BattleSetup.h"
#include "PendingBattle.h"
#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

enum GuardStatus { CanFight = 0, Complete = 1, Locked = 2 };
constexpr int WaveMode = 2;

const DailyTask guardTask(TaskKind::GuardBattles);
const Guide guardOpens(17);

struct Guarded {
    std::set<int> won;  // ids of guard battles that the role has ever won
};
struct GuardDay {
    std::set<int> won;
    std::map<int, int> paidWaves;  // number of waves already rewarded in today's lost battles, by battle id
};

struct Defence {
    PendingBattle fight;  // `fight.target` is a battle id
    int paidWaves = 0;    // number of waves that earlier battles of that day were already rewarded for
};

const Table& GuardRows(const Request& request) {
    return request.world.tables.Get("guardBattleConfig", "typeId");
}

GuardStatus StatusOf(const Request& request, const Row& guard) {
    const int battleId = guard.Int("battleConfigId"), difficulty = guard.Int("diffculty");
    if (request.Daily<GuardDay>().won.contains(battleId)) return Complete;
    const auto& won = request.role->Of<Guarded>().won;
    for (const auto& [id, other] : GuardRows(request))
        if (other.Int("diffculty") < difficulty && !won.contains(other.Int("battleConfigId"))) return Locked;
    return request.role->level < BattleRow(request.world, battleId).Int("lvRequire") ? Locked : CanFight;
}

// The table row of a guard battle; an empty row if the battle isn't a guard battle.
const Row& GuardOf(const Request& request, int battleId) {
    static const Row none;
    for (const auto& [id, guard] : GuardRows(request))
        if (guard.Int("battleConfigId") == battleId) return guard;
    return none;
}

const Row& ModeOf(const Request& request, int battleId) {
    return request.world.tables.Find("battleMode2_Config", "modeID", GuardOf(request, battleId).Int("typeId"));
}

}  // namespace

void CheckGuardBattle(const Request& request, const Row& battle, int times) {
    const Row& guard = GuardOf(request, battle.Int("typeID"));
    if (guard.cells.empty()) Refuse("没有这场战役");
    const GuardStatus status = StatusOf(request, guard);
    if (status == Complete || times > 1) Refuse("今天已经守住了这座城池");
    if (status == Locked) Refuse("请先通关前面的守城战");
    if (request.role->Count(GuardPass) < 1) Refuse("守城令不足");
}

void WinGuardBattle(const Request& request, const Row& battle, int day) {
    const int battleId = battle.Int("typeID");
    if (day == request.world.Today()) request.Daily<GuardDay>().won.insert(battleId);
    request.role->Of<Guarded>().won.insert(battleId);
}

BattleRewards RewardsOfWaves(const Row& battle, int completed, int all, int paid) {
    const auto share = [&](int whole) {
        return whole * completed / std::max(all, 1) - whole * paid / std::max(all, 1);
    };
    BattleRewards rewards{.gold = share(battle.Int("gold"))};
    for (const auto& [item, count] : battle.Pairs("dropItem"))
        if (share(count) > 0) rewards.items.emplace_back(item, share(count));
    return rewards;
}

static const Reply guardBattles(1501, [](Request& request, Body& body) {
    body.List(GuardRows(request), [&](const auto& row) {
        body.Short(row.first).Short(row.second.Int("battleConfigId")).Short(StatusOf(request, row.second));
    });
});

static const Reply beginGuardBattle(1502, [](Request& request, Body& body) {
    const Row& battle = BattleRow(request.world, request.Int("battleConfigId"));
    const int battleId = battle.Int("typeID");
    auto& [fight, paidWaves] = request.role->Of<Defence>();
    const bool isNew = !fight.IsBegunAgain(request.world, battleId);
    if (isNew) CheckGuardBattle(request, battle);
    const Lineup lineup = ReadAttackers(request);
    WriteBattleHead(request, body, battle, lineup, {});
    body.Short(WaveMode).Short(ModeOf(request, battleId).Int("modeID"));
    request.role->lineup = lineup;
    if (isNew) request.role->Pay(GuardPass, 1);
    fight.Begin(request.world, battleId, isNew);
    if (isNew) paidWaves = request.Daily<GuardDay>().paidWaves[battleId];
});

static const Reply endGuardBattle(1503, [](Request& request, Body& body) {
    auto& [fight, paidWaves] = request.role->Of<Defence>();
    if (fight.target == 0) return fight.ResendReply(body);
    const Row& battle = BattleRow(request.world, fight.target);
    const int all = static_cast<int>(ModeOf(request, fight.target).Ints("waveIDSequence").size());
    const bool won = request.Int("battleResult") == Win;
    const int completed = won ? all : std::clamp(request.Int("completeWaves"), 0, all - 1);
    // A victory is rewarded for all waves, a defeat only for completed waves that no earlier defeat of the day was
    // rewarded for.
    const int paid = won ? 0 : std::min(completed, paidWaves);
    if (!won && fight.day == request.world.Today())
        request.Daily<GuardDay>().paidWaves[fight.target] = std::max(completed, paidWaves);
    const BattleRewards rewards = RewardsOfWaves(battle, completed, all, paid);
    std::vector<Change> gains = request.role->Gain(rewards.items);
    if (rewards.gold > 0) gains.insert(gains.begin(), request.role->Gain(Gold, rewards.gold));
    body.Short(won ? Win : Lose);
    WriteChanges(body, gains);
    if (won) {
        WinGuardBattle(request, battle, fight.day);
        CountWonBattle(request, battle);
    }
    fight.End(body);
});

}  // namespace local_server
