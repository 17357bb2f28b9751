#pragma once

#include <algorithm>
#include <cstdint>

namespace local_server {

// What comes back one by one, up to a maximum. What is given beyond it stays.
struct Refill {
    int count = -1;  // full when the role is new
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
