#pragma once

#include <cstdint>

namespace local_server {

// Until then, watching is skipped and rewarded all the same.
struct FreeOfAdvertisements {
    int64_t until = 0;
};

}  // namespace local_server
