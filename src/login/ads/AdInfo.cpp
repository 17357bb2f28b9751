/*
 * Counts a watched ad and stores both times; an unknown id changes nothing.
 */
#include "login/ads/AdInfo.h"

void AdInfo::OnWatchAdSuccess(const std::string& adId, DateTime lastWatchTime) {
    AdWatchData* data = AdDataMap.Find(adId);
    if (!data) return;
    ++data->TodayWatchCnt;
    data->LastWatchTime = lastWatchTime;
    data->ServerRecordTime = Clock::Date();
}
