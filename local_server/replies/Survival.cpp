// Survival mode: seven islands with three levels each. Health and mana carry over from battle to battle.
#include "replies/Survival.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "Armies.h"
#include "BattleAward.h"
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

enum Status { InProgress = 0, Completed = 1, Failed = 2 };

constexpr int LevelsOfIsland = 3, FirstLord = 200000;
constexpr int ResetPrice = 100, VipWhoResetsTwice = 3;
constexpr int RevivalItem = 312, RevivalPrice = 39;  // item id; id of the game parameter with its price
constexpr int Treasures[] = {391, 392, 393, 394}, TreasureMail = 20;

struct Condition {
    float health = 1;
    bool isDead = false;
};

// A role's run through the seven islands of survival mode on one day.
struct Flight {
    int level = 0;  // the player's level when the run started; 0 before that
    int step = 0;   // number of levels won on all islands
    Status status = InProgress;
    bool hasTreasure = false;  // the reward of the level that was won last is still unclaimed
    Condition lord;
    std::map<int, Condition> heroes;
    int mana = -1;  // -1: the lord still has his initial mana
    Lineup lineup;
    int resets = 0;
};

struct Escape {
    int day = 0;
    Flight flight;
    PendingBattle fight;  // `fight.target` is the number of the level
};

int Islands(const Request& request) {
    return static_cast<int>(request.world.tables.Get("SurviveStageConfig", "stageID").size());
}

std::vector<std::pair<int, int>> TreasureOf(const Request& request, const Flight& flight) {
    const int item = Treasures[request.world.random() % std::size(Treasures)];
    return {{SurviveCurrency, 60 + 20 * (flight.step / LevelsOfIsland)}, {item, 1}};
}

// Mails an extra reward that wasn't claimed before the run ended.
void SendTreasure(const Request& request, const Flight& flight) {
    if (!flight.hasTreasure) return;
    SendMail(request.world, *request.role, {.typeId = TreasureMail, .attachments = TreasureOf(request, flight)});
}

// Today's run, which may not have started yet.
Flight& FlightOf(const Request& request) {
    Escape& escape = request.role->Of<Escape>();
    if (escape.day != request.world.Today()) {
        escape.day = request.world.Today();
        SendTreasure(request, escape.flight);
        escape.flight = {};
    }
    return escape.flight;
}

// Starts today's run if necessary: the level of its enemies is based on the player's level at this moment.
Flight& BegunFlight(const Request& request) {
    Flight& flight = FlightOf(request);
    if (flight.level == 0) {
        flight.level = request.role->level;
        flight.lineup = request.role->lineup;
    }
    return flight;
}

int LevelId(int step) {
    return 10 * (step / LevelsOfIsland + 1) + step % LevelsOfIsland + 1;
}

int StepOf(int levelId) {
    return (levelId / 10 - 1) * LevelsOfIsland + levelId % 10 - 1;
}

// The index of the current level. A level that was won stays the current one until its reward is claimed.
int Place(const Request& request, const Flight& flight) {
    return std::min(flight.step - flight.hasTreasure, Islands(request) * LevelsOfIsland - 1);
}

void WritePlace(const Request& request, Body& body, const Flight& flight) {
    const int place = Place(request, flight);
    body.Short(flight.status).Short(place / LevelsOfIsland + 1).Short(LevelId(place));
}

void WriteFlight(const Request& request, Body& body) {
    const Flight& flight = BegunFlight(request);
    int step = 0;
    body.List(request.world.tables.Get("SurviveStageConfig", "stageID"), [&](const auto& island) {
        body.Short(island.first);
        const std::vector<int> levels(LevelsOfIsland);
        body.List(levels, [&](int) {
            const int level = step++;
            body.Short(LevelId(level)).Short(level % LevelsOfIsland == LevelsOfIsland - 1);
        });
    });
    WritePlace(request, body, flight);
    body.Short(flight.hasTreasure).Short(SurvivalResetsLeft(request)).Int(ResetPrice);
}

// Enemy levels rise from fifteen below the player's level to his own.
Role EnemyOf(const Request& request, const Flight& flight) {
    const int last = Islands(request) * LevelsOfIsland - 1;
    const int level = flight.level - 15 + 15 * flight.step / std::max(1, last);
    return MakeLord(request.world, FirstLord + 100 * (request.world.Today() % 100) + flight.step, std::max(1, level));
}

Flight& Ongoing(const Request& request) {
    Flight& flight = BegunFlight(request);
    if (flight.status != InProgress || flight.hasTreasure) Refuse("现在没有敌人");
    return flight;
}

void TakeResult(const Request& request, Flight& flight) {
    constexpr float Least = 0.01f;
    flight.lord.health = std::clamp(static_cast<float>(request.Int("lordCurHpPercent")) / 100, Least, 1.0f);
    flight.mana = std::clamp(request.Int("curMana"), 0, 8);
    for (int i = 0; i < request.Int("fighterCnt"); ++i) {
        const std::string index = std::to_string(i);
        const int hero = request.Int("fighterId" + index);
        if (!std::ranges::count(flight.lineup.heroes, hero)) continue;
        Condition& condition = flight.heroes[hero];
        condition.isDead = request.Int("fighterDead" + index) != 0;
        condition.health =
            condition.isDead ? 0 : std::clamp(static_cast<float>(request.Int("fighterHp" + index)) / 100, Least, 1.0f);
    }
}

bool IsAnybodyHurt(const Flight& flight) {
    const auto isHurt = [](const Condition& condition) { return condition.isDead || condition.health < 1; };
    return isHurt(flight.lord) || std::ranges::any_of(std::views::values(flight.heroes), isHurt);
}

void Heal(Flight& flight) {
    flight.lord = {};
    flight.heroes.clear();
    flight.mana = -1;
    if (flight.status == Failed) flight.status = InProgress;
}

}  // namespace

int SurvivalResetsLeft(const Request& request) {
    return std::max(0, (request.role->vipLevel >= VipWhoResetsTwice ? 2 : 1) - FlightOf(request).resets);
}

static const DailyTask survivalLevels(TaskKind::SurvivalLevels);
static const Guide survivalOpens(19);
static const DueMail treasureOfYesterday([](const Request& request) {
    if (request.role->Of<Escape>().day != 0) FlightOf(request);
});

static const Reply flight(1401, [](Request& request, Body& body) { WriteFlight(request, body); });

static const Reply takeTreasure(1402, [](Request& request, Body& body) {
    Flight& flight = FlightOf(request);
    if (!flight.hasTreasure) Refuse("没有可领取的宝箱，之前的已送到邮箱");
    flight.hasTreasure = false;
    if (flight.step / LevelsOfIsland == Islands(request)) flight.status = Completed;
    WriteChanges(body, request.role->Gain(TreasureOf(request, flight)));
    WritePlace(request, body, flight);
});

static const Reply enemy(1403, [](Request& request, Body& body) {
    Role lord = EnemyOf(request, Ongoing(request));
    WriteArmy(request, body, Army::Of(lord));
});

static const Reply lineup(1404, [](Request& request, Body& body) {
    Flight& flight = Ongoing(request);
    WriteLineup(body, WithoutFormation(request, flight.lineup));
    body.Float(flight.lord.health);
    body.List(request.role->heroes, [&](const Hero& hero) {
        const Condition& condition = flight.heroes[hero.id];
        body.Int(hero.id).Float(condition.health).Short(condition.isDead);
    });
});

static const Reply begin(1405, [](Request& request, Body& body) {
    Flight& flight = Ongoing(request);
    const Lineup lineup = ReadAttackers(request);
    for (const int hero : lineup.heroes) {
        if (flight.heroes[hero].isDead) Refuse("武将已阵亡!");
    }
    flight.lineup = lineup;
    request.role->Of<Escape>().fight.Begin(request.world, LevelId(flight.step));
    FormationBonus(request).Write(body);
    WriteBonds(request, body, lineup);
    WriteLord(request, body, lineup);
    const int ownMana = request.world.tables.Find("lordConfig", "typeId", request.role->lordTypeId).Int("init_Mana");
    body.Float(flight.lord.health).Short(flight.mana < 0 ? ownMana : flight.mana).Short(0);
    body.Int(lineup.heroes.size());
    for (const int hero : lineup.heroes) {
        WriteFighter(request, body, request.role->GetHero(hero));
        body.Float(flight.heroes[hero].health);
    }
    Role lord = EnemyOf(request, flight);
    WriteSquad(request.As(lord), body, lord.lineup);
    WritePlan(body, {});
});

static const Reply end(1406, [](Request& request, Body& body) {
    PendingBattle& fight = request.role->Of<Escape>().fight;
    if (fight.target == 0) return fight.ResendReply(body);
    Flight yesterday{
        .step = StepOf(fight.target)};  // the battle started yesterday: it is rewarded, but doesn't change today's run
    Flight& flight = fight.day == request.world.Today() ? FlightOf(request) : yesterday;
    const bool won = request.Int("battleResult") == Win;
    body.Short(won ? Win : Lose);
    if (won) {
        TakeResult(request, flight);
        ++flight.step;
        flight.hasTreasure = flight.step % LevelsOfIsland == 0;
        CountTask(request, TaskKind::SurvivalLevels);
        GiveBattleRewards(request, body,
                          {.gold = 1500 + 100 * flight.step, .items = {{SurviveCurrency, 10 + flight.step}}});
    } else {
        flight.status = Failed;
    }
    SendTreasure(request, yesterday);
    fight.End(body);
});

static const Reply reset(1407, [](Request& request, Body& body) {
    if (SurvivalResetsLeft(request) == 0) Refuse("今日可重置次数为0");
    Flight& flight = FlightOf(request);
    if (flight.step == 0 && flight.status == InProgress) Refuse("护送还没有开始，不用重置");
    const Change paid = request.role->Pay(Diamond, ResetPrice);
    SendTreasure(request, flight);
    flight = {.resets = flight.resets + 1};
    WriteFlight(request, body);
    body.Int(paid.count);
});

static const Reply revive(1408, [](Request& request, Body& body) {
    Flight& flight = FlightOf(request);
    if (flight.status == Completed) Refuse("今日已通关");
    if (flight.status != Failed && !IsAnybodyHurt(flight)) Refuse("主公和武将都安然无恙");
    if (request.role->Count(RevivalItem) > 0)
        request.role->Pay(RevivalItem, 1);
    else
        request.role->Pay(Diamond, request.world.tables.Parameter(RevivalPrice).Int("datanum"));
    Heal(flight);
    WritePlace(request, body, flight);
    body.Int(request.role->Count(Diamond));
});

}  // namespace local_server
