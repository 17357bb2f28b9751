#pragma once

#include <cstdint>

namespace local_server {

// Until this time, the role gets the rewards for videos without watching them.
struct AdFreePeriod {
    int64_t endTime = 0;
};

}  // namespace local_server
