#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class MainTask;
struct NetTaskRewardInfo;

// The main tasks that the player has at present.
class MainTaskManager : public Tracked {
public:
    static constexpr int NoTask = -1;

    void Init(const std::vector<int>& taskIdList);
    static void GetTaskReward(const NetTaskRewardInfo& reward);  // of any task, also a daily one
    void FinishTask(int taskId, int replaceTaskId);              // the one that comes in its place, or NoTask
    const OrderedMap<int, std::shared_ptr<MainTask>>& taskMap() const { return _taskMap; }
    int GetNotifyNum() const;

private:
    void AddTask(int taskId);

    OrderedMap<int, std::shared_ptr<MainTask>> _taskMap;
};
