// Requests 1151 to 1153: main tasks, whose progress follows from the role's state, and daily tasks, which are counted.
#include "replies/Tasks.h"

#include <algorithm>
#include <map>
#include <set>

#include "Records.h"
#include "replies/Chapters.h"
#include "replies/Lord.h"
#include "replies/Stamina.h"

namespace local_server {

namespace {

void GiveReward(const Request& request, Body& body, const Row& task) {
    Role& role = *request.role;
    const Change gold = role.Gain(Gold, task.Int("gold")), diamonds = role.Gain(Diamond, task.Int("diamond"));
    const int stamina = task.Int("tiliValue"), lordExp = task.Int("lordExp");
    body.Int(gold.changed).Int(gold.count).Int(diamonds.changed).Int(diamonds.count).Short(stamina);
    WriteChanges(body, role.Gain(task.Pairs("rewardItem")));
    GainStamina(request, stamina);
    GainLordExp(request.world, role, lordExp);
    body.Short(role.level).Int(lordExp).Int(role.exp);
    WriteStamina(request, body);
}

}  // namespace

// --- Main tasks: their progress follows from the role's state

namespace {

struct MainTasks {
    std::set<int> finished;
};

const Table& MainRows(const Request& request) {
    return request.world.tables.Get("mainLineTaskConfig", "taskId");
}

int HeroesOfStage(const Role& role, int stage) {
    return static_cast<int>(std::ranges::count_if(role.heroes, [&](const Hero& hero) { return hero.stage >= stage; }));
}

bool IsCompleted(const Request& request, const Row& task) {
    const Role& role = *request.role;
    const int condition = task.Int("condition");
    switch (static_cast<TaskKind>(task.Int("taskTypeId"))) {
        case TaskKind::UpOneHeroToStage: return HeroesOfStage(role, condition) >= 1;
        case TaskKind::UpFourHeroesToStage: return HeroesOfStage(role, condition) >= 4;
        case TaskKind::UpBeastToLevel:
            return std::ranges::any_of(role.beasts, [&](const Beast& beast) { return beast.level >= condition; });
        case TaskKind::OwnHeroes: return std::ssize(role.heroes) >= condition;
        case TaskKind::WinCommonBattle:
        case TaskKind::WinEliteBattle: return IsWon(request, condition);
        case TaskKind::LordLevel: return role.level >= condition;
        default: return false;
    }
}

}  // namespace

std::vector<int> CurrentMainTasks(const Request& request) {
    const auto& finished = request.role->Of<MainTasks>().finished;
    std::map<int, int> firstOfKind;
    for (const auto& [taskId, row] : MainRows(request)) {
        if (!finished.contains(taskId)) firstOfKind.emplace(row.Int("taskTypeId"), taskId);
    }
    std::vector<int> tasks;
    for (auto [kind, taskId] : firstOfKind) tasks.push_back(taskId);
    return tasks;
}

static const Reply finishMainTask(1151, [](Request& request, Body& body) {
    const int taskId = request.Int("tId");
    const std::vector<int> held = CurrentMainTasks(request);
    if (std::ranges::count(held, taskId) == 0) Refuse("没有这个任务");
    const Row& task = MainRows(request).at(taskId);
    if (!IsCompleted(request, task)) Refuse("任务尚未完成");
    request.role->Of<MainTasks>().finished.insert(taskId);
    GiveReward(request, body, task);
    // Write the task that follows the finished one: it is the one that the role didn't have before.
    const std::vector<int> left = CurrentMainTasks(request);
    const auto next = std::ranges::find_if(left, [&](int id) { return std::ranges::count(held, id) == 0; });
    body.Short(next == left.end());
    if (next != left.end()) body.Int(*next);
});

// --- Daily tasks: the role's actions are counted each day

namespace {

struct DailyTasks {
    std::map<TaskKind, int> done;  // today's counts by task type
    std::set<int> awarded;
};

std::set<TaskKind>& Offered() {
    static std::set<TaskKind> kinds;
    return kinds;
}

// A daily task that is available between two hours of the day: a meal that gives stamina.
struct Meal {
    int taskId, from, to;
};
constexpr Meal Meals[] = {{1011, 12, 14}, {1012, 18, 20}};

TaskKind KindOf(const Row& task) {
    return static_cast<TaskKind>(task.Int("taskTypeId"));
}

int Progress(const Request& request, const Row& task) {
    switch (KindOf(task)) {
        case TaskKind::Meal: {
            const int64_t hour = (request.world.Now() - request.world.Midnight()) / 3600;
            const auto* meal = std::ranges::find(Meals, task.Int("taskId"), &Meal::taskId);
            return meal != std::end(Meals) && hour >= meal->from && hour < meal->to;
        }
        case TaskKind::Supply:
        case TaskKind::Login: return 1;
        default: return request.Daily<DailyTasks>().done[KindOf(task)];
    }
}

}  // namespace

DailyTask::DailyTask(TaskKind kind) {
    Offered().insert(kind);
}

static const DailyTask meals(TaskKind::Meal), supplies(TaskKind::Supply), logins(TaskKind::Login);
static const DailyTask common(TaskKind::CommonBattles), elite(TaskKind::EliteBattles);

void CountTask(const Request& request, TaskKind kind, int times) {
    request.Daily<DailyTasks>().done[kind] += times;
}

int TimesToday(const Request& request, TaskKind kind) {
    return request.Daily<DailyTasks>().done[kind];
}

void CountWonBattle(const Request& request, const Row& battle, int times) {
    switch (battle.Int("battleType")) {
        case CommonBattle: CountTask(request, TaskKind::CommonBattles, times); break;
        case EliteBattle: CountTask(request, TaskKind::EliteBattles, times); break;
        case WeaponBattle: CountTask(request, TaskKind::WeaponBattles, times); break;
        case BossBattle: CountTask(request, TaskKind::BossBattles, times); break;
        case GuardBattle: CountTask(request, TaskKind::GuardBattles, times); break;
    }
}

static const Reply dailyTasks(1152, [](Request& request, Body& body) {
    std::vector<const Row*> tasks;
    for (const auto& [taskId, row] : request.world.tables.Get("dailyTaskConfig", "taskId")) {
        if (Offered().contains(KindOf(row))) tasks.push_back(&row);
    }
    body.List(tasks, [&](const Row* task) {
        const bool isAwarded = request.Daily<DailyTasks>().awarded.contains(task->Int("taskId"));
        body.Int(task->Int("taskId")).Short(!isAwarded);
        if (!isAwarded) body.Int(Progress(request, *task));
    });
});

static const Reply finishDailyTask(1153, [](Request& request, Body& body) {
    const Row& task = request.world.tables.Find("dailyTaskConfig", "taskId", request.Int("tId"));
    if (!Offered().contains(KindOf(task))) Refuse("没有这个任务");
    if (Progress(request, task) < task.Int("condition")) Refuse("任务尚未完成");
    if (!request.Daily<DailyTasks>().awarded.insert(task.Int("taskId")).second) Refuse("今天已经领取过了");
    GiveReward(request, body, task);
});

}  // namespace local_server
