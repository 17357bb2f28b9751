#pragma once

#include <functional>
#include <string>

// The game's side of the ad network: loads one rewarded video, shows it, and tells whether its reward is due.
struct AdHelper {
    using ResultAction = std::function<void(bool verified, const std::string& text)>;

    static void LoadAndPlayRewardAd(const std::string& slotId, const std::string& userId, ResultAction resultAction);
};
