/*
 * Draws numbers from a queue of scripted results first, and from a Mersenne Twister once the queue
 * is empty. Range, Fraction and Bits each take at most one scripted value per call; Permutation
 * and Identifier are built on them and so take several. The queue and the engine are globals
 * without a lock.
 */
#include "platform/base/Random.h"

#include <algorithm>
#include <deque>
#include <numeric>
#include <optional>
#include <random>

#include "platform/base/Format.h"
#include "platform/base/Numbers.h"

namespace {

std::deque<double> nextResults;
std::mt19937 engine(std::random_device{}());

std::optional<double> NextScriptedResult() {
    if (nextResults.empty()) return {};
    const double value = nextResults.front();
    nextResults.pop_front();
    return value;
}

}  // namespace

int Random::Range(int from, int to) {
    // An empty range uses up neither a scripted value nor a random number.
    if (to <= from) return from;
    // For Range(0, 3) a scripted 7 gives 2, and 1.9 gives 1.
    if (const auto value = NextScriptedResult()) return std::clamp(Truncate(*value), from, to - 1);
    return std::uniform_int_distribution(from, to - 1)(engine);
}

float Random::Fraction(float from, float to) {
    // The upper limit is at least `from`, since std::clamp requires ordered limits.
    if (const auto value = NextScriptedResult())
        return std::clamp(static_cast<float>(*value), from, std::max(from, to));
    const double fraction = engine() / static_cast<double>(std::mt19937::max());
    return static_cast<float>(from + (static_cast<double>(to) - from) * fraction);
}

std::vector<int> Random::Permutation(int count) {
    std::vector<int> remaining(static_cast<size_t>(std::max(count, 0)));
    std::iota(remaining.begin(), remaining.end(), 0);
    std::vector<int> result;
    while (!remaining.empty()) {
        // The last number fills the gap, so removing takes constant time: picking index 1 of 0 1 2
        // 3 leaves 0 3 2. Each element takes one scripted value, even the last.
        int& picked = remaining[static_cast<size_t>(Range(0, static_cast<int>(remaining.size())))];
        result.push_back(picked);
        picked = remaining.back();
        remaining.pop_back();
    }
    return result;
}

uint32_t Random::Bits() {
    if (const auto value = NextScriptedResult()) return static_cast<uint32_t>(std::clamp(*value, 0.0, 4294967295.0));
    return engine();
}

std::string Random::Identifier() {
    // Separate variables fix the order of the draws, which function arguments wouldn't. A second
    // value of 0xABCD1234 becomes "abcd-4234".
    const uint32_t first = Bits(), second = Bits(), third = Bits(), fourth = Bits();
    // Version 4, variant 1 of a UUID.
    return Format("{0:x8}-{1:x4}-{2:x4}-{3:x4}-{4:x4}{5:x8}", first, second >> 16, (second & 0x0fff) | 0x4000,
                  (third >> 16 & 0x3fff) | 0x8000, third & 0xffff, fourth);
}

void Random::SetNextResults(std::vector<double> values) {
    // Replaces results that are still waiting; an empty list ends the scripting.
    nextResults.assign(values.begin(), values.end());
}
void Random::Seed(uint32_t seed) {
    engine.seed(seed);
}
