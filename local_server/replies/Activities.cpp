// Requests 1201 to 1204: activities with their goals, and the growth fund.
#include <algorithm>
#include <ctime>

#include "Records.h"
#include "replies/Arena.h"
#include "replies/Charge.h"
#include "replies/Tasks.h"

namespace local_server {

namespace {

enum Type { Fund = 2, DailyChange = 3, DailyContinue = 4, Chain = 5, DailyReset = 6, DailyResetChain = 7 };

struct Source {
    const char* table;
    const char* goals;
};
Source SourceOf(int type) {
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

struct Progress {
    std::map<int, int> taken;  // number of claimed goals, by activity
    bool hasFund = false;
    int loginDays = 0, lastLogin = 0;
    int spentBeforeToday = 0, spent = 0, spentOn = 0;
};
struct ProgressToday {
    std::map<int, int> taken;
};

// Diamonds spent today. Diamonds that were spent on an earlier day, but after the last call of this function, are
// counted as well.
int SpentToday(const Request& request) {
    Progress& progress = request.role->Of<Progress>();
    if (progress.spentOn != request.world.Today()) progress.spentBeforeToday = progress.spent;
    progress.spentOn = request.world.Today();
    progress.spent = request.role->spentDiamonds;
    return progress.spent - progress.spentBeforeToday;
}

int LoginDays(const Request& request) {
    Progress& progress = request.role->Of<Progress>();
    if (std::exchange(progress.lastLogin, request.world.Today()) != request.world.Today()) ++progress.loginDays;
    return progress.loginDays;
}

int WonToday(const Request& request) {
    return TimesToday(request, TaskKind::CommonBattles) + TimesToday(request, TaskKind::EliteBattles);
}

// Days since the role was created, starting at 0.
int DayOfRole(const Request& request) {
    return static_cast<int>((request.world.Midnight() + 86400 - 1 - request.role->createTime) / 86400);
}

// The player's progress today towards the goal of the given day. Each of the first seven days has a different goal.
int DoneOnDay(const Request& request, int day) {
    switch (day) {
        case 1: return TimesToday(request, TaskKind::UpSkill);
        case 2: return TimesToday(request, TaskKind::Lottery);
        case 4: return TimesToday(request, TaskKind::WeaponBattles);
        case 5: return TimesToday(request, TaskKind::ArenaFights);
        default: return WonToday(request);
    }
}

// --- The activities, each with a function that returns the player's progress

struct Activity {
    int id;
    int type;
    int (*done)(const Request& request);  // returns the player's current value, with which the goals are compared
};
constexpr int SevenDays = 2;
const std::vector<Activity> Activities{
    {1, Fund, [](const Request& request) { return request.role->level; }},
    {SevenDays, DailyChange, [](const Request& request) { return DoneOnDay(request, DayOfRole(request)); }},
    {3, Chain, [](const Request& request) { return static_cast<int>(request.role->heroes.size()); }},
    {4, DailyContinue, LoginDays},
    {5, Chain, [](const Request& request) { return request.role->level; }},
    {6, Chain, [](const Request& request) { return request.role->payTotal; }},
    {7, DailyReset,
     [](const Request& request) { return static_cast<int>(PaidOn(request).contains(request.world.Today())); }},
    {8, DailyResetChain, WonToday},
    {9, DailyContinue, [](const Request& request) { return static_cast<int>(PaidOn(request).size()); }},
    {11, DailyReset, ArenaWinsToday},
    {15, DailyResetChain, SpentToday},
    {16, Chain, [](const Request& request) { return request.role->spentDiamonds; }},
};

bool IsRunning(const Request& request, const Activity& activity) {
    return activity.id != SevenDays || DayOfRole(request) < 7;
}

const Activity& Find(const Request& request, int id) {
    const auto activity = std::ranges::find(Activities, id, &Activity::id);
    if (activity == Activities.end() || !IsRunning(request, *activity)) Refuse("该活动已经结束");
    return *activity;
}

std::vector<int> GoalsOf(const Request& request, const Activity& activity) {
    const Source source = SourceOf(activity.type);
    return request.world.tables.Find(source.table, "Id", activity.id).Ints(source.goals);
}

int& Taken(const Request& request, const Activity& activity) {
    const bool isOfToday =
        activity.type == DailyChange || activity.type == DailyReset || activity.type == DailyResetChain;
    return isOfToday ? request.Daily<ProgressToday>().taken[activity.id]
                     : request.role->Of<Progress>().taken[activity.id];
}

// The index of the current goal; goals must be claimed in order.
int Current(const Request& request, const Activity& activity) {
    return (activity.type == DailyChange ? DayOfRole(request) : 0) + Taken(request, activity);
}

bool IsReached(const Request& request, const Activity& activity, int index) {
    const std::vector<int> goals = GoalsOf(request, activity);
    if (activity.type == Fund && !request.role->Of<Progress>().hasFund) return false;
    if (activity.type == DailyChange && index != DayOfRole(request)) return false;
    if (index < 0 || index >= std::ssize(goals)) return false;
    const Row& goal = request.world.tables.Find("ActivityTaskConfig", "Id", goals[static_cast<size_t>(index)]);
    return activity.done(request) >= goal.Int("RequireValue");
}

bool CanTake(const Request& request, const Activity& activity) {
    return IsReached(request, activity, Current(request, activity));
}

void WriteGoals(const Request& request, Body& body, const Activity& activity) {
    const int current = Current(request, activity);
    const bool canTake = CanTake(request, activity);
    switch (activity.type) {
        case Fund: {
            const bool hasFund = request.role->Of<Progress>().hasFund;
            body.Short(hasFund);
            if (hasFund) body.Int(current).Short(canTake);
            break;
        }
        case DailyContinue: {
            const int count = static_cast<int>(GoalsOf(request, activity).size());
            body.Int(current).Int(count);
            for (int i = 0; i < count; ++i) body.Int(i).Short(canTake && i == current);
            break;
        }
        case DailyReset: body.Short(canTake); break;
        default: body.Int(current).Short(canTake);
    }
}

void WriteDuration(const Request& request, Body& body, const Activity& activity) {
    const bool isInfinite = activity.id != SevenDays;
    body.Short(isInfinite);
    if (isInfinite) return;
    for (const time_t moment : {request.role->createTime, request.role->createTime + 6 * 86400}) {
        tm date{};
        localtime_r(&moment, &date);
        body.Short(date.tm_mon + 1).Short(date.tm_mday).Short(date.tm_hour);
    }
}

}  // namespace

static const Reply activityList(1201, [](Request& request, Body& body) {
    std::vector<const Activity*> running;
    for (const Activity& activity : Activities) {
        if (IsRunning(request, activity)) running.push_back(&activity);
    }
    body.List(running, [&](const Activity* activity) {
        body.Int(activity->id).Short(activity->type).Short(CanTake(request, *activity));
    });
});

static const Reply activityDetail(1202, [](Request& request, Body& body) {
    const Activity& activity = Find(request, request.Int("id"));
    body.Int(activity.id).Short(activity.type);
    WriteDuration(request, body, activity);
    WriteGoals(request, body, activity);
});

static const Reply takeReward(1203, [](Request& request, Body& body) {
    const Activity& activity = Find(request, request.Int("actId"));
    const int index = request.Int("tIndex"), current = Current(request, activity);
    // For an activity with a single daily goal, the client always sends index 0. Once claimed, the goal counts as not
    // reached.
    if (activity.type != DailyReset && index < current) Refuse("奖励已经领取过了");
    if (index > current && IsReached(request, activity, index)) Refuse("请先领取前面的奖励");
    if (index != current || !CanTake(request, activity)) Refuse("尚未达成目标");
    const int goal = GoalsOf(request, activity)[static_cast<size_t>(current)];
    const auto rewards = request.world.tables.Find("ActivityTaskConfig", "Id", goal).Pairs("RewardItemList");
    ++Taken(request, activity);
    WriteChanges(body, request.role->Gain(rewards));
    body.Int(activity.id).Short(activity.type);
    WriteGoals(request, body, activity);
});

static const Reply buyFund(1204, [](Request& request, Body& body) {
    const Activity& fund = Find(request, request.Int("activityId"));
    const Row& row = request.world.tables.Find("ActivityFoundation", "Id", fund.id);
    bool& hasFund = request.role->Of<Progress>().hasFund;
    if (fund.type != Fund) Refuse("没有这个基金");
    if (hasFund) Refuse("您已经购买过了");
    if (request.role->vipLevel < row.Int("RequireVipLv")) Refuse("VIP等级不足");
    const std::vector<Change> paid = request.role->Pay(row.Pairs("CostItemInfo"));
    hasFund = true;
    WriteChanges(body, paid);
    body.Int(fund.id);
    WriteDuration(request, body, fund);
    WriteGoals(request, body, fund);
});

}  // namespace local_server
