#include "replies/Ads.h"

#include "Records.h"
#include "Reply.h"
#include "replies/Stamina.h"

namespace local_server {

namespace {

const char* const StaminaPlace = "获得体力";
const char* const TaskPlace = "广告任务";
constexpr int StaminaReward = 120;
constexpr int LotteryTicket = 400;

struct Advertisement {
    int dailyCount = 0;
    int watched = 0;
    int64_t lastTime = 0;
};

struct AdvertisementsDay {
    std::map<std::string, Advertisement, std::less<>> places = {{StaminaPlace, {3}}, {TaskPlace, {25}}};
};

Advertisement& Place(const Request& request, std::string_view name) {
    auto& places = request.Daily<AdvertisementsDay>().places;
    auto place = places.find(name);
    if (place == places.end()) Refuse("错误的广告位");
    if (place->second.watched >= place->second.dailyCount) Refuse("今天的观看次数已经用完了");
    return place->second;
}

Advertisement& CountWatched(const Request& request, std::string_view name) {
    Advertisement& place = Place(request, name);
    ++place.watched;
    place.lastTime = request.world.Now();
    return place;
}

}  // namespace

// Sends noon as the time of today, so that daylight saving time can't change the date.
static const Reply advertisements(2201, [](Request& request, Body& body) {
    constexpr int64_t Noon = 12 * 3600;
    body.Date(request.world.Midnight() + Noon).Date(request.role->Of<FreeOfAdvertisements>().until);
    body.List(request.Daily<AdvertisementsDay>().places,
              [&](const auto& place) { body.Text(place.first).Int(place.second.watched).Date(place.second.lastTime); });
});

static const Reply startWatching(2202, [](Request& request, Body& body) {
    Place(request, request.Text("adId"));
    body.Byte(request.world.Now() < request.role->Of<FreeOfAdvertisements>().until);
});

static const Reply taskReward(2203, [](Request& request, Body& body) {
    const Advertisement& place = CountWatched(request, TaskPlace);
    Role& role = *request.role;
    std::vector<Change> awards = {role.Gain(Gold, place.watched == place.dailyCount ? 200000 : 20000),
                                  role.Gain(Diamond, 30)};
    if (place.watched == 1 || place.watched == 10) awards.push_back(role.Gain(LotteryTicket, 1));
    WriteChanges(body, awards);
    body.Date(place.lastTime);
});

static const Reply staminaReward(2205, [](Request& request, Body& body) {
    const Advertisement& place = CountWatched(request, StaminaPlace);
    GainStamina(request, StaminaReward);
    WriteStamina(request, body);
    body.Date(place.lastTime);
});

}  // namespace local_server
