/*
 * Holds the daily tasks by type id and keeps them in step with the server. MarkForReload only sets
 * a flag; RefreshWhenIdle turns it into a request once no window is open, and ApplyTasks takes
 * over the tasks of a reply. ApplyTasks and FinishTask end in an event, on which the red dot
 * depends for its count of claimable rewards.
 */
#include "city/tasks/DailyTaskManager.h"

#include <algorithm>
#include <utility>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "app/ui/UIManager.h"
#include "city/activities/ActivityManager.h"
#include "city/tasks/DailyTask.h"
#include "config/ConfigManager.h"
#include "net/Net.h"
#include "net/records/NetDailyTaskInfo.h"
#include "player/UserInfo.h"

static const RedDot completedDailyTasks(NotifyType::DailyTaskCanFinish,
                                        {CustomEventType::DailyTask_InfoChange, CustomEventType::DailyTask_Finish,
                                         CustomEventType::DailyTask_ProgressComplete},
                                        [] { return UserInfo::dailyTaskManager->GetNotifyNum(); });

int DailyTaskManager::GetNotifyNum() const {
    return static_cast<int>(
        std::count_if(_taskMap.begin(), _taskMap.end(), [](const auto& task) { return task.second->CanFinish(); }));
}

void DailyTaskManager::RefreshAllInfo(Handler<> onRefreshEnd, bool showsLoading) {
    // Cleared before the reply arrives, so that RefreshWhenIdle doesn't send the same request
    // again while this one is under way.
    m_needsReload = false;
    Net::Send(ActionType::DailyTaskInfo, onRefreshEnd, {}, showsLoading);
}

// Actions that count for a daily task can also reach a goal of an activity.
void DailyTaskManager::RefreshWhenIdle() {
    if (!m_needsReload || UIManager::IsAnyWindowOpen()) return;
    RefreshAllInfo(nullptr, false);
    UserInfo::ActivityManager->UpdateBriefActivityList(nullptr, false);
}

void DailyTaskManager::ApplyTasks(const std::vector<NetDailyTaskInfo>& tasks) {
    m_replyTime = Net::ServerTime();
    const OrderedMap<int, std::shared_ptr<DailyTask>> previousTasks = std::exchange(_taskMap, {});
    for (const NetDailyTaskInfo& info : tasks) {
        // A task that is still listed keeps its object, so whoever holds it sees the new values.
        // With tasks 1 and 2 before and 2 and 3 in the reply, 2 is kept, 3 is made from its table
        // row and 1 leaves the map.
        if (const auto* task = previousTasks.Find(info.typeId)) _taskMap.Add(info.typeId, *task);
        UpdateTask(info);
    }
    m_needsReload = false;  // the reply is up to date: Net repeats the request if the player has acted since
    EventManager::DispatchSimpleEvent(CustomEventType::DailyTask_InfoChange);
}

void DailyTaskManager::UpdateTask(const NetDailyTaskInfo& info) {
    if (!_taskMap.Contains(info.typeId)) {
        const TaskConfig* config = ConfigManager::dailyTaskConfig.GetConfigByID(info.typeId);
        if (!config) return;
        _taskMap.Add(info.typeId, DailyTask::Make(*config));
    }
    (*_taskMap.Find(info.typeId))->UpdateTaskInfo(info.getAward, info.curValue);
}

// The count can be set to 0 here, since a claimed task can't be finished whatever its progress.
void DailyTaskManager::FinishTask(int taskId) {
    const auto* task = _taskMap.Find(taskId);
    if (!task) return;
    (*task)->UpdateTaskInfo(true, 0);
    EventManager::DispatchSimpleEvent(CustomEventType::DailyTask_Finish, *task);
}

void DailyTaskManager::FinishDailyTask(int id, Handler<ActionResult*> onFinish) {
    const auto* task = _taskMap.Find(id);
    if (!task || !(*task)->CanFinish()) return;
    const Handler<> reload{this, [this] { RefreshAllInfo(nullptr, false); }};  // such as a meal whose time is over
    Net::Send(ActionType::DailyTaskComplete, std::move(onFinish), ActionParam().Int("tId", id), reload);
}
