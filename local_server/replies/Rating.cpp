// Requests 1270 and 1271: the player's rating of the game, which is rewarded once.
#include "Records.h"

namespace local_server {

namespace {

constexpr int AwardParameter = 108;  // id of the game parameter with the reward

struct Rating {
    bool isRewardClaimed = false;
};

}  // namespace

static const Reply ratingInfo(1270, [](Request& request, Body& body) {
    body.Short(request.role->Of<Rating>().isRewardClaimed);
});

static const Reply claimRatingAward(1271, [](Request& request, Body& body) {
    if (std::exchange(request.role->Of<Rating>().isRewardClaimed, true)) Refuse("已经领取过评价奖励");
    WriteItemChanges(body,
                     request.role->GainItems(request.world.tables.FindGameParameter(AwardParameter).Pairs("datanum")));
});

}  // namespace local_server
