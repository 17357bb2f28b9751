#pragma once

// An amount of an item or currency as a reward.
struct RewardItemInfo {
    int typeId = 0;
    int rewardNum = 0;
};
