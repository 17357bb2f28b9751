#include "city/activities/ActivityManager.h"

void ActivityManager::SetRewardMap(int curTaskIndex, bool anyReward, const std::vector<int>& idList,
                                   std::vector<ActivityViewModel::TaskInfo>& taskInfoList) {
    int index = 0;
    for (const int id : idList) {
        taskInfoList.push_back({id, index, curTaskIndex, index == curTaskIndex && anyReward});
        ++index;
    }
}
