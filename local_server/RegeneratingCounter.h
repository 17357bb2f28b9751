#pragma once

#include <algorithm>
#include <cstdint>

namespace local_server {

// A value that regenerates one by one up to a maximum. Amounts above the maximum are kept.
struct RegeneratingCounter {
    int count = -1;  // -1: full, for new roles
    int64_t lastUpdateTime = 0;

    void UpdateCount(int maximum, int secondsPerPoint, int64_t now) {
        if (count < 0) count = maximum;
        if (count >= maximum) {
            lastUpdateTime = now;
            return;
        }
        int64_t regenerated = std::min<int64_t>((now - lastUpdateTime) / secondsPerPoint, maximum - count);
        count += static_cast<int>(regenerated);
        lastUpdateTime += regenerated * secondsPerPoint;
    }

    int64_t SecondsUntilNextPoint(int maximum, int secondsPerPoint, int64_t now) const {
        return count < maximum ? lastUpdateTime + secondsPerPoint - now : 0;
    }
};

}  // namespace local_server
