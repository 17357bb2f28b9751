/*
 * Stands in for a video SDK by playing through the callbacks of a successful or failed ad without
 * showing anything. Current falls back to it while no other implementation is set. Calls are
 * recorded at once, but the listener is answered from a task posted to MainThreadQueue.
 */
#include "platform/services/VideoAdsStandIn.h"

#include "platform/services/MainThreadQueue.h"

namespace {

VideoAds* current = nullptr;

}  // namespace

VideoAds& VideoAds::Current() {
    return current ? *current : VideoAdsStandIn::Instance();
}
void VideoAds::SetCurrent(VideoAds* ads) {
    current = ads;
}

VideoAdsStandIn& VideoAdsStandIn::Instance() {
    static VideoAdsStandIn instance;
    return instance;
}

void VideoAdsStandIn::Load(const VideoAdRequest& request, std::shared_ptr<VideoAdLoadListener> listener) {
    requests.push_back(request);
    // The error is copied here, so a later change of loadError doesn't affect this load.
    MainThreadQueue::Post([listener, error = loadError, slot = request.slotId] {
        if (!error.empty()) return listener->OnError(1, error);
        listener->OnRewardVideoAdLoad(std::make_shared<VideoAd>(VideoAd{slot}));
        listener->OnRewardVideoAdCached();
    });
}

void VideoAdsStandIn::Show(std::shared_ptr<VideoAd> ad, std::shared_ptr<VideoAdInteractionListener> listener,
                           const std::map<std::string, int>& /*sceneMap*/) {
    shownSlots.push_back(ad->slotId);
    // The listener then gets no callback at all, not even OnAdShow.
    if (!reportsEnd) return;
    MainThreadQueue::Post([listener, isVerified = earnsReward] {
        listener->OnAdShow();
        listener->OnVideoComplete();
        listener->OnRewardVerify(isVerified);
        listener->OnAdClose();
    });
}
