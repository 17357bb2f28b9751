#pragma once
#include "city/tasks/MainTask.h"

// A daily task. The server counts its progress; skill upgrades are also counted on the client, so that the red dot
// appears at once.
class DailyTask : public MainTask {
public:
    bool IsGetAward = false;  // the reward was claimed today

    static std::shared_ptr<DailyTask> Make(const TaskConfig& config);
    void UpdateTaskInfo(bool getAward, int curProgress);
    bool CanFinish() const { return IsCompleted() && !IsGetAward; }

private:
    void InitTask() override;
    void UpdateTaskProgress() override {}
    void OnUpSkill();
};
