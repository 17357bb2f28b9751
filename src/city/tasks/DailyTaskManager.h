#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"
#include "platform/services/Clock.h"

class ActionResult;
class DailyTask;
struct NetDailyTaskInfo;

// The daily tasks with their progress as of the last reply.
class DailyTaskManager : public Tracked {
public:
    const OrderedMap<int, std::shared_ptr<DailyTask>>& taskMap() const { return _taskMap; }
    int GetNotifyNum() const;  // number of claimable rewards
    DateTime ReplyTime() const { return m_replyTime; }

    void RefreshAllInfo(Handler<> onRefreshEnd, bool showsLoading = true);
    void MarkForReload() { m_needsReload = true; }  // the progress may have changed on the server
    void RefreshWhenIdle();  // fetches stale tasks once no window covers the city, where their red dot is
    void ApplyTasks(const std::vector<NetDailyTaskInfo>& tasks);
    void FinishTask(int taskId);  // marks the reward as claimed
    void FinishDailyTask(
        int id, Handler<ActionResult*> onFinish);  // claims the reward; does nothing if the task isn't completed

private:
    void UpdateTask(const NetDailyTaskInfo& info);

    OrderedMap<int, std::shared_ptr<DailyTask>> _taskMap;
    bool m_needsReload = false;
    DateTime m_replyTime;  // the server's time in the last reply
};
