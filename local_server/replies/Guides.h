#pragma once

#include <set>
#include <vector>

#include "Reply.h"

namespace local_server {

struct Guides {
    std::set<int> startedGuides;
};

// Offers a tutorial to new players. Defined in the file of the feature that it explains:
//     static const Guide formation(18);
struct Guide {
    explicit Guide(int id);
};

const std::set<int>& AllGuides();  // ids of all offered tutorials

// Tutorials that the role hasn't seen yet.
std::vector<int> PendingGuides(const Request& request);

}  // namespace local_server
