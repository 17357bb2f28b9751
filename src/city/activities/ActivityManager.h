#pragma once

#include <memory>
#include <vector>

#include "app/ui/AwardViewModel.h"
#include "city/activities/ActivityViewModel.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"

// The current activities, in the server's order.
class ActivityManager : public Tracked {
public:
    OrderedMap<int, std::shared_ptr<ActivityViewModel>> CurActivityMap;

    void UpdateBriefActivityList(Handler<> onUpdateFinish, bool showLoading = true, Handler<> onFailed = nullptr);
    void UpdateActivityDetail(int actId, Handler<> onUpdateFinish, Handler<> onFailed = nullptr);
    void GetActivityAward(int activityId, int taskIndex, int taskId, Handler<const AwardViewModel::List&> onGetAward);
    void BuyFoundation(int activityId, Handler<> onBuyEnd);
    int GetNotifyNum() const;

    std::shared_ptr<ActivityViewModel> FindActivity(int activityId) const;
    std::vector<std::shared_ptr<ActivityViewModel>> GetVisibleActivities()
        const;  // only activities that this player can see

    // One activity in the list that the server sends.
    struct ActivityBrief {
        int id = 0;
        ActivityTypes type{};
        bool anyReward = false;
    };
    void ApplyActivityList(
        const std::vector<ActivityBrief>& list);  // removes activities that are missing from the list

    // Appends a task for each id. Only the current task can have a reward to claim.
    static void SetRewardMap(int curTaskIndex, bool anyReward, const std::vector<int>& idList,
                             ActivityViewModel::TaskList& taskInfoList);
};
