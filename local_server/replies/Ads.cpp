#include "Reply.h"

namespace local_server {

namespace {

struct Advertisement {
    int watched = 0;
    int64_t lastTime = 0;
};

struct AdvertisementsDay {
    std::map<std::string, Advertisement> places = {{"获得体力", {}}, {"广告任务", {}}};
};

// Until then, watching is skipped and rewarded all the same.
struct FreeOfAdvertisements {
    int64_t until = 0;
};

}  // namespace

static const Reply advertisements(2201, [](Request& request, Body& body) {
    body.Date(request.world.Midnight()).Date(request.role->Of<FreeOfAdvertisements>().until);
    body.List(request.Daily<AdvertisementsDay>().places,
              [&](const auto& place) { body.Text(place.first).Int(place.second.watched).Date(place.second.lastTime); });
});

}  // namespace local_server
