#pragma once
#include <string>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"
#include "platform/services/Clock.h"

// How many of one kind of rewarded videos the player has watched today.
struct AdWatchData {
    std::string PosID;
    int TodayWatchCnt = 0;
    DateTime LastWatchTime;
    DateTime ServerRecordTime;
};

class AdInfo : public Tracked {
public:
    OrderedMap<std::string, AdWatchData> AdDataMap;
    DateTime LastResetTime;
    DateTime FreeAdTimeLimit;
    DateTime ServerRecordTime;

    void OnWatchAdSuccess(const std::string& adId, DateTime lastWatchTime);
};
