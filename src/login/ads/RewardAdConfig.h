#pragma once

#include <string>
#include <vector>

// One kind of rewarded videos, which can be watched DailyCnt times a day. WatchCD is unused.
struct RewardAd {
    std::string Id;
    int DailyCnt = 0;
    int WatchCD = 60;

    static const RewardAd* GetById(const std::string& id);
};

// One daily task for watching videos, as displayed; the server grants the reward.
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
