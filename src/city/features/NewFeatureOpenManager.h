#pragma once
#include <string>

#include "config/city/NewFeatureOpenConfig.h"

// Whether a feature of the game is open: it opens with a battle of the chapters, or was never closed.
struct NewFeatureOpenManager {
    static bool IsFeatureOpen(FeatureType type);
    static bool CheckOpen(FeatureType type);                            // the same, and tells the player when it opens
    static const std::string& GetFeatureNotOpenTips(FeatureType type);  // empty for one that was never closed
};
