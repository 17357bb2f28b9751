#pragma once

#include <string>

#include "platform/base/Tracked.h"

// The game's side of the ad network: loads one rewarded video, shows it, and tells whether its reward is due.
struct AdHelper {
    using ResultAction = Handler<bool, const std::string&>;  // whether the reward is due, and a text

    static void LoadAndPlayRewardAd(const std::string& slotId, const std::string& userId, ResultAction resultAction);
};
