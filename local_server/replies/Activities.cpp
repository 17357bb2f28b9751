// Requests 1201 to 1204: activities with their goals, and the growth fund.
#include <algorithm>
#include <ctime>
#include <optional>

#include "Records.h"
#include "replies/Arena.h"
#include "replies/Charge.h"
#include "replies/Mails.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

// The type decides which table lists the goals, whether claims start anew each day and how
// WriteGoals lays out the reply. The numbers are sent to the client as they are.
enum ActivityType { Fund = 2, DailyChange = 3, DailyContinue = 4, Chain = 5, DailyReset = 6, DailyResetChain = 7 };

struct GoalTable {
    const char* tableName;
    const char* goalsColumn;
};
// The table is searched by the activity's id, and the column holds the ids of its goals in order.
// The default case serves Chain.
GoalTable FindGoalTable(int type) {
    switch (type) {
        case Fund: return {"ActivityFoundation", "BackTargetList"};
        case DailyChange: return {"ActivityDailyChangeTarget", "DaiylTargetQueue"};
        case DailyContinue: return {"ActivityDailyContinueTarget", "DailyTargetList"};
        case DailyReset: return {"ActivityDailyResetTarget", "DailyTaskId"};
        case DailyResetChain: return {"ActivityDailyResetChain", "TaskQueue"};
        default: return {"ActivityChainTarget", "TaskQueue"};
    }
}

// A role's claimed goals, logins and spendings, from which its progress in all activities follows.

struct ActivityProgress {
    // Just for activities that don't reset daily; the others count in DailyActivityProgress.
    std::map<int, int> claimedGoalsByActivity;     // number of claimed goals, by activity
    std::vector<int> claimedDays;                  // indices of the claimed or mailed goals of the seven days
    int reachedGoalsDay = 0;                       // day of reachedGoals
    std::map<int, std::vector<int>> reachedGoals;  // indices of that day's reached and unclaimed goals, by activity
    bool hasBoughtFund = false;
    int loginDayCount = 0, lastLoginDay = 0;
};
struct DailyActivityProgress {
    std::map<int, int> claimedGoalsByActivity;
};

// The role's spending total as the day's first call of DiamondsSpentToday found it; empty until
// then.
struct SpendingBeforeToday {
    std::optional<int> diamonds;
};

// Subtracts the total noted at the day's first call: with 500 spent by then and 620 now, today's
// spending is 120.
int DiamondsSpentToday(const Request& request) {
    std::optional<int>& before = request.Daily<SpendingBeforeToday>().diamonds;
    if (!before) before = request.role->spentDiamonds;
    return request.role->spentDiamonds - *before;
}
// Called before each request, so that the day's first one already finds the total of the days before.
const DueMailSender spendingOfToday([](const Request& request) { DiamondsSpentToday(request); });

// Adds a day on the first call of each date, since exchange stores today and returns the date
// before. The days needn't follow each other: calls on days 10, 10 and 13 count as 2.
int CountLoginDays(const Request& request) {
    ActivityProgress& progress = request.role->Of<ActivityProgress>();
    if (std::exchange(progress.lastLoginDay, request.world.Today()) != request.world.Today()) ++progress.loginDayCount;
    return progress.loginDayCount;
}

int ChapterBattlesWonToday(const Request& request) {
    return ActionCountToday(request, TaskKind::CommonBattles) + ActionCountToday(request, TaskKind::EliteBattles);
}

// Days since the role was created, starting at 0.
int DaysSinceRoleCreation(const Request& request) {
    // Measures from the creation to the last second of today, so the number rises at local
    // midnight. For a role created at 20:00, 72000 seconds into the day, the same day gives (86399
    // - 72000) / 86400 = 0 and the next (172799 - 72000) / 86400 = 1.
    return static_cast<int>((request.world.Midnight() + 86400 - 1 - request.role->createTime) / 86400);
}

// The player's progress today towards the goal of the given day. Each of the first seven days has a different goal.
int SevenDaysProgress(const Request& request, int day) {
    // Days count from 0, so days 0, 3 and 6 take the default, the chapter battles.
    switch (day) {
        case 1: return ActionCountToday(request, TaskKind::UpSkill);
        case 2: return ActionCountToday(request, TaskKind::Lottery);
        case 4: return ActionCountToday(request, TaskKind::WeaponBattles);
        case 5: return ActionCountToday(request, TaskKind::ArenaFights);
        default: return ChapterBattlesWonToday(request);
    }
}

// --- The activities, each with a function that returns the player's progress

struct Activity {
    int id;
    int type;
    int (*getCurrentValue)(
        const Request& request);  // returns the player's current value, with which the goals are compared
};
constexpr int SevenDaysActivityId = 2;
// The order is that of the activity list sent to the client. The result of each function is
// compared with a goal's RequireValue, so a yes-or-no condition such as a payment today becomes 1
// or 0.
const std::vector<Activity> AllActivities{
    {1, Fund, [](const Request& request) { return request.role->level; }},
    {SevenDaysActivityId, DailyChange,
     [](const Request& request) { return SevenDaysProgress(request, DaysSinceRoleCreation(request)); }},
    {3, Chain, [](const Request& request) { return static_cast<int>(request.role->heroes.size()); }},
    {4, DailyContinue, CountLoginDays},
    {5, Chain, [](const Request& request) { return request.role->level; }},
    {6, Chain, [](const Request& request) { return request.role->payTotal; }},
    {7, DailyReset,
     [](const Request& request) { return static_cast<int>(PaymentDays(request).contains(request.world.Today())); }},
    {8, DailyResetChain, ChapterBattlesWonToday},
    {9, DailyContinue, [](const Request& request) { return static_cast<int>(PaymentDays(request).size()); }},
    {11, DailyReset, ArenaWinsToday},
    {15, DailyResetChain, DiamondsSpentToday},
    {16, Chain, [](const Request& request) { return request.role->spentDiamonds; }},
};

bool IsActivityRunning(const Request& request, const Activity& activity) {
    // The activity of the seven days covers days 0 to 6; the others have no end.
    return activity.id != SevenDaysActivityId || DaysSinceRoleCreation(request) < 7;
}

const Activity& FindActivity(const Request& request, int id) {
    const auto activity = std::ranges::find(AllActivities, id, &Activity::id);
    if (activity == AllActivities.end() || !IsActivityRunning(request, *activity)) Refuse("该活动已经结束");
    return *activity;
}

std::vector<int> FindGoalIds(const Request& request, const Activity& activity) {
    const GoalTable goalTable = FindGoalTable(activity.type);
    return request.world.tables.Find(goalTable.tableName, "Id", activity.id).Ints(goalTable.goalsColumn);
}

// DailyContinue isn't among them in spite of its name: its goals count days over the role's whole
// time.
bool ResetsDaily(const Activity& activity) {
    return activity.type == DailyChange || activity.type == DailyReset || activity.type == DailyResetChain;
}

// Returns a reference into the matching store, so that an increment by claimGoalReward is kept.
int& ClaimedGoalCount(const Request& request, const Activity& activity) {
    return ResetsDaily(activity) ? request.Daily<DailyActivityProgress>().claimedGoalsByActivity[activity.id]
                                 : request.role->Of<ActivityProgress>().claimedGoalsByActivity[activity.id];
}

// The index of the current goal; goals must be claimed in order.
int CurrentGoalIndex(const Request& request, const Activity& activity) {
    // With DailyChange, the day itself selects the goal. On day 2 the index is 2, and after the
    // claim 3, which IsGoalReached rejects as it isn't today's.
    return (activity.type == DailyChange ? DaysSinceRoleCreation(request) : 0) + ClaimedGoalCount(request, activity);
}

bool IsGoalReached(const Request& request, const Activity& activity, int index) {
    const std::vector<int> goals = FindGoalIds(request, activity);
    if (activity.type == Fund && !request.role->Of<ActivityProgress>().hasBoughtFund) return false;
    if (activity.type == DailyChange && index != DaysSinceRoleCreation(request)) return false;
    // Once all goals are claimed, the current index lies past the end of the list.
    if (index < 0 || index >= std::ssize(goals)) return false;
    const Row& goal = request.world.tables.Find("ActivityTaskConfig", "Id", goals[static_cast<size_t>(index)]);
    return activity.getCurrentValue(request) >= goal.Int("RequireValue");
}

bool CanClaimReward(const Request& request, const Activity& activity) {
    return IsGoalReached(request, activity, CurrentGoalIndex(request, activity));
}

// The index isn't checked here; callers pass one that IsGoalReached has accepted.
std::vector<std::pair<int, int>> GoalRewards(const Request& request, const Activity& activity, int index) {
    const int goal = FindGoalIds(request, activity)[static_cast<size_t>(index)];
    return request.world.tables.Find("ActivityTaskConfig", "Id", goal).Pairs("RewardItemList");
}

void MailRewards(const Request& request, const Activity& activity, const std::vector<int>& goals) {
    std::string name = request.world.tables.Find("ActivityViewConfig", "Id", activity.id).Text("Title");
    // Adds up equal items, so that several goals yield one attachment per item.
    std::map<int, int> rewards;
    for (const int index : goals) {
        for (const auto& [item, count] : GoalRewards(request, activity, index)) rewards[item] += count;
    }
    if (activity.type == DailyChange) {
        // At most one goal of this type can be reached in a day, so the first is the only one.
        // Noting it lets claimGoalReward answer a late claim with the hint that the reward was
        // claimed or mailed.
        request.role->Of<ActivityProgress>().claimedDays.push_back(goals.front());
        name += "·第" + std::to_string(goals.front() + 1) + "日";
    }
    SendMail(request.world, *request.role,
             {.typeId = UnclaimedRewardMailType, .words = {name}, .attachments = {rewards.begin(), rewards.end()}});
}

// The player may forget to claim a goal that he has reached. If its activity begins again at midnight, the reward is
// mailed after that.
const DueMailSender unclaimedGoalMails([](const Request& request) {
    ActivityProgress& progress = request.role->Of<ActivityProgress>();
    const int today = request.world.Today();
    // Takes the goals noted by the last run and leaves the map empty for the loop below to fill
    // again.
    const auto previousGoals = std::exchange(progress.reachedGoals, {});
    const bool hasDayEnded = std::exchange(progress.reachedGoalsDay, today) != today;
    for (const Activity& activity : AllActivities) {
        if (!ResetsDaily(activity)) continue;
        const auto unclaimed = previousGoals.find(activity.id);
        // Uses the noted goals, since the daily counts from which they followed have started anew
        // by now.
        if (hasDayEnded && unclaimed != previousGoals.end()) MailRewards(request, activity, unclaimed->second);
        // Starting at the current index leaves out what is already claimed; goals are claimed in
        // order, so the first unreached one ends the search.
        for (int index = CurrentGoalIndex(request, activity); IsGoalReached(request, activity, index); ++index)
            progress.reachedGoals[activity.id].push_back(index);
    }
});

// The claimed goals of activities whose goals end with their day, so that their order doesn't tell which were claimed.
std::vector<int> ClaimedDailyGoals(const Request& request, const Activity& activity) {
    if (activity.type == DailyChange) return request.role->Of<ActivityProgress>().claimedDays;
    // DailyReset reports a claim as index 0, however many goals were claimed.
    return ClaimedGoalCount(request, activity) > 0 ? std::vector{0} : std::vector<int>();
}

void WriteGoals(const Request& request, Body& body, const Activity& activity) {
    const int currentIndex = CurrentGoalIndex(request, activity);
    const bool canClaimReward = CanClaimReward(request, activity);
    switch (activity.type) {
        case Fund: {
            const bool hasBoughtFund = request.role->Of<ActivityProgress>().hasBoughtFund;
            body.Short(hasBoughtFund);
            // Without the fund, the client gets just the 0 before, with no index or flag.
            if (hasBoughtFund) body.Int(currentIndex).Short(canClaimReward);
            break;
        }
        case DailyContinue: {
            const int count = static_cast<int>(FindGoalIds(request, activity).size());
            body.Int(currentIndex).Int(count);
            // Lists each goal, but at most the current one is marked as claimable, since goals are
            // claimed in order.
            for (int i = 0; i < count; ++i) body.Int(i).Short(canClaimReward && i == currentIndex);
            break;
        }
        case DailyReset: body.Short(canClaimReward); break;
        default: body.Int(currentIndex).Short(canClaimReward);
    }
    if (activity.type == DailyChange || activity.type == DailyReset)
        body.List(ClaimedDailyGoals(request, activity), [&](int index) { body.Int(index); });
}

void WriteDuration(const Request& request, Body& body, const Activity& activity) {
    const bool isInfinite = activity.id != SevenDaysActivityId;
    body.Short(isInfinite);
    if (isInfinite) return;
    // From the creation to the same hour six days later, which is on the seventh day: from 1 May,
    // 20:00 to 7 May, 20:00. tm_mon starts at 0, hence the added 1.
    for (const time_t time : {request.role->createTime, request.role->createTime + 6 * 86400}) {
        tm date{};
        localtime_r(&time, &date);
        body.Short(date.tm_mon + 1).Short(date.tm_mday).Short(date.tm_hour);
    }
}

}  // namespace

static const Reply activityList(1201, [](Request& request, Body& body) {
    std::vector<const Activity*> runningActivities;
    for (const Activity& activity : AllActivities) {
        if (IsActivityRunning(request, activity)) runningActivities.push_back(&activity);
    }
    body.List(runningActivities, [&](const Activity* activity) {
        body.Int(activity->id).Short(activity->type).Short(CanClaimReward(request, *activity));
    });
});

static const Reply activityDetail(1202, [](Request& request, Body& body) {
    const Activity& activity = FindActivity(request, request.Int("id"));
    body.Int(activity.id).Short(activity.type);
    WriteDuration(request, body, activity);
    WriteGoals(request, body, activity);
});

static const Reply claimGoalReward(1203, [](Request& request, Body& body) {
    const Activity& activity = FindActivity(request, request.Int("actId"));
    const int index = request.Int("tIndex"), currentIndex = CurrentGoalIndex(request, activity);
    std::vector<int>& claimedDays = request.role->Of<ActivityProgress>().claimedDays;
    // Past days are handled first, as their goals can't be claimed any more. claimedDays tells a
    // goal that was claimed or mailed from one that was missed.
    if (activity.type == DailyChange && index < DaysSinceRoleCreation(request))
        Refuse(std::ranges::count(claimedDays, index) ? "奖励已领取，或已送到邮箱" : "这一天已经过去了");
    if (index < currentIndex) Refuse("奖励已经领取过了");
    // A later goal that is reached gets its own message; one that isn't falls through to the next
    // check.
    if (index > currentIndex && IsGoalReached(request, activity, index)) Refuse("请先领取前面的奖励");
    if (index != currentIndex || !CanClaimReward(request, activity)) Refuse("尚未达成目标");
    // Counted before the reply is written, so that WriteGoals shows the next goal, while index
    // still names the claimed one for its rewards.
    ++ClaimedGoalCount(request, activity);
    if (activity.type == DailyChange) claimedDays.push_back(index);
    WriteItemChanges(body, request.role->GainItems(GoalRewards(request, activity, index)));
    body.Int(activity.id).Short(activity.type);
    WriteGoals(request, body, activity);
});

static const Reply buyFund(1204, [](Request& request, Body& body) {
    const Activity& fund = FindActivity(request, request.Int("activityId"));
    const Row& row = request.world.tables.Find("ActivityFoundation", "Id", fund.id);
    bool& hasBoughtFund = request.role->Of<ActivityProgress>().hasBoughtFund;
    if (fund.type != Fund) Refuse("没有这个基金");
    if (hasBoughtFund) Refuse("您已经购买过了");
    if (request.role->vipLevel < row.Int("RequireVipLv")) Refuse("VIP等级不足");
    // Paid before the fund is marked as bought, so that it stays unbought if the payment is
    // refused.
    const std::vector<ItemChange> paid = request.role->PayItems(row.Pairs("CostItemInfo"));
    hasBoughtFund = true;
    WriteItemChanges(body, paid);
    body.Int(fund.id);
    WriteDuration(request, body, fund);
    WriteGoals(request, body, fund);
});

}  // namespace local_server
