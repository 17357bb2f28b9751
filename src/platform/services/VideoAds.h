#pragma once
#include <map>
#include <memory>
#include <string>

struct VideoAdRequest {
    std::string slotId;
    std::string userId;
    int imageWidth = 1920;
    int imageHeight = 1080;
    std::string rewardName;
    int rewardAmount = 1;
    std::string mediaExtra;
    bool isRenderedBySdk = true;  // the SDK draws the ad itself ("express" rendering), if possible
};

// A loaded rewarded video, which can be shown once.
struct VideoAd {
    std::string slotId;
};

// Callbacks while a video is loading, on the main thread: either an error, or first "loaded" and then "cached".
class VideoAdLoadListener {
public:
    virtual ~VideoAdLoadListener() = default;
    virtual void OnError(int code, const std::string& message) = 0;
    virtual void OnRewardVideoAdLoad(std::shared_ptr<VideoAd> ad) = 0;
    virtual void OnRewardVideoAdCached() = 0;
};

// Callbacks while a video is shown. On the main thread.
class VideoAdInteractionListener {
public:
    virtual ~VideoAdInteractionListener() = default;
    virtual void OnAdShow() = 0;
    virtual void OnAdVideoBarClick() = 0;
    virtual void OnAdClose() = 0;
    virtual void OnVideoComplete() = 0;
    virtual void OnViewRenderFail() = 0;
    virtual void OnVideoError(int code, const std::string& message) = 0;
    virtual void OnRewardVerify(bool verified) = 0;
    virtual void OnRewardVerifyFail() = 0;
    virtual void OnAdShowFailed(int code, const std::string& message) = 0;
    virtual void OnSkippedVideo() = 0;
    virtual void OnWaterfallRitFillFail(const std::string& message) = 0;
};

// Interface of the rewarded-video SDK.
class VideoAds {
public:
    static constexpr const char* SceneTypeKey = "scene_type";

    // The active implementation: a stub, unless the build sets a real one.
    static VideoAds& Current();
    static void SetCurrent(VideoAds* ads);  // null restores the stub

    virtual ~VideoAds() = default;
    virtual void Load(const VideoAdRequest& request, std::shared_ptr<VideoAdLoadListener> listener) = 0;
    virtual void Show(std::shared_ptr<VideoAd> ad, std::shared_ptr<VideoAdInteractionListener> listener,
                      const std::map<std::string, int>& sceneMap) = 0;
};
