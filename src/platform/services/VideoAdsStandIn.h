#pragma once
#include <string>
#include <vector>

#include "platform/services/VideoAds.h"

// Stands where a build has no ad network. It keeps what it was given and answers at once, as its fields tell.
class VideoAdsStandIn : public VideoAds {
public:
    static VideoAdsStandIn& Instance();

    std::string loadError;  // not empty: loading fails with it
    bool verified = true;   // the reward is due when a video was seen
    bool answers = true;    // false: a video that was shown never says how it ended

    std::vector<VideoAdRequest> requests;
    std::vector<std::string> shown;  // slots

    void Load(const VideoAdRequest& request, std::shared_ptr<VideoAdLoadListener> listener) override;
    void Show(std::shared_ptr<VideoAd> ad, std::shared_ptr<VideoAdInteractionListener> listener,
              const std::map<std::string, int>& sceneMap) override;
};
