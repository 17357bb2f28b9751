#include "login/ads/AdInfo.h"

#include "net/ActionResult.h"

void AdInfo::TakeInfo(const ActionResult& result) {
    AdDataMap.Clear();
    ServerRecordTime = Clock::Date();
    LastResetTime = result.Date("LastResetTime");
    FreeAdTimeLimit = result.Date("FreeAdTimeLimit");
    for (const ActionResult& ad : result.List("AdDataList")) {
        const std::string& id = ad.Text("AdId");
        AdDataMap.Add(id, {id, ad.Int("TodayWatchCnt"), ad.Date("LastWatchTime"), ServerRecordTime});
    }
}

void AdInfo::OnWatchAdSuccess(const std::string& adId, DateTime lastWatchTime) {
    AdWatchData* data = AdDataMap.Find(adId);
    if (!data) return;
    ++data->TodayWatchCnt;
    data->LastWatchTime = lastWatchTime;
    data->ServerRecordTime = Clock::Date();
}
