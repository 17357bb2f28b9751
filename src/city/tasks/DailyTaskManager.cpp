#include "city/tasks/DailyTaskManager.h"

#include <algorithm>

#include "app/EventManager.h"
#include "city/tasks/DailyTask.h"
#include "config/ConfigManager.h"
#include "net/Net.h"
#include "net/records/NetDailyTaskInfo.h"

int DailyTaskManager::GetNotifyNum() const {
    return static_cast<int>(
        std::count_if(_taskMap.begin(), _taskMap.end(), [](const auto& task) { return task.second->CanFinish(); }));
}

void DailyTaskManager::RefreshAllInfo(Handler<> onRefreshEnd, bool showsLoading) {
    Net::Send(ActionType::DailyTaskInfo, Net::Then(onRefreshEnd), {}, showsLoading);
}

void DailyTaskManager::UpdateTask(int taskId, bool getAward, int curValue) {
    if (!_taskMap.Contains(taskId)) {
        const TaskConfig* config = ConfigManager::dailyTaskConfig.GetConfigByID(taskId);
        if (!config) return;
        _taskMap.Add(taskId, DailyTask::Make(*config));
    }
    (*_taskMap.Find(taskId))->UpdateTaskInfo(getAward, curValue);
}

void DailyTaskManager::FinishDailyTask(int id, Handler<ActionResult*> onFinish) {
    const auto* task = _taskMap.Find(id);
    if (!task || !(*task)->CanFinish()) return;
    Net::Send(ActionType::DailyTaskComplete, std::move(onFinish), ActionParam().Int("tId", id));
}
