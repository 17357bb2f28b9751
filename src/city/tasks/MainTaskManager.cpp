/*
 * Keeps the player's open main tasks by id and updates the player's state when a reward arrives.
 * The two jobs are separate: GetTaskReward touches only the player's state, FinishTask only the
 * task list. The finish event then makes the red dot count the completed tasks again and lets the
 * task window redraw.
 */
#include "city/tasks/MainTaskManager.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "city/tasks/MainTask.h"
#include "net/records/NetAwards.h"
#include "player/LordInfo.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

static const RedDot completedTasks(NotifyType::MainTaskCanFinish,
                                   {CustomEventType::MainTask_Finish, CustomEventType::MainTask_CompleteProgress},
                                   [] { return UserInfo::mainTaskManager->GetNotifyNum(); });

// A new task may raise its completed event at once, so the list is replaced only when all tasks exist.
void MainTaskManager::Init(const std::vector<int>& taskIdList) {
    OrderedMap<int, std::shared_ptr<MainTask>> tasks;
    for (const int taskId : taskIdList) tasks.Add(taskId, MainTask::TaskFactory(taskId));
    _taskMap = std::move(tasks);
}

void MainTaskManager::AddTask(int taskId) {
    // A task that is already in the list stays as it is instead of being created again.
    if (!_taskMap.Contains(taskId)) _taskMap.Add(taskId, MainTask::TaskFactory(taskId));
}

void MainTaskManager::GetTaskReward(const NetTaskRewardInfo& reward) {
    UserInfo::SetGoldNum(reward.curGold);
    UserInfo::SetDiamondNum(reward.curDiamond);
    UserInfo::strength->UpdateFromNet(reward.updateStrengthInfo);
    UserInfo::ProcessNetChangeItems(reward.rewardItemList);
    UserInfo::lordInfo->UpdateLevel(reward.curLordLv);
    UserInfo::lordInfo->ChangeExp(reward.curLordExp);
}

void MainTaskManager::FinishTask(int taskId, int replaceTaskId) {
    _taskMap.Remove(taskId);
    if (replaceTaskId != NoTaskId) AddTask(replaceTaskId);
    // Sent after the list has changed, since listeners such as MainTaskWindow read taskMap() again
    // and must find the next task instead of the finished one.
    EventManager::DispatchSimpleEvent(CustomEventType::MainTask_Finish, std::pair(taskId, replaceTaskId));
}

int MainTaskManager::GetNotifyNum() const {
    return static_cast<int>(
        std::count_if(_taskMap.begin(), _taskMap.end(), [](const auto& task) { return task.second->IsCompleted(); }));
}
