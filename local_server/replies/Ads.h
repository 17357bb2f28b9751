#pragma once

#include <cstdint>

namespace local_server {

// Until this time, videos are skipped but rewarded.
struct FreeOfAdvertisements {
    int64_t until = 0;
};

}  // namespace local_server
