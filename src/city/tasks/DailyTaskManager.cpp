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
    auto onReply = [this, onRefreshEnd](ActionResult* result) {
        for (const NetDailyTaskInfo& task : result->Get<std::vector<NetDailyTaskInfo>>("taskList"))
            UpdateTask(task.typeId, task.getAward, task.curValue);
        onRefreshEnd();
        EventManager::DispatchSimpleEvent(CustomEventType::DailyTask_InfoChange);
    };
    Net::Send(ActionType::DailyTaskInfo, {this, onReply}, {}, showsLoading);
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
