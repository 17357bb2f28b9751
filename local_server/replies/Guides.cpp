/*
 * Keeps one process-wide set of offered tutorial ids and, for each role, the set of those that
 * were started. Constructing a Guide adds its id, PendingGuides leaves out the started ones, and
 * request 1105 marks one as started.
 */
#include "replies/Guides.h"

#include <algorithm>
#include <iterator>

namespace local_server {

static std::set<int>& OfferedGuides() {
    // Local to the function, so that the set is created on first use. Guides in other source files
    // may be constructed before the globals of this one.
    static std::set<int> guides;
    return guides;
}

const std::set<int>& AllGuides() {
    return OfferedGuides();
}

Guide::Guide(int id) {
    OfferedGuides().insert(id);
}

// Tutorials of the campaign. Those of other features are registered in the features' files.
static const Guide campaignGuides[] = {Guide(1), Guide(2), Guide(3), Guide(4), Guide(5), Guide(6), Guide(7), Guide(9)};

std::vector<int> PendingGuides(const Request& request) {
    const auto& started = request.role->Of<Guides>().startedGuides;
    std::vector<int> pending;
    std::ranges::copy_if(OfferedGuides(), std::back_inserter(pending), [&](int id) { return !started.contains(id); });
    return pending;
}

static const Reply startGuide(1105, [](Request& request, Body& body) {
    request.role->Of<Guides>().startedGuides.insert(request.Int("typeId"));
    body.Short(0);
});

}  // namespace local_server
