#include "login/ads/AdHelper.h"

#include "app/EventManager.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/scene/Time.h"
#include "platform/services/VideoAds.h"

namespace {

// At most one video is loaded ahead. It plays as soon as it is both loaded and requested.
struct AdState {
    std::shared_ptr<VideoAd> ad;
    bool rewardVideoAdLoadSuccess = false;
    AdHelper::RewardResultHandler onRewardAdResult;  // called with the result of the pending request
    std::weak_ptr<VideoAdLoadListener> newestLoad;   // only its failure ends that request
    double noVideosUntil = 0;                        // in terms of Time::RealNow
};

AdState& adState() {
    static AdState instance;
    return instance;
}

void ReportResult(AdHelper::RewardResultHandler& onResult, bool verified, int code, const std::string& text) {
    Log::Line(Format("Rewarded video: {0}, {1}, {2}", verified ? "verified" : "no reward", code, text));
    std::exchange(onResult, nullptr)(verified, text);
}

void ReportNoVideo(AdHelper::RewardResultHandler& onResult, int code, const std::string& text) {
    constexpr double RetrySeconds = 300;
    if (onResult) adState().noVideosUntil = Time::RealNow() + RetrySeconds;
    ReportResult(onResult, false, code, text);
}

// Each shown video has its own result, since another one can be requested before the SDK has verified it.
class RewardAdInteractionListener : public VideoAdInteractionListener {
public:
    explicit RewardAdInteractionListener(AdHelper::RewardResultHandler onResult) : m_onResult(std::move(onResult)) {}

private:
    void OnAdShow() override { Log::Line("RewardAd OnAdShow"); }
    void OnAdVideoBarClick() override { Log::Line("RewardAd OnAdVideoBarClickAction"); }
    void OnAdClose() override {
        Log::Line("RewardAd OnAdClose");
        EventManager::DispatchSimpleEvent(CustomEventType::Net_LoadEnd);
        EventManager::DispatchSimpleEvent(CustomEventType::EndWatchAd);  // the result may come late, or never
    }
    void OnVideoComplete() override { Log::Line("RewardAd OnVideoComplete"); }
    void OnViewRenderFail() override { Log::Line("RewardAd OnViewRenderFail"); }
    void OnVideoError(int code, const std::string& message) override {
        Log::Line("RewardAd OnVideoError" + std::to_string(code) + ",errorMsg:" + message);
    }
    void OnRewardVerify(bool verified) override {
        ReportResult(m_onResult, verified, verified ? 0 : 1, verified ? "success" : "fail");
    }
    void OnRewardVerifyFail() override { ReportResult(m_onResult, false, 1, "fail"); }
    void OnAdShowFailed(int code, const std::string& message) override {
        Log::Line("RewardAd OnAdShowFailed" + std::to_string(code) + ",errorMsg:" + message);
        ReportNoVideo(m_onResult, code, message);
    }
    void OnSkippedVideo() override { Log::Line("RewardAd OnSkippedVideo"); }
    void OnWaterfallRitFillFail(const std::string& message) override {
        Log::Line("RewardAd OnWaterfallRitFillFail" + message);
    }

    AdHelper::RewardResultHandler m_onResult;
};

// Plays the loaded video if a request is still pending. A request ends at a log-out, or when the player was told that
// no video is available.
void TryPlayRewardAd() {
    AdState& ads = adState();
    const bool isResultAwaited = ads.onRewardAdResult && !ads.onRewardAdResult.IsTargetDestroyed();
    if (!ads.rewardVideoAdLoadSuccess || !isResultAwaited) return;
    ads.rewardVideoAdLoadSuccess = false;
    constexpr int AdPlacementType = 10;  // tells the SDK at which kind of place in the game the video is shown
    auto listener = std::make_shared<RewardAdInteractionListener>(std::exchange(ads.onRewardAdResult, nullptr));
    VideoAds::Current().Show(std::exchange(ads.ad, nullptr), std::move(listener),
                             {{VideoAds::SceneTypeKey, AdPlacementType}});
}

class RewardAdLoadListener : public VideoAdLoadListener {
    void OnError(int code, const std::string& message) override {
        Log::Line("OnRewardAdLoadError");
        if (adState().newestLoad.lock().get() != this) return;
        ReportNoVideo(adState().onRewardAdResult, code, message);
    }
    void OnRewardVideoAdLoad(std::shared_ptr<VideoAd> ad) override { m_loadedVideo = std::move(ad); }
    void OnRewardVideoAdCached() override {
        if (!m_loadedVideo) return;  // SDKs may report it twice, and a video can only be shown once
        adState().ad = std::exchange(m_loadedVideo, nullptr);
        adState().rewardVideoAdLoadSuccess = true;
        adState().noVideosUntil = 0;
        TryPlayRewardAd();
    }

    std::shared_ptr<VideoAd> m_loadedVideo;  // each listener keeps its own video, since several can be loading at once
};

}  // namespace

void AdHelper::LoadAndPlayRewardAd(const std::string& slotId, const std::string& userId,
                                   RewardResultHandler resultAction) {
    adState().onRewardAdResult = std::move(resultAction);
    if (adState().rewardVideoAdLoadSuccess) {
        TryPlayRewardAd();
        return;
    }
    VideoAdRequest request;
    request.slotId = slotId;
    request.userId = userId;
    request.rewardName = "金币";
    request.mediaExtra = "media_extra";
    const auto listener = std::make_shared<RewardAdLoadListener>();
    adState().newestLoad = listener;
    VideoAds::Current().Load(request, listener);
}

bool AdHelper::HasNoVideos() {
    return Time::RealNow() < adState().noVideosUntil;
}

void AdHelper::Reset() {
    adState() = {};
}
