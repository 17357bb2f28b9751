#pragma once

#include <optional>
#include <vector>

#include "net/records/NetItemInfo.h"
#include "platform/services/Clock.h"

enum class ActivityTypes;
struct ActivityFoundation;

// An activity with the player's progress.
class ActivityViewModel {
public:
    // One goal of the activity.
    struct TaskInfo {
        int TaskId = 0;  // 0 if the table has no such task
        int Index = 0;
        int CurTastIndex = 0;  // index of the player's current goal
        bool CanGetReward = false;
        std::optional<bool> isClaimed = {};  // unset if all goals before the current one are claimed

        bool IsGetReward() const { return isClaimed.value_or(Index < CurTastIndex); }
        bool IsMissed() const { return Index < CurTastIndex && !IsGetReward(); }  // its day has passed
    };
    using TaskList = std::vector<TaskInfo>;

    virtual ~ActivityViewModel() = default;

    int ActivityId = 0;
    ActivityTypes Type{};
    bool AnyReward = false;  // whether a reward can be claimed, as of the latest reply
    bool Infinite = false;
    DateTime StartTime, EndTime;
    std::optional<TaskList> TaskCanGetMap;  // unset until the details are loaded, or if the activity has no goals

    virtual void UpdateBriefInfo(int id, ActivityTypes type, bool anyReward);
    void UpdateDetailInfo(bool infinite, DateTime start, DateTime end, std::optional<TaskList> tasks);
    void UpdateTaskMap(std::optional<TaskList> tasks);
    bool HasDetails() const { return Infinite || StartTime.IsSet(); }
    int GetNotifyNum() const { return AnyReward; }
};

// The growth fund, which only has goals after it was bought.
class FoundationViewModel : public ActivityViewModel {
public:
    bool HaveBuy = false;
    const ActivityFoundation* Config = nullptr;
    std::optional<NetItemInfo> CostItem;

    void UpdateBriefInfo(int id, ActivityTypes type, bool anyReward) override;
};
