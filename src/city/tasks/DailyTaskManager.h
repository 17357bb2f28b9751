#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class ActionResult;
class DailyTask;
struct NetDailyTaskInfo;

// The daily tasks as the server last told them.
class DailyTaskManager : public Tracked {
public:
    const OrderedMap<int, std::shared_ptr<DailyTask>>& taskMap() const { return _taskMap; }
    int GetNotifyNum() const;  // those whose award waits

    void RefreshAllInfo(Handler<> onRefreshEnd, bool showsLoading = true);
    void TakeTasks(const std::vector<NetDailyTaskInfo>& tasks);
    void FinishTask(int taskId);                                    // its award was taken
    void FinishDailyTask(int id, Handler<ActionResult*> onFinish);  // asks only for an award that waits

private:
    void UpdateTask(const NetDailyTaskInfo& info);

    OrderedMap<int, std::shared_ptr<DailyTask>> _taskMap;
};
