#pragma once
#include <vector>

// An activity as the player sees it.
class ActivityViewModel {
public:
    // One of its tasks.
    struct TaskInfo {
        int TaskId = 0;  // 0: none of the table's
        int Index = 0;
        int CurTastIndex = 0;  // where the player stands
        bool CanGetReward = false;

        bool IsGetReward() const { return Index < CurTastIndex; }
    };
};
