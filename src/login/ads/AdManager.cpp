/*
 * Leads from the wish to watch an ad to the granted reward. The server's reply to StartWatchAd
 * either grants the reward at once or starts a video, and a verified video puts its id into a
 * queue whose claims are sent one at a time. Replies arrive in callbacks bound to the session. The
 * claim counts and the watches left together show whether a failed claim was granted after all.
 */
#include "login/ads/AdManager.h"

#include <algorithm>

#include "app/EventManager.h"
#include "app/ui/AwardViewModel.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "login/ads/AdHelper.h"
#include "login/ads/AdInfo.h"
#include "login/ads/RewardAdConfig.h"
#include "net/Net.h"
#include "net/records/NetChangeItemInfo.h"
#include "net/records/NetStrengInfo.h"
#include "platform/services/Settings.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"

// The clamp keeps the result within 0 and DailyCnt: 7 watched of 5 leave 0. An unknown id or
// missing data also gives 0.
int AdManager::GetLeftWatchCnt(const std::string& adId) const {
    const RewardAd* rewardAd = RewardAd::GetById(adId);
    const AdWatchData* data = UserInfo::AdData->AdDataMap.Find(adId);
    return rewardAd && data ? rewardAd->DailyCnt - std::clamp(data->TodayWatchCnt, 0, rewardAd->DailyCnt) : 0;
}

void AdManager::StartWatchAd(const std::string& adId) {
    if (!RewardAd::GetById(adId)) {
        SimpleTip::ShowTip("错误的广告位ID：" + adId);
        return;
    }
    // The session is the callback's target, so that a player who logs in later doesn't get the reward.
    Net::Send(ActionType::StartWatchAd,
              {UserInfo::Session(), [this, adId](ActionResult* result) { PlayAdOrGiveReward(adId, result); }},
              ActionParam().Text("adId", adId));
}

void AdManager::PlayAdOrGiveReward(const std::string& adId, ActionResult* result) {
    if (result->Bool("isFree")) {
        OnGetAdReward(adId);
        return;
    }
    EventManager::QueueSimpleEvent(CustomEventType::Net_Loading);
    EventManager::DispatchSimpleEvent(CustomEventType::StartWatchAd);
    AdHelper::LoadAndPlayRewardAd(Settings::Text("adSlotId"), std::to_string(UserInfo::UserId),
                                  {UserInfo::Session(), [this, adId](bool verified, const std::string& text) {
                                       OnPlayRewardResult(adId, verified, text);
                                   }});
}

void AdManager::OnPlayRewardResult(const std::string& adId, bool verified, const std::string& text) {
    EventManager::DispatchSimpleEvent(CustomEventType::EndWatchAd);
    EventManager::QueueSimpleEvent(CustomEventType::Net_LoadEnd);
    if (verified) {
        OnGetAdReward(adId);
    } else {
        SimpleTip::ShowTip("获取广告奖励错误：" + text);
    }
}

// The SDK can verify several videos at once. Their rewards are claimed one after the other.
void AdManager::OnGetAdReward(const std::string& adId) {
    if (adId != ADTaskAdID && adId != AddStrengthAdID) return;
    // Claims of an earlier session would keep the queue from ever having size 1, and no new claim
    // would start.
    if (m_claimSession != UserInfo::Session()) m_rewardsToClaim.clear();
    m_claimSession = UserInfo::Session();
    m_rewardsToClaim.push_back(adId);
    // A claim stays at the front until EndClaim, so a size of 1 means that no other one is
    // running.
    if (m_rewardsToClaim.size() == 1) ClaimNextReward();
}

// A granted claim lowers the first number and raises the second, so the sum stays equal once both
// are up to date.
int AdManager::LeftAndClaimed(const std::string& adId) {
    return GetLeftWatchCnt(adId) + m_claimCounts[adId];
}

void AdManager::ClaimNextReward() {
    const std::string adId = m_rewardsToClaim.front();
    const bool isTaskReward = adId == ADTaskAdID;
    const auto onClaimed = [this, adId, isTaskReward](ActionResult* result) {
        ++m_claimCounts[adId];
        isTaskReward ? ShowTaskReward(result) : SimpleTip::ShowTip("获得广告奖励体力");
        EndClaim();
    };
    // The sum is taken before sending, for comparison in RetryClaim. A failed claim also leaves
    // the queue, so the others go on while the player is asked.
    const auto onFailed = [this, adId, leftAndClaimed = LeftAndClaimed(adId)] {
        AskToRetryClaim(adId, leftAndClaimed);
        EndClaim();
    };
    Net::Send(isTaskReward ? ActionType::GetAdTaskAdReward : ActionType::GetStrengthAdReward,
              {UserInfo::Session(), onClaimed}, {}, {UserInfo::Session(), onFailed});
}

void AdManager::EndClaim() {
    m_rewardsToClaim.erase(m_rewardsToClaim.begin());
    if (!m_rewardsToClaim.empty()) ClaimNextReward();
}

void AdManager::AskToRetryClaim(const std::string& adId, int leftAndClaimed) {
    TipOption::Ask("广告奖励没有领到，要再试一次吗？", [=, this] { RetryClaim(adId, leftAndClaimed); });
}

// Claims the reward again, unless the server has already granted it and only its reply was lost.
void AdManager::RetryClaim(const std::string& adId, int leftAndClaimed) {
    // With 3 left and 2 claimed, the sum is 5. If the server granted the claim but the reply was
    // lost, the fresh data say 2 left, and 4 is less than 5.
    const auto onCounted = [=, this] {
        if (LeftAndClaimed(adId) >= leftAndClaimed) return OnGetAdReward(adId);  // higher if a new day has begun
        // Makes up for the lost reply, so that the sum is right for later claims.
        ++m_claimCounts[adId];
        SimpleTip::ShowTip("广告奖励已发放");
    };
    Net::Send(ActionType::GetAdDataInfo, {UserInfo::Session(), onCounted}, {},
              {UserInfo::Session(), [=, this] { AskToRetryClaim(adId, leftAndClaimed); }});
}

void AdManager::ShowTaskReward(ActionResult* result) {
    MainCityManager::Open<RewardView>("广告任务奖励", result->List<NetChangeItemInfo>("rewardList"));
    EventManager::QueueSimpleEvent(CustomEventType::WatchAdTaskSuccess);
}
