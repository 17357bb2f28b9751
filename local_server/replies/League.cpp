// The league: battles between lords with three troops each. Victories bring stars, which raise a lord's office (his
// rank in the league), and a score for the day and for the season of one month. Opponents have a similar office.
#include "replies/League.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>
#include <map>
#include <set>

#include "Lords.h"
#include "PendingBattle.h"
#include "Records.h"
#include "Troops.h"
#include "replies/Chapters.h"
#include "replies/Guides.h"
#include "replies/Mails.h"
#include "replies/Ranks.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// Reward requests report a failed claim with this code inside a normal reply, instead of calling
// Refuse.
enum RequestResult { Succeeded = 0, Failed = 1 };

// Opponents have ids from 300000 to 309999, the simulated lords of the rank list 400000 + rank, up
// to 405000. The ranges must stay apart, since a lord is identified by his id alone.
constexpr int FirstOpponentId = 300000, FirstRivalId = 400000;
constexpr int FightsPerDay = 6, PurchasesPerDay = 6;
constexpr int SeasonMailType = 15;

struct LeagueOpponent {
    int id = 0;
    int stage = 1;
    int score = 0;  // score that a victory over this lord brings
};

struct Season {
    // Months since January 1900, so 1500 is January 2025. 0 means that the role hasn't entered a
    // season yet.
    int month = 0;
    // The stars count towards the next office only; GainStar resets them at each promotion.
    int stage = 1, stars = 0, score = 0;
    std::set<int> claimedStageRewards;
};

struct League {
    Season season;
    std::vector<LeagueOpponent> targets;
    // A copy of the lord being fought. It is still needed for a restart and for the result, after
    // the targets have been cleared.
    LeagueOpponent opponent;
    PendingBattle fight;
};

struct FightRecord {
    std::string nickname;
    LeagueOpponent target;
    bool won = false;
};

// Data of a single day, reached through Request::Daily. The season's score is kept separately, so
// each victory must be added to both.
struct DailyLeagueData {
    int fightCount = 0, purchaseCount = 0, score = 0;
    bool hasClaimedSalary = false;
    std::set<int> claimedScoreRewards;
    std::vector<FightRecord> records;

    // With one purchase and 6 fights done, 6 + 1 - 6 = 1 is left.
    int FightsLeft() const { return FightsPerDay + purchaseCount - fightCount; }
    // Rises from 20 for the first purchase to 120 for the sixth and last.
    int PurchasePrice() const { return 20 * (purchaseCount + 1); }
};

const Table& LeagueStages(const World& world) {
    return world.tables.Get("QunXiongStageConfig", "Stage");
}

// Only the opponent's id and office are stored; the lord is built from them whenever he is needed.
// The last argument is 19 for office 1 and 23 for office 2.
Role CreateOpponent(const World& world, const LeagueOpponent& target) {
    return CreateNpcLord(world, target.id, 15 + 4 * target.stage);
}

// --- Ranks. The other five thousand players are simulated: their scores grow with each day of the season.

constexpr float PlayerCount = 5000;

int DayOfSeason(const World& world) {
    // Today() counts days since 1 January 1970, the epoch of sys_days: 31 is 1 February, so day 1
    // of a season.
    const std::chrono::year_month_day today{std::chrono::sys_days{std::chrono::days{world.Today()}}};
    return static_cast<int>(static_cast<unsigned>(today.day()));
}

int LastDayOfSeason(const Season& season) {
    const std::chrono::year year{1900 + season.month / 12};
    const std::chrono::month month{static_cast<unsigned>(season.month % 12 + 1)};
    return static_cast<int>(static_cast<unsigned>((year / month / std::chrono::last).day()));
}

int64_t EndTime(const Season& season) {
    // tm_year stays 0, which means 1900, the year from which season.month counts as well. With
    // tm_isdst = -1, mktime itself finds out whether daylight saving time applies.
    tm nextMonth{.tm_mday = 1, .tm_mon = season.month + 1, .tm_isdst = -1};  // mktime carries the months into years
    return std::mktime(&nextMonth);
}

float TopPlayerScore(int day) {
    return static_cast<float>(day) * 110;
}

// The score falls with the logarithm of the rank. On day 10 rank 1 has 1100, rank 71 has 549 and
// rank 5000 has 0.
int ScoreAtRank(const World& world, int rank) {
    const float scoreFraction = 1 - std::log(static_cast<float>(rank)) / std::log(PlayerCount);
    return static_cast<int>(TopPlayerScore(DayOfSeason(world)) * scoreFraction);
}

// The inverse of ScoreAtRank: 5000 to the power of 1 - score / top score. On day 10, 550 is half
// of 1100 and gives the square root of 5000, rounded up to 71. Scores above the top one count as
// rank 1. The day must be at least 1, or the top score is 0.
int RankForScore(int score, int day) {
    const float scoreFraction = std::min(1.0f, static_cast<float>(score) / TopPlayerScore(day));
    return std::max(1, static_cast<int>(std::ceil(std::pow(PlayerCount, 1 - scoreFraction))));
}

// Returns 0 for a player without a score, who gets no award at the end of the season either.
int CurrentRank(const World& world, const Season& season) {
    return season.score == 0 ? 0 : RankForScore(season.score, DayOfSeason(world));
}

// --- Seasons

// Mails the awards for offices (ranks in the league) that the player has reached but not claimed.
void SendUnclaimedAwards(const Request& request, const Season& season) {
    // Sums up the awards by item, so that the mail has one attachment per item even if several
    // offices award the same one.
    std::map<int, int> awards;
    for (const auto& [stage, row] : LeagueStages(request.world)) {
        if (stage > season.stage || season.claimedStageRewards.contains(stage)) continue;
        for (const auto& [item, count] : row.Pairs("EveryMonthAward")) awards[item] += count;
    }
    if (awards.empty()) return;
    SendMail(request.world, *request.role,
             {.typeId = UnclaimedRewardMailType,
              .time = EndTime(season),
              .words = {"群英会赛季"},
              .attachments = {awards.begin(), awards.end()}});
}

void EndSeason(const Request& request, const Season& season) {
    // The score is compared with the top score of the season's last day. Today is already in a
    // later month, and a low day number there would make the rank far too good.
    const int rank = RankForScore(season.score, LastDayOfSeason(season));
    for (const auto& [high, row] : request.world.tables.Get("QunXiongRankReward", "high")) {
        // A row covers the ranks from low to high, both included; a high of 0 has no upper end.
        // Without a score there is no rank award, but unclaimed office awards are still sent
        // below.
        if (season.score == 0 || rank < row.Int("low") || (high != 0 && rank > high)) continue;
        SendMail(request.world, *request.role,
                 {.typeId = SeasonMailType,
                  .time = EndTime(season),
                  .words = {std::to_string(rank)},
                  .attachments = row.Pairs("rewardItem")});
    }
    SendUnclaimedAwards(request, season);
}

// Refuses the request if the role hasn't unlocked the league.
League& GetLeague(const Request& request) {
    CheckUnlocked(request, Feature::League);
    League& league = request.role->Of<League>();
    const int month = request.world.Month();
    // The first access in a new month ends the old season, so code that needs the current season
    // should come through here. A month of 0 has no season to award.
    if (league.season.month != month) {
        if (league.season.month != 0) EndSeason(request, league.season);
        // Assigned after EndSeason, which still reads the old values. Office, stars, score and
        // claimed rewards start afresh, while the fight and its opponent stay, so that a battle
        // begun before midnight can be finished.
        league.season = {.month = month};
        league.targets.clear();
    }
    return league;
}

// Picks five random opponents: one whose office is lower than the player's, two with the same one, and two with higher
// ones.
void PickTargets(const Request& request, League& league) {
    const int maxStage = static_cast<int>(LeagueStages(request.world).size());
    for (const int stageOffset : {-1, 0, 0, 1, 2}) {
        // Keeps the office within the table. At office 1 the five offsets give 1, 1, 1, 2 and 3.
        const int stage = std::clamp(league.season.stage + stageOffset, 1, maxStage);
        int id = 0;
        // Draws again until the id is new among the targets, because the client names its choice
        // by id alone.
        do id = FirstOpponentId + static_cast<int>(request.world.random() % 10000);
        while (std::ranges::count(league.targets, id, &LeagueOpponent::id));
        // An equal opponent brings 12 points, one office lower 9, one higher 15 and two higher 18.
        league.targets.push_back({id, stage, std::max(3, 12 + 3 * (stage - league.season.stage))});
    }
}

// Returns a copy, because beginLeagueFight clears the targets while it still uses the opponent.
LeagueOpponent FindRequestedOpponent(const Request& request) {
    const League& league = GetLeague(request);
    // The targets were cleared when the battle began, so a restart has to use the stored opponent.
    if (league.fight.IsRestart(request.world, request.Int("tUId"))) return league.opponent;
    const auto& targets = league.targets;
    const auto target = std::ranges::find(targets, request.Int("tUId"), &LeagueOpponent::id);
    if (target == targets.end()) Refuse("对手已经换了一批，请重新选择");
    return *target;
}

// The star that completes an office is spent on the promotion: if 3 are needed, the third one
// raises the office and leaves 0 stars. In the highest office the stars stop at the needed number.
void GainStar(const World& world, Season& season) {
    ++season.stars;
    const int neededStars = LeagueStages(world).at(season.stage).Int("StarToNextStage");
    if (season.stars < neededStars || !LeagueStages(world).contains(season.stage + 1)) {
        season.stars = std::min(season.stars, neededStars);
        return;
    }
    ++season.stage;
    season.stars = 0;
}

// The highest office that a lord can have by now, if he has won all fights of each day.
int HighestStage(const World& world) {
    Season season;
    // On day 2 these are 2 * (6 + 6) = 24 victories, played through GainStar from office 1.
    for (int wins = DayOfSeason(world) * (FightsPerDay + PurchasesPerDay); wins > 0; --wins) GainStar(world, season);
    return season.stage;
}

// --- Functions that write parts of a reply

void WriteFightRecord(Body& body, const FightRecord& record) {
    body.Text(record.nickname).Int(record.target.stage).Int(record.target.id).Short(record.won);
    // The target's score is what a victory would have brought, so a lost fight is written as 0.
    body.Short(record.won ? record.target.score : 0);
}

void WriteClaimedRewards(Body& body, const std::set<int>& claimedRewards) {
    body.List(claimedRewards, [&](int reward) { body.Int(reward).Short(1); });
}

void GiveLeagueReward(Request& request, Body& body, const std::vector<std::pair<int, int>>& items) {
    body.Short(Succeeded);
    WriteItemChanges(body, request.role->GainItems(items));
}

}  // namespace

int LeaguePurchasesLeft(const Request& request) {
    return PurchasesPerDay - request.Daily<DailyLeagueData>().purchaseCount;
}

static const DailyTask leagueFightTask(TaskKind::LeagueFights);
static const Guide leagueGuide(20);
static const DueMailSender seasonAwardMails([](const Request& request) {
    // Lets a finished season send its mails even if the player doesn't open the league. Roles
    // without a season are skipped, because GetLeague would refuse a locked league or start a
    // season.
    if (request.role->Of<League>().season.month != 0) GetLeague(request);
});

static const Reply leagueInfo(1231, [](Request& request, Body& body) {
    const League& league = GetLeague(request);
    const Season& season = league.season;
    const auto& today = request.Daily<DailyLeagueData>();
    // Shows at least 1 while the last battle can be restarted, since a restart costs no fight.
    const int fightsLeft = std::max(today.FightsLeft(), int{league.fight.CanRestart(request.world)});
    body.Int(season.score).Int(today.score).Int(CurrentRank(request.world, season));
    body.Int(season.stage).Short(season.stars).Short(today.hasClaimedSalary);
    body.Int(fightsLeft).Int(today.PurchasePrice()).Int(LeaguePurchasesLeft(request));
    body.List(today.records, [&](const FightRecord& record) { WriteFightRecord(body, record); });
    WriteClaimedRewards(body, today.claimedScoreRewards);
    WriteClaimedRewards(body, season.claimedStageRewards);
});

static const Reply leagueTargets(1232, [](Request& request, Body& body) {
    League& league = GetLeague(request);
    // The targets stay the same until a battle begins or a new season starts, so asking again
    // doesn't bring other opponents.
    if (league.targets.empty()) PickTargets(request, league);
    body.List(league.targets, [&](const LeagueOpponent& target) {
        const Role lord = CreateOpponent(request.world, target);
        body.Text(lord.nickname).Int(target.stage).Int(target.id).Short(target.score).Text(lord.icon);
    });
});

static const Reply leagueSalary(1233, [](Request& request, Body& body) {
    const Season& season = GetLeague(request).season;
    // Marks the salary as claimed and tells in the same step whether it already was. GetLeague
    // comes first, so that its refusal leaves the mark unset.
    if (std::exchange(request.Daily<DailyLeagueData>().hasClaimedSalary, true))
        body.Short(Failed);
    else
        GiveLeagueReward(request, body, LeagueStages(request.world).at(season.stage).Pairs("EveryDayAward"));
});

// Ranks 1 to 9 get the highest office, 10 to 19 the one below, and so on down to 1.
static Role CreateRivalAtRank(const World& world, int rank) {
    const int stage = std::max(1, static_cast<int>(LeagueStages(world).size()) - rank / 10);
    return CreateNpcLord(world, FirstRivalId + rank, 15 + 4 * stage);
}

static const ExternalRankList seasonRanks(
    Ranking::League,
    [](const Request& request, int count, RankEntry& own) {
        // A role that hasn't unlocked the league still sees the list, just without an entry of its
        // own; GetLeague would refuse the request.
        if (IsUnlocked(request, Feature::League)) {
            const Season& season = GetLeague(request).season;
            if (season.score > 0) own = MakeRankEntry(*request.role, CurrentRank(request.world, season), season.score);
        }
        std::vector<RankEntry> lords;
        for (int rank = 1; rank <= count; ++rank) {
            const Role rival = CreateRivalAtRank(request.world, rank);
            // The role replaces the simulated lord at its own rank, so the list keeps its length.
            lords.push_back(rank == own.rank ? own : MakeRankEntry(rival, rank, ScoreAtRank(request.world, rank)));
        }
        return lords;
    },
    [](const Request& request, int id) -> std::optional<Role> {
        // Accepts ranks 1 to 5000 only; other ids don't belong to this list.
        if (id <= FirstRivalId || id > FirstRivalId + PlayerCount) return {};
        return CreateRivalAtRank(request.world, id - FirstRivalId);
    });

static const Reply leagueRanks(1234, [](Request& request, Body& body) {
    const World& world = request.world;
    const Season& season = GetLeague(request).season;
    const int ownRank = CurrentRank(world, season), highestStage = HighestStage(world);
    std::vector<int> ranks;
    for (int rank = 1; rank <= std::min(request.Int("rankCnt"), 100); ++rank) ranks.push_back(rank);
    body.List(ranks, [&](int rank) {
        // Without a score ownRank is 0, which matches no rank in the list.
        if (rank == ownRank) {
            body.Int(request.role->id).Text(request.role->nickname).Int(rank).Int(season.score).Int(season.stage);
            return;
        }
        // The office shown is limited to what can be reached by today, so early in a season it may
        // be lower than the one CreateRivalAtRank builds the lord with.
        const int stage = std::max(1, highestStage - rank / 10);
        const Role rival = CreateRivalAtRank(world, rank);
        body.Int(rival.id).Text(rival.nickname).Int(rank).Int(ScoreAtRank(world, rank)).Int(stage);
    });
});

static const Reply leagueScoreReward(1235, [](Request& request, Body& body) {
    auto& today = request.Daily<DailyLeagueData>();
    const int score = request.Int("targetScore");
    const Row& row = request.world.tables.Find("QunXiongScoreDailyReward", "RequireScore", score);
    // The insertion comes last, so that only an existing reward whose score was reached is marked
    // as claimed. It fails if the reward was claimed before.
    if (row.cells.empty() || today.score < score || !today.claimedScoreRewards.insert(score).second)
        body.Short(Failed);
    else
        GiveLeagueReward(request, body, row.Pairs("Awards"));
});

static const Reply leagueStageReward(1236, [](Request& request, Body& body) {
    Season& season = GetLeague(request).season;
    const int stage = request.Int("requireStage");
    const auto row = LeagueStages(request.world).find(stage);
    // Offices below the current one remain claimable during the season. As above, the claim is
    // recorded only after the other checks have passed.
    if (row == LeagueStages(request.world).end() || season.stage < stage ||
        !season.claimedStageRewards.insert(stage).second)
        body.Short(Failed);
    else
        GiveLeagueReward(request, body, row->second.Pairs("EveryMonthAward"));
});

static const Reply leagueTroops(1239, [](Request& request, Body& body) {
    WriteTroops(body, GetAvailableTroops(request, TroopPurpose::League));
});

static const Reply saveLeagueTroops(1240, [](Request& request, Body& body) {
    ReadTroops(request, GetSavedTroops(request, TroopPurpose::League));
    body.Int(Succeeded);
});

static const Reply leagueTargetTroops(1241, [](Request& request, Body& body) {
    Role lord = CreateOpponent(request.world, FindRequestedOpponent(request));
    WriteTroopSummaries(body, lord, GetAvailableTroops(request.OnBehalfOf(lord), TroopPurpose::League));
});

static const Reply beginLeagueFight(1237, [](Request& request, Body& body) {
    League& league = GetLeague(request);
    auto& today = request.Daily<DailyLeagueData>();
    // Has to run before the changes below, which clear the targets and replace the stored
    // opponent.
    const LeagueOpponent target = FindRequestedOpponent(request);
    const bool isNewFight = !league.fight.CanRestart(request.world);
    if (isNewFight && today.FightsLeft() <= 0) Refuse("今日群英会剩余战斗次数不足!");
    Troops playerTroops = GetAvailableTroops(request, TroopPurpose::League);
    // Reads the line-up into a local copy; the troops saved by request 1240 don't change. This
    // precedes the counting, so that a refusal here costs no fight.
    ReadTroops(request, playerTroops);
    // Adds 1 for a new fight and 0 for a restart.
    today.fightCount += isNewFight;
    league.opponent = target;
    league.targets.clear();  // new opponents after each battle
    league.fight.StartBattle(request.world, target.id, isNewFight);
    Role lord = CreateOpponent(request.world, target);
    body.Int(today.FightsLeft());
    WriteTroopBattle(request, body, playerTroops, lord,
                     GetAvailableTroops(request.OnBehalfOf(lord), TroopPurpose::League));
});

// A fight that was won after the last midnight of a season still counts for it, so the season ends afterwards.
static const Reply endLeagueFight(1238, [](Request& request, Body& body) {
    CheckUnlocked(request, Feature::League);
    // Taken directly, because GetLeague would replace a finished season before this victory is
    // added to it.
    League& league = request.role->Of<League>();
    // No battle is pending, so its result was already handled. Sending the stored reply again
    // keeps a repeated request from counting the victory twice.
    if (league.fight.target == 0) return league.fight.ResendReply(body);
    const LeagueOpponent& opponent = league.opponent;
    auto& today = request.Daily<DailyLeagueData>();
    const bool won = request.Int("result") == Win;
    today.records.push_back({CreateOpponent(request.world, opponent).nickname, opponent, won});
    if (won) {
        today.score += opponent.score;
        league.season.score += opponent.score;
        GainStar(request.world, league.season);
    }
    // Ends the season if the month has changed, now that the victory is included. The season
    // values written below are then those of the new one.
    GetLeague(request);
    AddTaskProgress(request, TaskKind::LeagueFights);
    body.Int(Succeeded);
    WriteFightRecord(body, today.records.back());
    body.Int(league.season.score).Int(league.season.stage).Int(league.season.stars).Int(today.score);
    // Must come after the last field, so that ResendReply can repeat the complete reply.
    league.fight.StoreResultReply(body);
});

static const Reply buyLeagueFight(1242, [](Request& request, Body& body) {
    auto& today = request.Daily<DailyLeagueData>();
    if (LeaguePurchasesLeft(request) <= 0) Refuse("今天的购买次数已经用完了");
    const ItemChange paid = request.role->PayItem(Diamond, today.PurchasePrice());
    // Raised after the payment, which uses the old count. The reply then contains the added fight
    // and the next price, such as 40 after the first purchase.
    ++today.purchaseCount;
    body.Int(paid.count).Int(today.FightsLeft()).Int(today.PurchasePrice()).Int(LeaguePurchasesLeft(request));
});

}  // namespace local_server
