#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/fx/Manager.h"
#include "net/ActionResult.h"

// Plays rewarded videos, one at a time: asks the server for permission, shows the video, claims the reward.
class AdManager : public Manager<AdManager> {
public:
    static constexpr const char* OfflineDoubleAdID = "离线双倍";
    static constexpr const char* AddStrengthAdID = "获得体力";
    static constexpr const char* ADTaskAdID = "广告任务";
    static constexpr const char* FinishBattleDoubleAdID = "通关双倍";

    void StartWatchAd(const std::string& adId);
    int GetLeftWatchCnt(const std::string& adId) const;  // videos that can still be watched today

private:
    void PlayAdOrGiveReward(const std::string& adId, ActionResult* result);
    void OnPlayRewardResult(const std::string& adId, bool verified, const std::string& text);
    void OnGetAdReward(const std::string& adId);
    // Videos left today and rewards claimed. The sum only changes if the reply to a granted reward is lost.
    int LeftAndClaimed(const std::string& adId);
    void ClaimNextReward();
    void EndClaim();
    void AskToRetryClaim(const std::string& adId, int leftAndClaimed);
    void RetryClaim(const std::string& adId, int leftAndClaimed);
    static void ShowTaskReward(ActionResult* result);

    std::vector<std::string> m_rewardsToClaim;  // ids of verified videos; the reward of the first one is being claimed
    std::map<std::string, int> m_claimCounts;   // number of claimed rewards, by ad id
    Ref<Tracked> m_claimSession;                // login session of these videos
};
