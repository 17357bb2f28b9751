#pragma once

#include <string>

#include "platform/base/Tracked.h"

// Connects the game with the ad SDK: loads a rewarded video, shows it and reports whether the reward was earned.
struct AdHelper {
    using RewardResultHandler = Handler<bool, const std::string&>;  // whether the reward was earned, and an error text

    static void LoadAndPlayRewardAd(const std::string& slotId, const std::string& userId,
                                    RewardResultHandler resultAction);
    static bool HasNoVideos();  // true for some minutes after no video could be loaded or shown
    static void Reset();        // drops a loaded video and a pending request
};
