#pragma once

#include <set>
#include <vector>

#include "Reply.h"

namespace local_server {

struct Guides {
    std::set<int> started;
};

// The tutorials that still wait for their event.
std::vector<int> PendingGuides(const Request& request);

}  // namespace local_server
