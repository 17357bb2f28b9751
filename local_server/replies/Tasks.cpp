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

// Pays the reward of a main or daily task and writes it to the reply. Both callers mark the task
// as finished or claimed first. The order of the writes is the format that the client reads, so a
// new value can't be put in between without changing the client too.
void GiveTaskReward(const Request& request, Body& body, const Row& task) {
    Role& role = *request.role;
    const ItemChange gold = role.GainItem(Gold, task.Int("gold")),
                     diamonds = role.GainItem(Diamond, task.Int("diamond"));
    const int stamina = task.Int("tiliValue");
    body.Int(gold.difference).Int(gold.count).Int(diamonds.difference).Int(diamonds.count).Short(stamina);
    WriteItemChanges(body, role.GainItems(task.Pairs("rewardItem")));
    GainStamina(request, stamina);
    // Experience is added before the level and the remaining experience are written, so the reply
    // shows the role as it is after the reward.
    const int lordExp = GainLordExp(request.world, role, task.Int("lordExp"));
    body.Short(role.level).Int(lordExp).Int(role.exp);
    WriteStamina(request, body);
}

}  // namespace

// --- Main tasks: their progress follows from the role's state

namespace {

struct MainTasks {
    // Ids of the tasks whose reward was given. Nothing here removes an id, so a finished task
    // doesn't come back.
    std::set<int> finishedTasks;
};

const Table& MainTaskRows(const Request& request) {
    return request.world.tables.Get("mainLineTaskConfig", "taskId");
}

int CountHeroesAtStage(const Role& role, int stage) {
    // Heroes beyond the stage count as well, so a task stays completed when a hero is raised
    // further.
    return static_cast<int>(std::ranges::count_if(role.heroes, [&](const Hero& hero) { return hero.stage >= stage; }));
}

// Compares the role's present state with the task's condition, whose meaning depends on the type:
// a stage, a level, a number of heroes or the id of a battle. For example, condition 3 of
// UpFourHeroesToStage is met by heroes at stages 5, 4, 3 and 3, but not by 5, 4, 3 and 2, where
// the count is 3. Types without a case, such as the daily ones, are never completed here.
bool IsTaskCompleted(const Request& request, const Row& task) {
    const Role& role = *request.role;
    const int condition = task.Int("condition");
    switch (static_cast<TaskKind>(task.Int("taskTypeId"))) {
        case TaskKind::UpOneHeroToStage: return CountHeroesAtStage(role, condition) >= 1;
        case TaskKind::UpFourHeroesToStage: return CountHeroesAtStage(role, condition) >= 4;
        case TaskKind::UpBeastToLevel:
            return std::ranges::any_of(role.beasts, [&](const Beast& beast) { return beast.level >= condition; });
        case TaskKind::OwnHeroes: return std::ssize(role.heroes) >= condition;
        case TaskKind::WinCommonBattle:
        case TaskKind::WinEliteBattle: return HasWonBattle(request, condition);
        case TaskKind::LordLevel: return role.level >= condition;
        default: return false;
    }
}

}  // namespace

std::vector<int> CurrentMainTasks(const Request& request) {
    const auto& finishedTasks = request.role->Of<MainTasks>().finishedTasks;
    std::map<int, int> firstTaskByKind;
    for (const auto& [taskId, row] : MainTaskRows(request)) {
        // emplace keeps the entry that is already there, so the first unfinished row of a type in
        // table order wins. If a type has the rows 12 and 13, task 13 stays hidden until 12 is in
        // finishedTasks.
        if (!finishedTasks.contains(taskId)) firstTaskByKind.emplace(row.Int("taskTypeId"), taskId);
    }
    std::vector<int> tasks;
    for (auto [kind, taskId] : firstTaskByKind) tasks.push_back(taskId);
    return tasks;
}

static const Reply finishMainTask(1151, [](Request& request, Body& body) {
    const int taskId = request.Int("tId");
    // This copy must be taken before the task is marked as finished, since the comparison below
    // finds the next task by what is missing here.
    const std::vector<int> previousTasks = CurrentMainTasks(request);
    if (std::ranges::count(previousTasks, taskId) == 0) Refuse("没有这个任务");
    const Row& task = MainTaskRows(request).at(taskId);
    if (!IsTaskCompleted(request, task)) Refuse("任务尚未完成");
    request.role->Of<MainTasks>().finishedTasks.insert(taskId);
    GiveTaskReward(request, body, task);
    // Write the task that follows the finished one: it is the one that the role didn't have before.
    const std::vector<int> currentTasks = CurrentMainTasks(request);
    const auto newTask =
        std::ranges::find_if(currentTasks, [&](int id) { return std::ranges::count(previousTasks, id) == 0; });
    // 1 means that the type has no further task and no id follows; 0 is followed by the id. There
    // is at most one new task, because finishing a task only moves its own type forward.
    body.Short(newTask == currentTasks.end());
    if (newTask != currentTasks.end()) body.Int(*newTask);
});

// --- Daily tasks: the role's actions are counted each day

namespace {

struct DailyTasks {
    std::map<TaskKind, int> countsByKind;  // today's counts by task type
    // Tasks whose reward was already taken today; finishDailyTask adds to it and dailyTasks reads
    // it.
    std::set<int> claimedTaskIds;
};

std::map<TaskKind, DailyTask::Condition>& OfferedTaskKinds() {
    // A static inside the function is created on first use. DailyTask objects in other source
    // files register while the program starts, in an order that isn't fixed between files, so a
    // plain global map might not exist yet.
    static std::map<TaskKind, DailyTask::Condition> kinds;
    return kinds;
}

// A daily task that is available between two hours of the day: a meal that gives stamina.
struct Meal {
    int taskId, startHour, endHour;
};
constexpr Meal Meals[] = {{1011, 12, 14}, {1012, 18, 20}};

TaskKind TaskKindOf(const Row& task) {
    return static_cast<TaskKind>(task.Int("taskTypeId"));
}

// Returns the number that is compared with the task's condition. Meals, supplies and logins have
// no counter: a meal gives 1 during its hours and 0 otherwise, the other two always give 1.
int TaskProgress(const Request& request, const Row& task) {
    switch (TaskKindOf(task)) {
        case TaskKind::Meal: {
            // Whole hours since midnight, with the end hour excluded: at 13:59:59 it is 50399 /
            // 3600 = 13 and the first meal is available, at 14:00:00 it is 14 and the meal is
            // over.
            const int64_t hour = (request.world.Now() - request.world.Midnight()) / 3600;
            const auto* meal = std::ranges::find(Meals, task.Int("taskId"), &Meal::taskId);
            // A meal row whose id isn't in Meals is never available.
            return meal != std::end(Meals) && hour >= meal->startHour && hour < meal->endHour;
        }
        case TaskKind::Supply:
        case TaskKind::Login: return 1;
        // A type that wasn't counted yet today gets an entry with 0 from the map.
        default: return request.Daily<DailyTasks>().countsByKind[TaskKindOf(task)];
    }
}

// A type that no DailyTask object has registered is never offered. A completed task stays offered
// even when its condition has become false, so that the player can still claim the reward.
bool IsOffered(const Request& request, const Row& task) {
    const auto kind = OfferedTaskKinds().find(TaskKindOf(task));
    if (kind == OfferedTaskKinds().end()) return false;
    return !kind->second || TaskProgress(request, task) >= task.Int("condition") || kind->second(request);
}

}  // namespace

DailyTask::DailyTask(TaskKind kind, Condition canBeDone) {
    // A second registration of the same type replaces the condition of the first.
    OfferedTaskKinds()[kind] = canBeDone;
}

// These objects exist only for their constructor, which registers the type. Without a condition a
// meal is listed all day, with progress 0 outside its hours.
static const DailyTask mealTask(TaskKind::Meal), supplyTask(TaskKind::Supply), loginTask(TaskKind::Login);
static const DailyTask commonBattleTask(TaskKind::CommonBattles), eliteBattleTask(TaskKind::EliteBattles);

void AddTaskProgress(const Request& request, TaskKind kind, int times) {
    request.Daily<DailyTasks>().countsByKind[kind] += times;
}

int ActionCountToday(const Request& request, TaskKind kind) {
    // Reads the same counters as the daily tasks, so it also works for a type that isn't offered,
    // as long as its actions are reported through AddTaskProgress.
    return request.Daily<DailyTasks>().countsByKind[kind];
}

// Translates the battle type into the task type and counts every win of a sweep: 5 sweeps of a
// common battle add 5. Other battle types count for no daily task.
void AddBattleTaskProgress(const Request& request, const Row& battle, int times) {
    switch (battle.Int("battleType")) {
        case CommonBattle: AddTaskProgress(request, TaskKind::CommonBattles, times); break;
        case EliteBattle: AddTaskProgress(request, TaskKind::EliteBattles, times); break;
        case WeaponBattle: AddTaskProgress(request, TaskKind::WeaponBattles, times); break;
        case BossBattle: AddTaskProgress(request, TaskKind::BossBattles, times); break;
        case GuardBattle: AddTaskProgress(request, TaskKind::GuardBattles, times); break;
    }
}

static const Reply dailyTasks(1152, [](Request& request, Body& body) {
    std::vector<const Row*> tasks;
    for (const auto& [taskId, row] : request.world.tables.Get("dailyTaskConfig", "taskId")) {
        if (IsOffered(request, row)) tasks.push_back(&row);
    }
    // Each entry is the id and a flag, 1 while the reward is unclaimed. The progress follows only
    // after a 1, so entries differ in length.
    body.List(tasks, [&](const Row* task) {
        const bool isClaimed = request.Daily<DailyTasks>().claimedTaskIds.contains(task->Int("taskId"));
        body.Int(task->Int("taskId")).Short(!isClaimed);
        if (!isClaimed) body.Int(TaskProgress(request, *task));
    });
});

static const Reply finishDailyTask(1153, [](Request& request, Body& body) {
    const Row& task = request.world.tables.Find("dailyTaskConfig", "taskId", request.Int("tId"));
    if (!IsOffered(request, task)) Refuse("没有这个任务");
    // The client only asks for a meal that was available before.
    if (TaskProgress(request, task) < task.Int("condition"))
        Refuse(TaskKindOf(task) == TaskKind::Meal ? "领取时间已过" : "任务尚未完成");
    // insert reports whether the id was new, which checks and marks the task in one step. It comes
    // after the progress check, so that a request made too early doesn't use up the claim, and
    // before the reward, so that a repeated request gets nothing.
    if (!request.Daily<DailyTasks>().claimedTaskIds.insert(task.Int("taskId")).second) Refuse("今天已经领取过了");
    GiveTaskReward(request, body, task);
});

}  // namespace local_server
