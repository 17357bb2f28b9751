// Requests 1270 and 1271: the player's rating of the game, which is rewarded once.
#include "Records.h"

namespace local_server {

namespace {

constexpr int Award = 108;  // id of the game parameter with the reward

struct Rating {
    bool given = false;
};

}  // namespace

static const Reply rating(1270, [](Request& request, Body& body) { body.Short(request.role->Of<Rating>().given); });

static const Reply ratingAward(1271, [](Request& request, Body& body) {
    if (std::exchange(request.role->Of<Rating>().given, true)) Refuse("已经领取过评价奖励");
    WriteChanges(body, request.role->Gain(request.world.tables.Parameter(Award).Pairs("datanum")));
});

}  // namespace local_server
