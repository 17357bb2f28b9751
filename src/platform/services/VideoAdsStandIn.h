#pragma once
#include <string>
#include <vector>

#include "platform/services/VideoAds.h"

// A stub for builds without an ad SDK. Records its calls, and replies immediately with the results set in its fields.
class VideoAdsStandIn : public VideoAds {
public:
    static VideoAdsStandIn& Instance();

    std::string loadError;    // if set, loading fails with this error
    bool earnsReward = true;  // whether a watched video earns the reward
    bool reportsEnd = true;   // false: a shown video never reports its end

    std::vector<VideoAdRequest> requests;
    std::vector<std::string> shownSlots;  // ad slots whose videos were shown

    void Load(const VideoAdRequest& request, std::shared_ptr<VideoAdLoadListener> listener) override;
    void Show(std::shared_ptr<VideoAd> ad, std::shared_ptr<VideoAdInteractionListener> listener,
              const std::map<std::string, int>& sceneMap) override;
};
