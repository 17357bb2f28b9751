#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class MainTask;
struct NetTaskRewardInfo;

// The player's open main tasks, such as reaching a level or winning a certain battle. Unlike daily tasks, they don't
// expire. A finished task is replaced by the next one of its series, if there is one.
class MainTaskManager : public Tracked {
public:
    static constexpr int NoTaskId = -1;

    void Init(const std::vector<int>& taskIdList);
    static void GetTaskReward(const NetTaskRewardInfo& reward);  // adds a task's reward to the player's state
    void FinishTask(int taskId, int replaceTaskId);              // replaceTaskId: id of the next task, or NoTaskId
    const OrderedMap<int, std::shared_ptr<MainTask>>& taskMap() const { return _taskMap; }
    int GetNotifyNum() const;

private:
    void AddTask(int taskId);

    OrderedMap<int, std::shared_ptr<MainTask>> _taskMap;
};
