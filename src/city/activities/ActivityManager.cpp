/*
 * Holds the player's activities in one ordered map and sends the requests that load them, claim
 * their rewards and buy the fund. The sending methods don't touch the map; ApplyActivityList
 * replaces it as a whole and reuses known models, so that loaded details survive a new list. It
 * then dispatches ActivityNotifyChange, the event given to the red dot below, whose count comes
 * from GetNotifyNum. FindActivity sees the whole map, while the count and the displayed list leave
 * out activities hidden from this player.
 */
#include "city/activities/ActivityManager.h"

#include <algorithm>
#include <set>

#include "app/EventManager.h"
#include "app/NotifyManager.h"
#include "config/ConfigManager.h"
#include "config/activities/ActivityConfig.h"
#include "login/payment/ChargeMgr.h"
#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"

static const RedDot activityRewards(NotifyType::ActivityAward, {CustomEventType::ActivityNotifyChange},
                                    [] { return UserInfo::ActivityManager->GetNotifyNum(); });

void ActivityViewModel::UpdateBriefInfo(int id, ActivityTypes type, bool anyReward) {
    ActivityId = id;
    Type = type;
    AnyReward = anyReward;
}

void ActivityViewModel::UpdateDetailInfo(bool infinite, DateTime start, DateTime end, std::optional<TaskList> tasks) {
    Infinite = infinite;
    StartTime = start;
    EndTime = end;
    UpdateTaskMap(std::move(tasks));
}

void ActivityViewModel::UpdateTaskMap(std::optional<TaskList> tasks) {
    TaskCanGetMap = std::move(tasks);
    // Without tasks, the flag from the brief list stays. An empty list clears it, because any_of
    // finds nothing there.
    if (TaskCanGetMap) AnyReward = std::ranges::any_of(*TaskCanGetMap, &TaskInfo::CanGetReward);
}

void FoundationViewModel::UpdateBriefInfo(int id, ActivityTypes type, bool anyReward) {
    ActivityViewModel::UpdateBriefInfo(id, type, anyReward);
    Config = ConfigManager::ActivityFoundation.GetConfigByID(id);
    // Models are reused, so the cost of an earlier config has to go first. It stays unset if the
    // config is missing or lists no cost.
    CostItem.reset();
    if (Config && !Config->CostItemList.empty()) CostItem = Config->CostItemList.front();
}

void ActivityManager::UpdateBriefActivityList(Handler<> onUpdateFinish, bool showLoading, Handler<> onFailed) {
    Net::Send(ActionType::ActivityList, onUpdateFinish, {}, showLoading, std::move(onFailed));
}

void ActivityManager::UpdateActivityDetail(int actId, Handler<> onUpdateFinish, Handler<> onFailed) {
    Net::Send(ActionType::ActivityDetail, onUpdateFinish, ActionParam().Int("id", actId), std::move(onFailed));
}

void ActivityManager::GetActivityAward(int activityId, int taskIndex, int taskId,
                                       Handler<const AwardViewModel::List&> onGetAward) {
    auto onReply = [onGetAward](ActionResult* result) {
        onGetAward(AwardViewModel::TransformNetAward(result->List<NetChangeItemInfo>("rewardList")));
    };
    Net::Send(ActionType::ActvityReward, {this, onReply},
              ActionParam().Int("actId", activityId).Int("tIndex", taskIndex).Int("taskId", taskId));
}

void ActivityManager::BuyFoundation(int activityId, Handler<> onBuyEnd) {
    Net::Send(ActionType::ActivityBuyFoundation, onBuyEnd, ActionParam().Int("activityId", activityId));
}

// Gives 0 or 1, not a total: three activities with rewards still give 1. Hidden activities don't
// count.
int ActivityManager::GetNotifyNum() const {
    return std::ranges::any_of(GetVisibleActivities(),
                               [](const auto& activity) { return activity->GetNotifyNum() > 0; });
}

std::shared_ptr<ActivityViewModel> ActivityManager::FindActivity(int activityId) const {
    const auto* found = CurActivityMap.Find(activityId);
    return found ? *found : nullptr;
}

// Some activities are only listed for players who have paid.
std::vector<std::shared_ptr<ActivityViewModel>> ActivityManager::GetVisibleActivities() const {
    // These are activity ids, not types. With a count of 29, activity 6 is hidden; with 30 it is
    // listed.
    static const std::set<int> _ChargeActivityMap{6, 7, 9, 15, 16, 18, 19, 20};
    constexpr int _ShowChargeActivityNeed = 30;
    const bool hasPaidEnough = UserInfo::chargeMgr->TotalChargeCnt >= _ShowChargeActivityNeed;
    std::vector<std::shared_ptr<ActivityViewModel>> visibleActivities;
    for (const auto& [id, model] : CurActivityMap) {
        if (hasPaidEnough || !_ChargeActivityMap.contains(id)) visibleActivities.push_back(model);
    }
    return visibleActivities;
}

void ActivityManager::ApplyActivityList(const std::vector<ActivityBrief>& list) {
    // Filled separately because FindActivity must still search the old map during the loop. The
    // event comes after the swap, so its listeners read the new list.
    OrderedMap<int, std::shared_ptr<ActivityViewModel>> currentActivities;
    for (const ActivityBrief& brief : list) {
        std::shared_ptr<ActivityViewModel> activity = FindActivity(brief.id);
        if (!activity && brief.type == ActivityTypes::Foundation) activity = std::make_shared<FoundationViewModel>();
        if (!activity) activity = std::make_shared<ActivityViewModel>();
        activity->UpdateBriefInfo(brief.id, brief.type, brief.anyReward);
        currentActivities.Add(brief.id, activity);
    }
    CurActivityMap = std::move(currentActivities);
    EventManager::DispatchSimpleEvent(CustomEventType::ActivityNotifyChange);
}

void ActivityManager::SetRewardMap(int curTaskIndex, bool anyReward, const std::vector<int>& idList,
                                   ActivityViewModel::TaskList& taskInfoList) {
    int index = 0;
    for (const int id : idList) {
        // With ids {11, 12, 13}, curTaskIndex 1 and anyReward true, only task 12 can be claimed.
        // isClaimed stays unset, so IsGetReward counts task 11 as claimed, because 0 < 1.
        taskInfoList.push_back({id, index, curTaskIndex, index == curTaskIndex && anyReward});
        ++index;
    }
}
