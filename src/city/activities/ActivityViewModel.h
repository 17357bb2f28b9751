#pragma once

#include <optional>
#include <vector>

#include "net/records/NetItemInfo.h"
#include "platform/services/Clock.h"

enum class ActivityTypes;
struct ActivityFoundation;

// An activity as the player sees it.
class ActivityViewModel {
public:
    // One of its goals.
    struct TaskInfo {
        int TaskId = 0;  // 0: none of the table's
        int Index = 0;
        int CurTastIndex = 0;  // where the player stands
        bool CanGetReward = false;

        bool IsGetReward() const { return Index < CurTastIndex; }
    };
    using TaskList = std::vector<TaskInfo>;

    virtual ~ActivityViewModel() = default;

    int ActivityId = 0;
    ActivityTypes Type{};
    bool AnyReward = false;  // as the latest reply had it, whichever it was
    bool Infinite = false;
    DateTime StartTime, EndTime;
    std::optional<TaskList> TaskCanGetMap;  // none before its details are known, or when it has no goals

    virtual void UpdateBriefInfo(int id, ActivityTypes type, bool anyReward);
    void UpdateDetailInfo(bool infinite, DateTime start, DateTime end, std::optional<TaskList> tasks);
    void UpdateTaskMap(std::optional<TaskList> tasks);
    bool HasDetails() const { return Infinite || StartTime.IsSet(); }
    int GetNotifyNum() const { return AnyReward; }
};

// The growth fund: it has goals once it is bought.
class FoundationViewModel : public ActivityViewModel {
public:
    bool HaveBuy = false;
    const ActivityFoundation* Config = nullptr;
    std::optional<NetItemInfo> CostItem;

    void UpdateBriefInfo(int id, ActivityTypes type, bool anyReward) override;
};
