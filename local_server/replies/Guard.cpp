// Requests 1501 to 1503: guard battles.
#include "replies/Guard.h"

#include <algorithm>
#include <map>

#include "Armies.h"
#include "BattleSetup.h"
#include "PendingBattle.h"
#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// Lists the guard battles with their status, starts one and settles its result. The begin request
// stores the battle and its already rewarded waves with the role, and the end request works from
// that stored state, so it needs a begin before it. Victories are recorded twice: by day, which
// blocks a repeat, and for the role, which unlocks harder battles and sweeps.
enum GuardStatus { CanFight = 0, Complete = 1, Locked = 2 };
constexpr int WaveMode = 2;

const DailyTask guardBattleTask(TaskKind::GuardBattles);
const Guide guardBattleGuide(17);

struct DailyGuardData {
    std::set<int> battleIdsWonToday;
    std::map<int, int> rewardedWavesByBattle;  // number of waves already rewarded in today's lost battles, by battle id
};

struct CurrentGuardBattle {
    PendingBattle fight;        // `fight.target` is a battle id
    int rewardedWaveCount = 0;  // number of waves that earlier battles of that day were already rewarded for
};

const Table& GuardRows(const Request& request) {
    return request.world.tables.Get("guardBattleConfig", "typeId");
}

// A victory of today takes precedence over the locks. Otherwise all guard battles of lower
// difficulty must have been won on some day, and the level must suffice: difficulty 3 needs those
// of 1 and 2, but battles of equal difficulty don't block each other.
GuardStatus FindGuardStatus(const Request& request, const Row& guard) {
    const int battleId = guard.Int("battleConfigId"), difficulty = guard.Int("diffculty");
    if (request.Daily<DailyGuardData>().battleIdsWonToday.contains(battleId)) return Complete;
    const auto& won = request.role->Of<WonGuardBattles>().wonBattleIds;
    for (const auto& [id, other] : GuardRows(request))
        if (other.Int("diffculty") < difficulty && !won.contains(other.Int("battleConfigId"))) return Locked;
    return request.role->level < FindBattle(request.world, battleId).Int("lvRequire") ? Locked : CanFight;
}

// The table row of a guard battle; an empty row if the battle isn't a guard battle.
const Row& FindGuardRow(const Request& request, int battleId) {
    // Static, because the function returns a reference that must outlive the call.
    static const Row emptyRow;
    for (const auto& [id, guard] : GuardRows(request))
        if (guard.Int("battleConfigId") == battleId) return guard;
    return emptyRow;
}

const Row& FindWaveModeRow(const Request& request, int battleId) {
    return request.world.tables.Find("battleMode2_Config", "modeID", FindGuardRow(request, battleId).Int("typeId"));
}

}  // namespace

// Only checks for the pass; the caller has to take it. More than one time is refused because a
// victory completes the battle for the day.
void CheckGuardBattle(const Request& request, const Row& battle, int times) {
    const Row& guard = FindGuardRow(request, battle.Int("typeID"));
    if (guard.cells.empty()) Refuse("没有这场战役");
    const GuardStatus status = FindGuardStatus(request, guard);
    if (status == Complete || times > 1) Refuse("今天已经守住了这座城池");
    if (status == Locked) Refuse("请先通关前面的守城战");
    if (request.role->ItemCount(GuardPass) < 1) Refuse("守城令不足");
}

// As the check above refuses a battle already won today, the victory required here comes from an
// earlier day.
void CheckGuardSweep(const Request& request, const Row& battle, int times) {
    CheckGuardBattle(request, battle, times);
    if (!request.role->Of<WonGuardBattles>().wonBattleIds.contains(battle.Int("typeID")))
        Refuse("亲自守住这座城池后，才能扫荡");
}

void RecordGuardBattleVictory(const Request& request, const Row& battle, int day) {
    const int battleId = battle.Int("typeID");
    // A battle that ends after its day is over doesn't use up the new day, but still counts for
    // unlocking.
    if (day == request.world.Today()) request.Daily<DailyGuardData>().battleIdsWonToday.insert(battleId);
    request.role->Of<WonGuardBattles>().wonBattleIds.insert(battleId);
}

BattleRewards WaveRewards(const Row& battle, int completed, int totalWaves, int paid) {
    const auto shareOfNewWaves = [&](int total) {
        // Subtracts two rounded totals instead of rounding a share per wave, so that partial
        // rewards add up to the full amount. With 100 gold and 3 waves, the waves bring 33, 33 and
        // 34. The maximum avoids a division by zero.
        return total * completed / std::max(totalWaves, 1) - total * paid / std::max(totalWaves, 1);
    };
    BattleRewards rewards{.gold = shareOfNewWaves(battle.Int("gold"))};
    // Small counts can round to nothing: one item over 3 waves gives 1 * 2 / 3 = 0 after two
    // waves, and is left out.
    for (const auto& [item, count] : battle.Pairs("dropItem"))
        if (shareOfNewWaves(count) > 0) rewards.items.emplace_back(item, shareOfNewWaves(count));
    return rewards;
}

static const Reply guardBattles(1501, [](Request& request, Body& body) {
    body.List(GuardRows(request), [&](const auto& row) {
        body.Short(row.first).Short(row.second.Int("battleConfigId")).Short(FindGuardStatus(request, row.second));
    });
});

static const Reply beginGuardBattle(1502, [](Request& request, Body& body) {
    const Row& battle = FindBattle(request.world, request.Int("battleConfigId"));
    const int battleId = battle.Int("typeID");
    auto& [fight, rewardedWaves] = request.role->Of<CurrentGuardBattle>();
    const bool isNewBattle = !fight.IsRestart(request.world, battleId);
    // A restart skips the checks and the payment, since the pass was taken when the battle first
    // began.
    if (isNewBattle) CheckGuardBattle(request, battle);
    const Lineup lineup = ReadAttackLineup(request);
    WriteSetupWithoutEnemies(request, body, battle, lineup, {});
    body.Short(WaveMode).Short(FindWaveModeRow(request, battleId).Int("modeID"));
    request.role->lineup = lineup;
    if (isNewBattle) request.role->PayItem(GuardPass, 1);
    fight.StartBattle(request.world, battleId, isNewBattle);
    // A battle without an entry for today gets 0 here. A restart keeps the number from the first
    // start.
    if (isNewBattle) rewardedWaves = request.Daily<DailyGuardData>().rewardedWavesByBattle[battleId];
});

static const Reply endGuardBattle(1503, [](Request& request, Body& body) {
    auto& [fight, rewardedWaves] = request.role->Of<CurrentGuardBattle>();
    // Without an open battle, the stored reply is sent again and nothing is rewarded twice.
    if (fight.target == 0) return fight.ResendReply(body);
    const Row& battle = FindBattle(request.world, fight.target);
    const int totalWaves = static_cast<int>(FindWaveModeRow(request, fight.target).Ints("waveIDSequence").size());
    const bool won = request.Int("battleResult") == Win;
    // The client's wave count matters only in a defeat, and is capped below the total so that a
    // defeat can't earn the full reward.
    const int completed = won ? totalWaves : std::clamp(request.Int("completeWaves"), 0, totalWaves - 1);
    // A victory is rewarded for all waves, a defeat only for completed waves that no earlier defeat of the day was
    // rewarded for.
    const int paid = won ? 0 : std::min(completed, rewardedWaves);
    // Keeps the highest count: after 3 rewarded waves, a defeat with 2 leaves 3, so the third wave
    // isn't paid again later.
    if (!won && fight.day == request.world.Today())
        request.Daily<DailyGuardData>().rewardedWavesByBattle[fight.target] = std::max(completed, rewardedWaves);
    // In that example both completed and paid are 2, so the reward is zero rather than negative.
    const BattleRewards rewards = WaveRewards(battle, completed, totalWaves, paid);
    std::vector<ItemChange> gainedItems = request.role->GainItems(rewards.items);
    if (rewards.gold > 0) gainedItems.insert(gainedItems.begin(), request.role->GainItem(Gold, rewards.gold));
    body.Short(won ? Win : Lose);
    WriteItemChanges(body, gainedItems);
    if (won) {
        RecordGuardBattleVictory(request, battle, fight.day);
        AddBattleTaskProgress(request, battle);
    }
    // Comes last because the stored reply must contain the whole body.
    fight.StoreResultReply(body);
});

}  // namespace local_server
