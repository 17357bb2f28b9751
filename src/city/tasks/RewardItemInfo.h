#pragma once

// So many of an item or of a currency, as a reward.
struct RewardItemInfo {
    int typeId = 0;
    int rewardNum = 0;
};
