/*
 * Holds two fixed tables that are built on first use and kept afterwards: the daily limit for each
 * kind of rewarded video, and the daily tasks with the rewards they display.
 */
#include "login/ads/RewardAdConfig.h"

#include <algorithm>

#include "login/ads/AdManager.h"

const RewardAd* RewardAd::GetById(const std::string& id) {
    static const std::vector<RewardAd> rows = {
        {AdManager::OfflineDoubleAdID, 20},
        {AdManager::AddStrengthAdID, 3},
        {AdManager::ADTaskAdID, 25},
        {AdManager::FinishBattleDoubleAdID, 35},
    };
    const auto found = std::find_if(rows.begin(), rows.end(), [&](const RewardAd& row) { return row.Id == id; });
    // The pointer refers to a row of the static table and so stays valid; an unknown id gives
    // null.
    return found == rows.end() ? nullptr : &*found;
}

const std::vector<AdTask>& AdTask::All() {
    static const std::vector<AdTask> tasks = [] {
        constexpr int TaskCount = 25, GoldItemId = 1000, DiamondItemId = 1001, LotteryTicketItemId = 400;
        std::vector<AdTask> newTasks;
        for (int index = 1; index <= TaskCount; ++index) {
            AdTask task{
                index, "钻石X30,金币X2万", {{GoldItemId, index == TaskCount ? 200000 : 20000}, {DiamondItemId, 30}}};
            // Tasks 1 and 10 show a third reward, so text and list change together. The task card
            // has exactly three reward slots.
            if (index == 1 || index == 10) {
                task.Desc = "10连抽X1,钻石X30,金币X2万";
                task.FixedRewardInfoList.push_back({LotteryTicketItemId, 1});
            }
            newTasks.push_back(std::move(task));
        }
        return newTasks;
    }();
    return tasks;
}
