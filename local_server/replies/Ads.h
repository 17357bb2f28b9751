#pragma once

#include <cstdint>

namespace local_server {

// Until this time, the role gets the rewards for videos without watching them.
struct FreeOfAdvertisements {
    int64_t until = 0;
};

}  // namespace local_server
