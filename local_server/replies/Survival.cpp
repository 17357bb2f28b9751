// Survival mode: seven islands with three levels each. Health and mana carry over from battle to battle.
#include "replies/Survival.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "Armies.h"
#include "BattleRewards.h"
#include "BattleSetup.h"
#include "Lords.h"
#include "PendingBattle.h"
#include "Records.h"
#include "replies/Formation.h"
#include "replies/Guides.h"
#include "replies/Mails.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// The client receives these numbers. A failed run can go on after a revival; a completed one can
// only be reset.
enum Status { InProgress = 0, Completed = 1, Failed = 2 };

constexpr int LevelsPerIsland = 3, FirstEnemyId = 200000;
constexpr int ResetPrice = 100, VipLevelForSecondReset = 3;
constexpr int RevivalItem = 312, RevivalPriceParameter = 39;  // item id; id of the game parameter with its price
constexpr int TreasureItems[] = {391, 392, 393, 394}, TreasureMailType = 20;

// The defaults describe an unhurt fighter, so a hero without an entry in `SurvivalRun::heroes`
// counts as alive and healthy.
struct FighterCondition {
    float health = 1;
    bool isDead = false;
};

// A role's run through the seven islands of survival mode on one day.
struct SurvivalRun {
    int level = 0;          // the player's level when the run started; 0 before that
    int wonLevelCount = 0;  // number of levels won on all islands
    Status status = InProgress;
    bool hasUnclaimedTreasure = false;  // the reward of the level that was won last is still unclaimed
    FighterCondition lord;
    std::map<int, FighterCondition> heroes;
    int mana = -1;  // -1: the lord still has his initial mana
    Lineup lineup;
    int resetCount = 0;
};

struct SurvivalRecord {
    // Day of `survivalRun`; 0 if the role has never had one.
    int day = 0;
    SurvivalRun survivalRun;
    PendingBattle fight;   // `fight.target` is the number of the level
    Lineup initialLineup;  // the lineup that was chosen last while all heroes were alive; each run starts with it
};

int IslandCount(const Request& request) {
    return static_cast<int>(request.world.tables.Get("SurviveStageConfig", "stageID").size());
}

// The item is drawn at the moment of claiming or mailing and isn't stored before. The currency
// grows with each finished island: 80 after 3 wins, 60 + 20 * 7 = 200 after 21.
std::vector<std::pair<int, int>> CreateTreasure(const Request& request, const SurvivalRun& survivalRun) {
    const int item = TreasureItems[request.world.random() % std::size(TreasureItems)];
    return {{SurviveCurrency, 60 + 20 * (survivalRun.wonLevelCount / LevelsPerIsland)}, {item, 1}};
}

// Mails an extra reward that wasn't claimed before the run ended.
void MailUnclaimedTreasure(const Request& request, const SurvivalRun& survivalRun) {
    if (!survivalRun.hasUnclaimedTreasure) return;
    SendMail(request.world, *request.role,
             {.typeId = TreasureMailType, .attachments = CreateTreasure(request, survivalRun)});
}

// Today's run, which may not have started yet.
SurvivalRun& GetTodaysRun(const Request& request) {
    SurvivalRecord& record = request.role->Of<SurvivalRecord>();
    if (record.day != request.world.Today()) {
        record.day = request.world.Today();
        // Must come before the run is cleared, which would lose the unclaimed reward. `fight` and
        // `initialLineup` lie outside the run and survive the change of day.
        MailUnclaimedTreasure(request, record.survivalRun);
        record.survivalRun = {};
    }
    return record.survivalRun;
}

// Starts today's run if necessary: the level of its enemies is based on the player's level at this moment.
SurvivalRun& StartTodaysRun(const Request& request) {
    SurvivalRun& survivalRun = GetTodaysRun(request);
    // Level 0 marks a run that hasn't started. A reset sets it back to 0, so the next call takes
    // the player's level and lineup anew.
    if (survivalRun.level == 0) {
        const Lineup& initialLineup = request.role->Of<SurvivalRecord>().initialLineup;
        survivalRun.level = request.role->level;
        survivalRun.lineup = initialLineup.heroes.empty() ? request.role->lineup : initialLineup;
    }
    return survivalRun;
}

// The tens digit is the island and the ones digit the level on it, both counted from 1: index 0
// becomes 11, index 4 becomes 22 and index 20 becomes 73.
int LevelId(int levelIndex) {
    return 10 * (levelIndex / LevelsPerIsland + 1) + levelIndex % LevelsPerIsland + 1;
}

// The inverse of LevelId: 73 gives (7 - 1) * 3 + 3 - 1 = 20.
int LevelIndex(int levelId) {
    return (levelId / 10 - 1) * LevelsPerIsland + levelId % 10 - 1;
}

// The index of the current level. A level that was won stays the current one until its reward is claimed.
int CurrentLevelIndex(const Request& request, const SurvivalRun& survivalRun) {
    // The flag counts as 0 or 1. After three wins the index stays 2 until the claim, then becomes
    // 3. The upper limit keeps a completed run on the last level instead of one past the end.
    return std::min(survivalRun.wonLevelCount - survivalRun.hasUnclaimedTreasure,
                    IslandCount(request) * LevelsPerIsland - 1);
}

void WriteCurrentLevel(const Request& request, Body& body, const SurvivalRun& survivalRun) {
    const int levelIndex = CurrentLevelIndex(request, survivalRun);
    body.Short(survivalRun.status).Short(levelIndex / LevelsPerIsland + 1).Short(LevelId(levelIndex));
}

// Merely showing the run starts it, which fixes the level of its enemies for the day unless it is
// reset.
void WriteRun(const Request& request, Body& body) {
    const SurvivalRun& survivalRun = StartTodaysRun(request);
    int levelIndex = 0;
    body.List(request.world.tables.Get("SurviveStageConfig", "stageID"), [&](const auto& island) {
        body.Short(island.first);
        // Only the length of this vector matters. The level numbers come from `levelIndex`, which
        // runs on from island to island.
        const std::vector<int> levels(LevelsPerIsland);
        body.List(levels, [&](int) {
            const int level = levelIndex++;
            // The second value marks the last level of an island, the one that yields a treasure.
            body.Short(LevelId(level)).Short(level % LevelsPerIsland == LevelsPerIsland - 1);
        });
    });
    WriteCurrentLevel(request, body, survivalRun);
    body.Short(survivalRun.hasUnclaimedTreasure).Short(SurvivalResetsLeft(request)).Int(ResetPrice);
}

// Enemy levels rise from fifteen below the player's level to his own.
Role CreateEnemy(const Request& request, const SurvivalRun& survivalRun) {
    const int lastLevelIndex = IslandCount(request) * LevelsPerIsland - 1;
    // With 21 levels and a player who started at level 40, the enemy has level 25 at first, 40 -
    // 15 + 150 / 20 = 32 after ten wins and 40 on the last level. Multiplying before dividing
    // keeps the integer division from dropping the rise.
    const int level = survivalRun.level - 15 + 15 * survivalRun.wonLevelCount / std::max(1, lastLevelIndex);
    // The id depends only on the day and the number of wins, so the preview and the battle ask for
    // the same enemy. On day 234 after five wins it is 200000 + 3400 + 5 = 203405. The minimum of
    // 1 is for players who started below level 16.
    return CreateNpcLord(request.world, FirstEnemyId + 100 * (request.world.Today() % 100) + survivalRun.wonLevelCount,
                         std::max(1, level));
}

// An unclaimed treasure blocks the next battle. Otherwise the next win would overwrite the flag
// and the treasure would be lost.
SurvivalRun& RequireOngoingRun(const Request& request) {
    SurvivalRun& survivalRun = StartTodaysRun(request);
    if (survivalRun.status != InProgress || survivalRun.hasUnclaimedTreasure) Refuse("现在没有敌人");
    return survivalRun;
}

// Called for victories only, so a defeat leaves health and mana as they were before the battle.
// The client sends percentages, which are stored as fractions: 35 becomes 0.35. Survivors keep at
// least 0.01, so that health 0 is left to the dead.
void StoreFightResult(const Request& request, SurvivalRun& survivalRun) {
    constexpr float MinHealth = 0.01f;
    survivalRun.lord.health = std::clamp(static_cast<float>(request.Int("lordCurHpPercent")) / 100, MinHealth, 1.0f);
    survivalRun.mana = std::clamp(request.Int("curMana"), 0, 8);
    for (int i = 0; i < request.Int("fighterCnt"); ++i) {
        const std::string index = std::to_string(i);
        const int hero = request.Int("fighterId" + index);
        // Ignores heroes who weren't in the lineup of this battle. The substitute run for a battle
        // from the day before has an empty lineup, so it takes no heroes at all.
        if (!std::ranges::count(survivalRun.lineup.heroes, hero)) continue;
        FighterCondition& condition = survivalRun.heroes[hero];
        condition.isDead = request.Int("fighterDead" + index) != 0;
        condition.health =
            condition.isDead ? 0
                             : std::clamp(static_cast<float>(request.Int("fighterHp" + index)) / 100, MinHealth, 1.0f);
    }
}

bool HasWoundedFighter(const SurvivalRun& survivalRun) {
    const auto isWounded = [](const FighterCondition& condition) { return condition.isDead || condition.health < 1; };
    return isWounded(survivalRun.lord) || std::ranges::any_of(std::views::values(survivalRun.heroes), isWounded);
}

bool HasDeadHero(const SurvivalRun& survivalRun) {
    return std::ranges::any_of(std::views::values(survivalRun.heroes), &FighterCondition::isDead);
}

// True if the player has a hero for the next fight. Heroes in the formation don't fight.
bool HasLivingHero(const Request& request, SurvivalRun& survivalRun) {
    // Looking up a hero's condition may add a default entry, which is why the run isn't const.
    // Such an entry is unhurt and changes no result.
    return std::ranges::any_of(request.role->heroes, [&](const Hero& hero) {
        return !survivalRun.heroes[hero.id].isDead && !IsInFormation(request, hero.id);
    });
}

int InitialMana(const Request& request) {
    return request.world.tables.Find("lordConfig", "typeId", request.role->lordTypeId).Int("init_Mana");
}

void HealFighters(const Request& request, SurvivalRun& survivalRun) {
    survivalRun.lord = {};
    survivalRun.heroes.clear();
    // Mana below the initial value returns to it, while a higher amount is kept: with an initial
    // 3, 1 is reset but 5 stays.
    if (survivalRun.mana < InitialMana(request)) survivalRun.mana = -1;
    // The number of wins is untouched, so the player goes on at the level where he lost.
    if (survivalRun.status == Failed) survivalRun.status = InProgress;
}

}  // namespace

int SurvivalResetsLeft(const Request& request) {
    // Looking up today's run may also replace an old one and mail its treasure, so this call isn't
    // a pure query.
    return std::max(0, (request.role->vipLevel >= VipLevelForSecondReset ? 2 : 1) - GetTodaysRun(request).resetCount);
}

static const DailyTask survivalLevelTask(TaskKind::SurvivalLevels);
static const Guide survivalGuide(19);
static const DueMailSender unclaimedTreasureMail([](const Request& request) {
    // Called for its side effect: if the day has changed, it mails the old run's treasure even if
    // the player doesn't open survival mode. Roles that never played are skipped.
    if (request.role->Of<SurvivalRecord>().day != 0) GetTodaysRun(request);
});

static const Reply survivalRun(1401, [](Request& request, Body& body) { WriteRun(request, body); });

static const Reply claimTreasure(1402, [](Request& request, Body& body) {
    // If the day has changed, this call has already mailed the old treasure and the request is
    // refused below.
    SurvivalRun& survivalRun = GetTodaysRun(request);
    if (!survivalRun.hasUnclaimedTreasure) Refuse("没有可领取的宝箱，之前的已送到邮箱");
    // Cleared before the current level is written, so that the reply already names the next one:
    // after three wins 21 instead of 13.
    survivalRun.hasUnclaimedTreasure = false;
    WriteItemChanges(body, request.role->GainItems(CreateTreasure(request, survivalRun)));
    WriteCurrentLevel(request, body, survivalRun);
});

static const Reply survivalEnemy(1403, [](Request& request, Body& body) {
    Role lord = CreateEnemy(request, RequireOngoingRun(request));
    WriteArmySummary(request, body, Army::OfNpcLord(lord));
});

// Also answers while there is no enemy: the client asks for the health of all fighters before it offers a revival.
static const Reply survivalLineup(1404, [](Request& request, Body& body) {
    SurvivalRun& survivalRun = StartTodaysRun(request);
    WriteLineup(body, RemoveFormationHeroes(request, survivalRun.lineup));
    body.Float(survivalRun.lord.health);
    body.List(request.role->heroes, [&](const Hero& hero) {
        const FighterCondition& condition = survivalRun.heroes[hero.id];
        body.Int(hero.id).Float(condition.health).Short(condition.isDead);
    });
});

static const Reply startSurvivalFight(1405, [](Request& request, Body& body) {
    SurvivalRun& survivalRun = RequireOngoingRun(request);
    // Asks for a revival only if a hero has really died; a player who has no free hero for other
    // reasons isn't stopped here.
    if (HasDeadHero(survivalRun) && !HasLivingHero(request, survivalRun)) Refuse("武将均已阵亡，请先复活");
    const Lineup lineup = ReadAttackLineup(request);
    for (const int hero : lineup.heroes) {
        if (survivalRun.heroes[hero].isDead) Refuse("武将已阵亡!");
    }
    SurvivalRecord& record = request.role->Of<SurvivalRecord>();
    // Once a hero is dead, the lineup is a makeshift one and shouldn't become the start of later
    // runs.
    if (!HasDeadHero(survivalRun)) record.initialLineup = KeepFormationHeroes(request, record.initialLineup, lineup);
    survivalRun.lineup = lineup;
    // Stores the level id rather than the index, because the first index is 0 and a target of 0
    // means that no battle is pending.
    record.fight.StartBattle(request.world, LevelId(survivalRun.wonLevelCount));
    GetFormationBonus(request).record.Write(body);
    WriteActiveBonds(request, body, lineup);
    WriteLord(request, body, lineup);
    body.Float(survivalRun.lord.health).Short(survivalRun.mana < 0 ? InitialMana(request) : survivalRun.mana).Short(0);
    body.Int(lineup.heroes.size());
    for (const int hero : lineup.heroes) {
        WriteFighter(request, body, request.role->GetHero(hero));
        body.Float(survivalRun.heroes[hero].health);
    }
    Role lord = CreateEnemy(request, survivalRun);
    WriteLordAndHeroes(request.OnBehalfOf(lord), body, lord.lineup);
    WriteCastPlan(body, {});
});

static const Reply endSurvivalFight(1406, [](Request& request, Body& body) {
    PendingBattle& fight = request.role->Of<SurvivalRecord>().fight;
    // No battle awaits a result, so this is a repeated report: the earlier reply is sent again and
    // no reward is given twice.
    if (fight.target == 0) return fight.ResendReply(body);
    // The target gives the number of wins before that battle: level 13 has index 2, and a victory
    // makes it 3, which earns the island's treasure.
    SurvivalRun yesterdaysRun{
        .wonLevelCount =
            LevelIndex(fight.target)};  // the battle started yesterday: it is rewarded, but doesn't change today's run
    SurvivalRun& survivalRun = fight.day == request.world.Today() ? GetTodaysRun(request) : yesterdaysRun;
    const bool won = request.Int("battleResult") == Win;
    body.Short(won ? Win : Lose);
    if (won) {
        StoreFightResult(request, survivalRun);
        ++survivalRun.wonLevelCount;
        // Every third win finishes an island and earns a treasure.
        survivalRun.hasUnclaimedTreasure = survivalRun.wonLevelCount % LevelsPerIsland == 0;
        if (survivalRun.wonLevelCount == IslandCount(request) * LevelsPerIsland) survivalRun.status = Completed;
        AddTaskProgress(request, TaskKind::SurvivalLevels);
        // The win is already included in the count: the first one gives 1600 gold and 11 of the
        // currency, the 21st 3600 and 31.
        GiveBattleRewards(request, body,
                          {.gold = 1500 + 100 * survivalRun.wonLevelCount,
                           .items = {{SurviveCurrency, 10 + survivalRun.wonLevelCount}}});
    } else {
        survivalRun.status = Failed;
    }
    // Only a battle from an earlier day can have set this flag. Its run is dropped at the end of
    // this reply, so the treasure can't be claimed and goes out by mail at once.
    MailUnclaimedTreasure(request, yesterdaysRun);
    fight.StoreResultReply(body);
});

static const Reply resetSurvivalRun(1407, [](Request& request, Body& body) {
    if (SurvivalResetsLeft(request) == 0) Refuse("今日可重置次数为0");
    SurvivalRun& survivalRun = GetTodaysRun(request);
    // A defeat on the very first level leaves no wins but a failed status, so it can still be
    // reset.
    if (survivalRun.wonLevelCount == 0 && survivalRun.status == InProgress) Refuse("护送还没有开始，不用重置");
    const ItemChange paid = request.role->PayItem(Diamond, ResetPrice);
    MailUnclaimedTreasure(request, survivalRun);
    // The new run is built from the old reset count before it replaces the old run. Everything
    // else returns to its default, including level 0, so WriteRun starts the run afresh.
    survivalRun = {.resetCount = survivalRun.resetCount + 1};
    WriteRun(request, body);
    body.Int(paid.count);
});

static const Reply reviveFighters(1408, [](Request& request, Body& body) {
    SurvivalRun& survivalRun = GetTodaysRun(request);
    if (survivalRun.status == Completed) Refuse("今日已通关");
    // A failed run may be revived even if nobody is recorded as wounded, since a defeat doesn't
    // store the fighters' condition.
    if (survivalRun.status != Failed && !HasWoundedFighter(survivalRun)) Refuse("主公和武将都安然无恙");
    // A revival item is used up first; diamonds are taken only if there is none.
    if (request.role->ItemCount(RevivalItem) > 0)
        request.role->PayItem(RevivalItem, 1);
    else
        request.role->PayItem(Diamond, request.world.tables.FindGameParameter(RevivalPriceParameter).Int("datanum"));
    HealFighters(request, survivalRun);
    WriteCurrentLevel(request, body, survivalRun);
    // Unlike the reset, this reply carries the diamonds that remain, not the change.
    body.Int(request.role->ItemCount(Diamond));
});

}  // namespace local_server
