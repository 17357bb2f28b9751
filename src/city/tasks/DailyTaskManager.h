#pragma once
#include <memory>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

class ActionResult;
class DailyTask;

// The daily tasks as the server last told them.
class DailyTaskManager : public Tracked {
public:
    const OrderedMap<int, std::shared_ptr<DailyTask>>& taskMap() const { return _taskMap; }
    int GetNotifyNum() const;  // those whose award waits

    void RefreshAllInfo(Handler<> onRefreshEnd, bool showsLoading = true);
    void UpdateTask(int taskId, bool getAward, int curValue);
    void FinishDailyTask(int id, Handler<ActionResult*> onFinish);  // asks only for an award that waits

private:
    OrderedMap<int, std::shared_ptr<DailyTask>> _taskMap;
};
