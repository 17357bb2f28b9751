// Battles of a player against the stages of the game's tables: their start and their rewards.
#include <algorithm>
#include <set>

#include "BattleSetup.h"
#include "PendingBattle.h"
#include "replies/Chapters.h"
#include "replies/SpecialBattles.h"
#include "replies/Stamina.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

constexpr int FirstWinDiamonds = 10;

// The current battle of a role.
struct CurrentBattle {
    // A target of 0 means that no battle is waiting for its result.
    PendingBattle fight;  // `fight.target` is a battle id
    Lineup lineup;
    // Rolled when the battle starts and handed out when it is won, so the setup and the result use
    // the same rewards.
    BattleRewards rewards;
};

// The battles that a role has won. The first victory in a battle brings diamonds.
struct WonBattles {
    std::set<int> battleIds;
};

// Prepares the battle in a local CurrentBattle, which replaces the role's stored one only in the
// last step. A request refused by the level or stamina check therefore leaves the previous battle
// as it was.
void StartStageBattle(Request& request, Body& body, const Row& battle) {
    if (request.role->level < battle.Int("lvRequire")) Refuse("主公等级不足");
    CheckStamina(request, battle.Int("strengthCost"));
    const int battleId = battle.Int("typeID");
    CurrentBattle newBattle{.lineup = ReadLineup(request), .rewards = RollBattleRewards(request, battle)};
    // An entry in either record withholds the diamonds. They must be set before WriteBattleSetup,
    // which gets the same rewards that are stored for the end of the battle.
    if (!request.role->Of<WonBattles>().battleIds.contains(battleId) &&
        !request.role->Of<Chapters>().starsByBattle.contains(battleId))
        newBattle.rewards.diamonds = FirstWinDiamonds;
    request.role->lineup = newBattle.lineup;
    WriteBattleSetup(request, body, battle, newBattle.lineup, newBattle.rewards);
    newBattle.fight.StartBattle(request.world, battleId);
    request.role->Of<CurrentBattle>() = std::move(newBattle);
}

// The reply varies in length: progress follows only a first victory, and the battle and chapter
// records follow only if the battle can be repeated, each after the flag that announces it.
void UpdateBattleRecords(Request& request, Body& body, const Row& battle, bool startedToday) {
    const int battleId = battle.Int("typeID");
    // Must run before WriteProgress, which sends the position that this call has just moved.
    const bool isFirstVictory = AdvanceProgress(request, battle);
    body.Short(isFirstVictory);
    if (isFirstVictory) WriteProgress(request, body, static_cast<BattleType>(battle.Int("battleType")));
    const bool canRepeat = battle.Int("canRepeat") != 0;
    body.Short(canRepeat);
    if (!canRepeat) return;
    int& stars = request.role->Of<Chapters>().starsByBattle[battleId];
    // Keeps the best result and limits the client's number to 1 to 3. A stored 3 stays 3 after a
    // win with 2, and a getStar of 0 on a new entry gives 1.
    stars = std::max(stars, std::clamp(request.Int("getStar"), 1, MaxStars));
    // A battle begun before the day changed isn't charged to the new day. The count must rise
    // before WriteBattleRecord, which sends the attempts left.
    if (startedToday) ++request.Daily<DailyChapterData>().usedAttemptsByBattle[battleId];
    WriteBattleRecord(request, body, battleId);
    WriteChapter(request, body, battle.Int("chapterID"));
}

// Chapter and special battles share the one CurrentBattle, so the caller says which kind its
// request may finish. A loss brings no rewards and uses up no attempt.
void EndStageBattle(Request& request, Body& body, bool isChapterBattle) {
    auto& [fight, lineup, rewards] = request.role->Of<CurrentBattle>();
    if (fight.target == 0) return fight.ResendReply(body);
    const Row& battle = FindBattle(request.world, fight.target);
    if (IsChapterBattle(battle) != isChapterBattle) Refuse("没有进行中的战斗");
    const bool won = request.Int("battleResult") == Win;
    body.Short(won ? Win : Lose);
    if (won) {
        const bool startedToday = fight.day == request.world.Today();
        // Takes the heroes stored at the start, since the role's own lineup may have changed
        // during the battle.
        GiveRewardsAndExp(request, body, battle, 1, rewards, lineup.heroes);
        if (isChapterBattle) UpdateBattleRecords(request, body, battle, startedToday);
        if (!isChapterBattle && startedToday) AddSpecialBattleWins(request, battle);
        AddBattleTaskProgress(request, battle);
        request.role->Of<WonBattles>().battleIds.insert(fight.target);
    }
    fight.StoreResultReply(body);
}

}  // namespace

static const Reply beginChapterBattle(1108, [](Request& request, Body& body) {
    const Row& battle = FindBattle(request.world, request.Int("battleTypeId"));
    if (!IsChapterBattle(battle)) Refuse("没有这场战役");
    CheckChapterBattle(request, battle);
    StartStageBattle(request, body, battle);
});

static const Reply endChapterBattle(1110, [](Request& request, Body& body) { EndStageBattle(request, body, true); });

static const Reply beginSpecialBattle(1142, [](Request& request, Body& body) {
    const Row& battle = FindBattle(request.world, request.Int("battleConfigId"));
    // An id without a row in the table gives empty cells; the type named by the client must also
    // match the row.
    if (battle.cells.empty() || battle.Int("battleType") != request.Int("battleType")) Refuse("没有这场战役");
    if (!IsSpecialBattle(battle)) Refuse("没有这场战役");
    CheckSpecialBattle(request, battle);
    StartStageBattle(request, body, battle);
});

static const Reply endSpecialBattle(1143, [](Request& request, Body& body) { EndStageBattle(request, body, false); });

}  // namespace local_server
