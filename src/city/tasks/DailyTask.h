#pragma once
#include "city/tasks/MainTask.h"

// A chore of the day. The server counts it; raised skills are counted here as well, so that the red dot follows at
// once.
class DailyTask : public MainTask {
public:
    bool IsGetAward = false;  // today

    static std::shared_ptr<DailyTask> Make(const TaskConfig& config);
    void UpdateTaskInfo(bool getAward, int curProgress);
    bool CanFinish() const { return IsCompleted() && !IsGetAward; }

private:
    void InitTask() override;
    void UpdateTaskProgress() override {}
    void OnUpSkill(BaseEventBody&);
};
