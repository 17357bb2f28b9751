/*
 * Answers the requests about videos that are watched for rewards. Each video has a daily limit and
 * a counter in the role's data of the day. Request 2202 merely checks that a viewing is left; the
 * reward requests 2203 and 2205 check again, count the viewing and then hand out the gain, so the
 * limit holds even without a 2202 before.
 */
#include "replies/Ads.h"

#include "Records.h"
#include "Reply.h"
#include "replies/Stamina.h"

namespace local_server {

namespace {

const char* const StaminaAdId = "获得体力";
const char* const TaskAdId = "广告任务";
constexpr int StaminaReward = 120;
constexpr int LotteryTicket = 400;

struct Advertisement {
    int dailyLimit = 0;
    int watchedToday = 0;
    int64_t lastWatchTime = 0;
};

struct DailyAdvertisements {
    // The initial values are the daily limits: 3 videos for stamina, 25 for tasks. An id that
    // isn't listed here is refused.
    std::map<std::string, Advertisement, std::less<>> adsById = {{StaminaAdId, {3}}, {TaskAdId, {25}}};
};

Advertisement& FindAdvertisement(const Request& request, std::string_view adId) {
    auto& adsById = request.Daily<DailyAdvertisements>().adsById;
    auto advertisement = adsById.find(adId);
    if (advertisement == adsById.end()) Refuse("错误的广告位");
    if (advertisement->second.watchedToday >= advertisement->second.dailyLimit) Refuse("今天的观看次数已经用完了");
    return advertisement->second;
}

// The returned count already includes this viewing.
Advertisement& CountWatchedAdvertisement(const Request& request, std::string_view adId) {
    Advertisement& advertisement = FindAdvertisement(request, adId);
    ++advertisement.watchedToday;
    advertisement.lastWatchTime = request.world.Now();
    return advertisement;
}

}  // namespace

// Sends noon as the time of today, so that daylight saving time can't change the date.
static const Reply advertisements(2201, [](Request& request, Body& body) {
    constexpr int64_t SecondsUntilNoon = 12 * 3600;
    body.Date(request.world.Midnight() + SecondsUntilNoon).Date(request.role->Of<AdFreePeriod>().endTime);
    body.List(request.Daily<DailyAdvertisements>().adsById, [&](const auto& advertisement) {
        body.Text(advertisement.first).Int(advertisement.second.watchedToday).Date(advertisement.second.lastWatchTime);
    });
});

static const Reply startWatching(2202, [](Request& request, Body& body) {
    FindAdvertisement(request, request.Text("adId"));
    // 1 tells the client that the ad-free period is still running.
    body.Byte(request.world.Now() < request.role->Of<AdFreePeriod>().endTime);
});

static const Reply adTaskReward(2203, [](Request& request, Body& body) {
    const Advertisement& advertisement = CountWatchedAdvertisement(request, TaskAdId);
    Role& role = *request.role;
    // The 25th and last video of the day brings 200000 gold, the others 20000.
    std::vector<ItemChange> awards = {
        role.GainItem(Gold, advertisement.watchedToday == advertisement.dailyLimit ? 200000 : 20000),
        role.GainItem(Diamond, 30)};
    // The first and the tenth video add a ticket to the gold and diamonds.
    if (advertisement.watchedToday == 1 || advertisement.watchedToday == 10)
        awards.push_back(role.GainItem(LotteryTicket, 1));
    WriteItemChanges(body, awards);
    body.Date(advertisement.lastWatchTime);
});

static const Reply adStaminaReward(2205, [](Request& request, Body& body) {
    const Advertisement& advertisement = CountWatchedAdvertisement(request, StaminaAdId);
    GainStamina(request, StaminaReward);
    WriteStamina(request, body);
    body.Date(advertisement.lastWatchTime);
});

}  // namespace local_server
