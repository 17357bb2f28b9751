#pragma once

#include <set>
#include <vector>

#include "Reply.h"

namespace local_server {

struct Guides {
    std::set<int> started;
};

// Offers a tutorial. The feature whose way it shows does so:
//     static const Guide formation(18);
struct Guide {
    explicit Guide(int id);
};

const std::set<int>& AllGuides();  // that are offered

// The tutorials that still wait for their event.
std::vector<int> PendingGuides(const Request& request);

}  // namespace local_server
