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

constexpr int DiamondsOfFirstWin = 10;

// The current battle of a role.
struct Battle {
    PendingBattle fight;  // `fight.target` is a battle id
    Lineup lineup;
    BattleRewards rewards;
};

// The battles that a role has won. The first victory in a battle brings diamonds.
struct Won {
    std::set<int> battles;
};

void Begin(Request& request, Body& body, const Row& battle) {
    if (request.role->level < battle.Int("lvRequire")) Refuse("主公等级不足");
    CheckStamina(request, battle.Int("strengthCost"));
    const int battleId = battle.Int("typeID");
    Battle begun{.lineup = ReadLineup(request), .rewards = DrawBattleRewards(request, battle)};
    if (!request.role->Of<Won>().battles.contains(battleId) && !request.role->Of<Chapters>().stars.contains(battleId))
        begun.rewards.diamonds = DiamondsOfFirstWin;
    if (IsOfChapter(battle)) request.role->lineup = begun.lineup;
    WriteBattleSetup(request, body, battle, begun.lineup, begun.rewards);
    begun.fight.Begin(request.world, battleId);
    request.role->Of<Battle>() = std::move(begun);
}

void WriteRecords(Request& request, Body& body, const Row& battle, bool isOfToday) {
    const int battleId = battle.Int("typeID");
    const bool advanced = AdvanceProgress(request, battle);
    body.Short(advanced);
    if (advanced) WriteProgress(request, body, static_cast<BattleType>(battle.Int("battleType")));
    const bool canRepeat = battle.Int("canRepeat") != 0;
    body.Short(canRepeat);
    if (!canRepeat) return;
    int& stars = request.role->Of<Chapters>().stars[battleId];
    stars = std::max(stars, std::clamp(request.Int("getStar"), 1, AllStars));
    if (isOfToday) ++request.Daily<ChaptersDay>().fought[battleId];
    WriteBattleRecord(request, body, battleId);
    WriteChapter(request, body, battle.Int("chapterID"));
}

void End(Request& request, Body& body, bool ofChapter) {
    auto& [fight, lineup, rewards] = request.role->Of<Battle>();
    if (fight.target == 0) return fight.ResendReply(body);
    const Row& battle = BattleRow(request.world, fight.target);
    if (IsOfChapter(battle) != ofChapter) Refuse("没有进行中的战斗");
    const bool won = request.Int("battleResult") == Win;
    body.Short(won ? Win : Lose);
    if (won) {
        const bool isOfToday = fight.day == request.world.Today();
        GiveAward(request, body, battle, 1, rewards, lineup.heroes);
        if (ofChapter) WriteRecords(request, body, battle, isOfToday);
        if (!ofChapter && isOfToday) CountSpecialBattle(request, battle);
        CountWonBattle(request, battle);
        request.role->Of<Won>().battles.insert(fight.target);
    }
    fight.End(body);
}

}  // namespace

static const Reply beginChapterBattle(1108, [](Request& request, Body& body) {
    const Row& battle = BattleRow(request.world, request.Int("battleTypeId"));
    if (!IsOfChapter(battle)) Refuse("没有这场战役");
    CheckChapterBattle(request, battle);
    Begin(request, body, battle);
});

static const Reply endChapterBattle(1110, [](Request& request, Body& body) { End(request, body, true); });

static const Reply beginSpecialBattle(1142, [](Request& request, Body& body) {
    const Row& battle = BattleRow(request.world, request.Int("battleConfigId"));
    if (battle.cells.empty() || battle.Int("battleType") != request.Int("battleType")) Refuse("没有这场战役");
    if (!IsSpecial(battle)) Refuse("没有这场战役");
    CheckSpecialBattle(request, battle);
    Begin(request, body, battle);
});

static const Reply endSpecialBattle(1143, [](Request& request, Body& body) { End(request, body, false); });

}  // namespace local_server
