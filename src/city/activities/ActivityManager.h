#pragma once
#include <vector>

#include "city/activities/ActivityViewModel.h"

class ActivityManager {
public:
    // Appends a task for each id. Only the one where the player stands can have a reward to take.
    static void SetRewardMap(int curTaskIndex, bool anyReward, const std::vector<int>& idList,
                             std::vector<ActivityViewModel::TaskInfo>& taskInfoList);
};
