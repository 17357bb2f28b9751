// The league: battles between lords with three troops each. Victories bring stars, which raise a lord's office (his
// rank in the league), and a score for the day and for the season of one month. Opponents have a similar office.
#include "replies/League.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <map>
#include <set>

#include "Lords.h"
#include "PendingBattle.h"
#include "Records.h"
#include "Troops.h"
#include "replies/Guides.h"
#include "replies/Mails.h"
#include "replies/Ranks.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

enum Outcome { Given = 0, Failed = 1 };

constexpr int FirstLord = 300000, FirstRival = 400000;
constexpr int FightsADay = 6, PurchasesADay = 6;
constexpr int SeasonMail = 15, UnclaimedMail = 18;

struct Target {
    int id = 0;
    int stage = 1;
    int score = 0;  // score that a victory over this lord brings
};

struct Season {
    int month = 0;
    int stage = 1, stars = 0, score = 0;
    std::set<int> paidStages;
};

struct League {
    Season season;
    std::vector<Target> targets;
    Target opponent;  // opponent of the last battle
    PendingBattle fight;
};

struct Record {
    std::string nickname;
    Target target;
    bool won = false;
};

struct LeagueDay {
    int fought = 0, bought = 0, score = 0;
    bool hasSalary = false;
    std::set<int> paidScores;
    std::vector<Record> records;

    int Left() const { return FightsADay + bought - fought; }
    int Price() const { return 20 * (bought + 1); }
};

const Table& Stages(const World& world) {
    return world.tables.Get("QunXiongStageConfig", "Stage");
}

Role LordOf(const World& world, const Target& target) {
    return MakeLord(world, target.id, 15 + 4 * target.stage);
}

// --- Ranks. The other five thousand players are simulated: their scores grow with each day of the season.

constexpr float Players = 5000;

int DayOfSeason(const World& world) {
    const std::chrono::year_month_day today{std::chrono::sys_days{std::chrono::days{world.Today()}}};
    return static_cast<int>(static_cast<unsigned>(today.day()));
}

int LastDayOf(const Season& season) {
    const std::chrono::year year{1900 + season.month / 12};
    const std::chrono::month month{static_cast<unsigned>(season.month % 12 + 1)};
    return static_cast<int>(static_cast<unsigned>((year / month / std::chrono::last).day()));
}

float BestScore(int day) {
    return static_cast<float>(day) * 110;
}

int ScoreAt(const World& world, int rank) {
    const float part = 1 - std::log(static_cast<float>(rank)) / std::log(Players);
    return static_cast<int>(BestScore(DayOfSeason(world)) * part);
}

int RankOf(int score, int day) {
    const float part = std::min(1.0f, static_cast<float>(score) / BestScore(day));
    return std::max(1, static_cast<int>(std::ceil(std::pow(Players, 1 - part))));
}

int CurrentRank(const World& world, const Season& season) {
    return RankOf(season.score, DayOfSeason(world));
}

// --- Seasons

// Mails the awards for offices (ranks in the league) that the player has reached but not claimed.
void SendUnclaimedAwards(const Request& request, const Season& season) {
    std::map<int, int> awards;
    for (const auto& [stage, row] : Stages(request.world)) {
        if (stage > season.stage || season.paidStages.contains(stage)) continue;
        for (const auto& [item, count] : row.Pairs("EveryMonthAward")) awards[item] += count;
    }
    if (awards.empty()) return;
    SendMail(request.world, *request.role,
             {.typeId = UnclaimedMail, .words = {"群英会"}, .attachments = {awards.begin(), awards.end()}});
}

void EndSeason(const Request& request, const Season& season) {
    const int rank = RankOf(season.score, LastDayOf(season));
    for (const auto& [high, row] : request.world.tables.Get("QunXiongRankReward", "high")) {
        if (season.score == 0 || rank < row.Int("low") || (high != 0 && rank > high)) continue;
        SendMail(request.world, *request.role,
                 {.typeId = SeasonMail, .words = {std::to_string(rank)}, .attachments = row.Pairs("rewardItem")});
    }
    SendUnclaimedAwards(request, season);
}

League& LeagueOf(const Request& request) {
    League& league = request.role->Of<League>();
    const int month = request.world.Month();
    if (league.season.month != month) {
        if (league.season.month != 0) EndSeason(request, league.season);
        league.season = {.month = month};
        league.targets.clear();
    }
    return league;
}

// Draws the player's opponents by office (rank in the league): one lower, two equal and two higher ones.
void DrawTargets(const Request& request, League& league) {
    const int highest = static_cast<int>(Stages(request.world).size());
    for (const int step : {-1, 0, 0, 1, 2}) {
        const int stage = std::clamp(league.season.stage + step, 1, highest);
        int id = 0;
        do id = FirstLord + static_cast<int>(request.world.random() % 10000);
        while (std::ranges::count(league.targets, id, &Target::id));
        league.targets.push_back({id, stage, std::max(3, 12 + 3 * (stage - league.season.stage))});
    }
}

Target FindTarget(const Request& request) {
    const League& league = LeagueOf(request);
    if (league.fight.IsBegunAgain(request.world, request.Int("tUId"))) return league.opponent;
    const auto& targets = league.targets;
    const auto target = std::ranges::find(targets, request.Int("tUId"), &Target::id);
    if (target == targets.end()) Refuse("没有找到这位主公");
    return *target;
}

void GainStar(const World& world, Season& season) {
    ++season.stars;
    const int needed = Stages(world).at(season.stage).Int("StarToNextStage");
    if (season.stars < needed || !Stages(world).contains(season.stage + 1)) {
        season.stars = std::min(season.stars, needed);
        return;
    }
    ++season.stage;
    season.stars = 0;
}

// --- Functions that write parts of a reply

void WriteRecord(Body& body, const Record& record) {
    body.Text(record.nickname).Int(record.target.stage).Int(record.target.id).Short(record.won);
    body.Short(record.won ? record.target.score : 0);
}

void WriteTaken(Body& body, const std::set<int>& taken) {
    body.List(taken, [&](int reward) { body.Int(reward).Short(1); });
}

void Reward(Request& request, Body& body, const std::vector<std::pair<int, int>>& items) {
    body.Short(Given);
    WriteChanges(body, request.role->Gain(items));
}

}  // namespace

int LeaguePurchasesLeft(const Request& request) {
    return PurchasesADay - request.Daily<LeagueDay>().bought;
}

static const DailyTask leagueFights(TaskKind::LeagueFights);
static const Guide leagueOpens(20);
static const DueMail seasonAward([](const Request& request) {
    if (request.role->Of<League>().season.month != 0) LeagueOf(request);
});

static const Reply leagueInfo(1231, [](Request& request, Body& body) {
    const League& league = LeagueOf(request);
    const Season& season = league.season;
    const auto& today = request.Daily<LeagueDay>();
    const int left = std::max(today.Left(), int{league.fight.CanBeginAgain(request.world)});
    body.Int(season.score).Int(today.score).Int(CurrentRank(request.world, season));
    body.Int(season.stage).Short(season.stars).Short(today.hasSalary);
    body.Int(left).Int(today.Price()).Int(LeaguePurchasesLeft(request));
    body.List(today.records, [&](const Record& record) { WriteRecord(body, record); });
    WriteTaken(body, today.paidScores);
    WriteTaken(body, season.paidStages);
});

static const Reply leagueTargets(1232, [](Request& request, Body& body) {
    League& league = LeagueOf(request);
    if (league.targets.empty()) DrawTargets(request, league);
    body.List(league.targets, [&](const Target& target) {
        const Role lord = LordOf(request.world, target);
        body.Text(lord.nickname).Int(target.stage).Int(target.id).Short(target.score).Text(lord.icon);
    });
});

static const Reply leagueSalary(1233, [](Request& request, Body& body) {
    const Season& season = LeagueOf(request).season;
    if (std::exchange(request.Daily<LeagueDay>().hasSalary, true))
        body.Short(Failed);
    else
        Reward(request, body, Stages(request.world).at(season.stage).Pairs("EveryDayAward"));
});

static Role RivalAt(const World& world, int rank) {
    const int stage = std::max(1, static_cast<int>(Stages(world).size()) - rank / 10);
    return MakeLord(world, FirstRival + rank, 15 + 4 * stage);
}

static const RankedElsewhere seasonRanks(
    Ranking::League,
    [](const Request& request, int count, RankedLord& own) {
        const Season& season = LeagueOf(request).season;
        if (season.score > 0) own = RankOf(*request.role, CurrentRank(request.world, season), season.score);
        std::vector<RankedLord> lords;
        for (int rank = 1; rank <= count; ++rank) {
            const Role rival = RivalAt(request.world, rank);
            lords.push_back(rank == own.place ? own : RankOf(rival, rank, ScoreAt(request.world, rank)));
        }
        return lords;
    },
    [](const Request& request, int id) -> std::optional<Role> {
        if (id <= FirstRival || id > FirstRival + Players) return {};
        return RivalAt(request.world, id - FirstRival);
    });

static const Reply leagueRanks(1234, [](Request& request, Body& body) {
    const World& world = request.world;
    const Season& season = LeagueOf(request).season;
    const int own = CurrentRank(world, season), highest = static_cast<int>(Stages(world).size());
    std::vector<int> ranks;
    for (int rank = 1; rank <= std::min(request.Int("rankCnt"), 100); ++rank) ranks.push_back(rank);
    body.List(ranks, [&](int rank) {
        if (rank == own) {
            body.Int(request.role->id).Text(request.role->nickname).Int(rank).Int(season.score).Int(season.stage);
            return;
        }
        const int stage = std::max(1, highest - rank / 10);
        const Role rival = RivalAt(world, rank);
        body.Int(rival.id).Text(rival.nickname).Int(rank).Int(ScoreAt(world, rank)).Int(stage);
    });
});

static const Reply leagueScoreReward(1235, [](Request& request, Body& body) {
    auto& today = request.Daily<LeagueDay>();
    const int score = request.Int("targetScore");
    const Row& row = request.world.tables.Find("QunXiongScoreDailyReward", "RequireScore", score);
    if (row.cells.empty() || today.score < score || !today.paidScores.insert(score).second)
        body.Short(Failed);
    else
        Reward(request, body, row.Pairs("Awards"));
});

static const Reply leagueStageReward(1236, [](Request& request, Body& body) {
    Season& season = LeagueOf(request).season;
    const int stage = request.Int("requireStage");
    const auto row = Stages(request.world).find(stage);
    if (row == Stages(request.world).end() || season.stage < stage || !season.paidStages.insert(stage).second)
        body.Short(Failed);
    else
        Reward(request, body, row->second.Pairs("EveryMonthAward"));
});

static const Reply leagueTroops(1239, [](Request& request, Body& body) {
    WriteTroops(body, TroopsOf(request, TroopPurpose::League));
});

static const Reply saveLeagueTroops(1240, [](Request& request, Body& body) {
    ReadTroops(request, TroopsOf(request, TroopPurpose::League));
    body.Int(Given);
});

static const Reply leagueTargetTroops(1241, [](Request& request, Body& body) {
    Role lord = LordOf(request.world, FindTarget(request));
    WriteTargetTroops(body, lord, TroopsOf(request.As(lord), TroopPurpose::League));
});

static const Reply beginLeagueFight(1237, [](Request& request, Body& body) {
    League& league = LeagueOf(request);
    auto& today = request.Daily<LeagueDay>();
    const Target target = FindTarget(request);
    const bool isNew = !league.fight.CanBeginAgain(request.world);
    if (isNew && today.Left() <= 0) Refuse("今日群雄争霸剩余战斗次数不足!");
    Troops ours = TroopsOf(request, TroopPurpose::League);  // a copy: changes only apply to this battle
    ReadTroops(request, ours);
    today.fought += isNew;
    league.opponent = target;
    league.targets.clear();  // new opponents after each battle
    league.fight.Begin(request.world, target.id, isNew);
    Role lord = LordOf(request.world, target);
    body.Int(today.Left());
    WriteTroopBattle(request, body, ours, lord, TroopsOf(request.As(lord), TroopPurpose::League));
});

static const Reply endLeagueFight(1238, [](Request& request, Body& body) {
    League& league = LeagueOf(request);
    if (league.fight.target == 0) return league.fight.ResendReply(body);
    const Target& opponent = league.opponent;
    auto& today = request.Daily<LeagueDay>();
    const bool won = request.Int("result") == Win;
    today.records.push_back({LordOf(request.world, opponent).nickname, opponent, won});
    if (won) {
        today.score += opponent.score;
        league.season.score += opponent.score;
        GainStar(request.world, league.season);
    }
    CountTask(request, TaskKind::LeagueFights);
    body.Int(Given);
    WriteRecord(body, today.records.back());
    body.Int(league.season.score).Int(league.season.stage).Int(league.season.stars).Int(today.score);
    league.fight.End(body);
});

static const Reply buyLeagueFight(1242, [](Request& request, Body& body) {
    auto& today = request.Daily<LeagueDay>();
    if (LeaguePurchasesLeft(request) <= 0) Refuse("今天的购买次数已经用完了");
    const Change paid = request.role->Pay(Diamond, today.Price());
    ++today.bought;
    body.Int(paid.count).Int(today.Left()).Int(today.Price()).Int(LeaguePurchasesLeft(request));
});

}  // namespace local_server
