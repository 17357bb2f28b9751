#pragma once

#include <algorithm>
#include <cstdint>

namespace local_server {

// A value that regenerates one by one up to a maximum. Amounts above the maximum are kept.
struct Refill {
    int count = -1;  // -1: full, for new roles
    int64_t countedAt = 0;

    void Recount(int maximum, int seconds, int64_t now) {
        if (count < 0) count = maximum;
        if (count >= maximum) {
            countedAt = now;
            return;
        }
        int64_t refilled = std::min<int64_t>((now - countedAt) / seconds, maximum - count);
        count += static_cast<int>(refilled);
        countedAt += refilled * seconds;
    }

    int64_t SecondsLeft(int maximum, int seconds, int64_t now) const {
        return count < maximum ? countedAt + seconds - now : 0;
    }
};

}  // namespace local_server
