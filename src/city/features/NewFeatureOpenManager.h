#pragma once
#include <string>

#include "config/city/NewFeatureOpenConfig.h"

// Whether a feature is unlocked: by a chapter battle, or from the start.
struct NewFeatureOpenManager {
    static bool IsFeatureOpen(FeatureType type);
    static bool CheckFeatureOpen(FeatureType type);  // like IsFeatureOpen; also tells the player how to unlock it
    static const std::string& GetFeatureNotOpenTips(FeatureType type);  // empty if the feature has no unlock condition
};
