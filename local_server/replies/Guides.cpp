#include "replies/Guides.h"

#include <algorithm>
#include <array>
#include <iterator>

namespace local_server {

// Those whose way can be gone: each feature adds its own once it is built. The first battle brings its guide along.
static constexpr std::array Listed{1, 2, 3, 4, 5, 6, 7, 9, 18};

std::vector<int> PendingGuides(const Request& request) {
    const auto& started = request.role->Of<Guides>().started;
    std::vector<int> pending;
    std::ranges::copy_if(Listed, std::back_inserter(pending), [&](int id) { return !started.contains(id); });
    return pending;
}

static const Reply startGuide(1105, [](Request& request, Body& body) {
    request.role->Of<Guides>().started.insert(request.Int("typeId"));
    body.Short(0);
});

}  // namespace local_server
