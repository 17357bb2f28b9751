#include "replies/Guides.h"

namespace local_server {

// The first battle brings its own tutorial along.
static constexpr int FirstBattleGuide = 1000;

std::vector<int> PendingGuides(const Request& request) {
    const auto& started = request.role->Of<Guides>().started;
    std::vector<int> pending;
    for (const auto& [guideId, row] : request.world.tables.Get("triggerGuideConfig", "typeID")) {
        if (guideId != FirstBattleGuide && !started.contains(guideId)) pending.push_back(guideId);
    }
    return pending;
}

static const Reply startGuide(1105, [](Request& request, Body& body) {
    request.role->Of<Guides>().started.insert(request.Int("typeId"));
    body.Short(0);
});

}  // namespace local_server
