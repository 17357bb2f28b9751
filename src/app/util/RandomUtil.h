#pragma once
#include <numeric>
#include <vector>

#include "platform/base/Random.h"

struct RandomUtil {
    // Returns a random index into rateArr, whose elements are the weights of the indices.
    static int Choose(const std::vector<int>& rateArr) {
        int remainingRate = Random::Range(0, std::accumulate(rateArr.begin(), rateArr.end(), 0));
        for (size_t i = 0; i < rateArr.size(); ++i) {
            if (remainingRate < rateArr[i]) return static_cast<int>(i);
            remainingRate -= rateArr[i];
        }
        return static_cast<int>(rateArr.size()) - 1;
    }
    // Returns the numbers 0 to total - 1 in random order.
    static std::vector<int> GetRandomSequence(int total) { return Random::Permutation(total); }
};
