#include "city/tasks/MainTaskManager.h"

#include <algorithm>

#include "app/EventManager.h"
#include "city/tasks/MainTask.h"

void MainTaskManager::Init(const std::vector<int>& taskIdList) {
    _taskMap.Clear();
    for (const int taskId : taskIdList) AddTask(taskId);
}

void MainTaskManager::AddTask(int taskId) {
    if (!_taskMap.Contains(taskId)) _taskMap.Add(taskId, MainTask::TaskFactory(taskId));
}

void MainTaskManager::FinishTask(int taskId, int replaceTaskId) {
    _taskMap.Remove(taskId);
    if (replaceTaskId != NoTask) AddTask(replaceTaskId);
    EventManager::DispatchSimpleEvent(CustomEventType::MainTask_Finish, std::pair(taskId, replaceTaskId));
}

int MainTaskManager::GetNotifyNum() const {
    return static_cast<int>(
        std::count_if(_taskMap.begin(), _taskMap.end(), [](const auto& task) { return task.second->IsCompleted(); }));
}
