#pragma once

#include <set>
#include <vector>

#include "Reply.h"

namespace local_server {

struct MainTasks {
    std::set<int> finished;
};

// The tasks that the role holds: the first unfinished one of each kind.
std::vector<int> CurrentMainTasks(const Request& request);

}  // namespace local_server
