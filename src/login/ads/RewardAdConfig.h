#pragma once

#include <string>
#include <vector>

// A place where the game offers rewarded videos.
struct RewardAd {
    std::string Id;
    int DailyCnt = 0;
    int WatchCD = 60;

    static const RewardAd* GetById(const std::string& id);
};

// A step of the daily ladder of ad tasks, as it is shown; the server grants the reward.
struct AdTask {
    struct Reward {
        int ItemId = 0;
        int Count = 0;
    };
    int Index = 0;
    std::string Desc;
    std::vector<Reward> FixedRewardInfoList;

    static const std::vector<AdTask>& All();
};
