/*
 * Keeps the progress of a daily task from server replies and adds skill upgrades locally until the
 * next reply overwrites the count.
 */
#include "city/tasks/DailyTask.h"

#include <algorithm>

#include "app/EventManager.h"

std::shared_ptr<DailyTask> DailyTask::Make(const TaskConfig& config) {
    auto task = std::make_shared<DailyTask>();
    task->StartTask(config);
    return task;
}

void DailyTask::InitTask() {
    _requireValue = _config->conditionValue;
    if (_config->taskType != TaskType::UpSkill) return;
    EventManager::AddEventListener(CustomEventType::Fighter_Up_Skill, {this, &DailyTask::OnUpSkill});
}

void DailyTask::UpdateTaskInfo(bool getAward, int curProgress) {
    IsGetAward = getAward;
    _curValue = std::min(_requireValue, curProgress);
}

void DailyTask::OnUpSkill() {
    // Without this stop, each upgrade beyond the goal would announce the completion again.
    if (IsGetAward || IsCompleted()) return;
    ++_curValue;
    if (IsCompleted()) EventManager::DispatchSimpleEvent(CustomEventType::DailyTask_ProgressComplete);
}
