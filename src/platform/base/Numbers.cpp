/*
 * Converts floating-point numbers to int and texts to numbers without undefined behaviour or
 * exceptions. The rounding functions first round as double and then share ClampToInt; the parsing
 * functions share Parse, which accepts a text only if it is used up completely.
 */
#include "platform/base/Numbers.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "platform/base/Text.h"

namespace {

int ClampToInt(double value) {
    if (std::isnan(value)) return 0;
    // The limits are tested before the cast, because casting a double outside the range of int is
    // undefined. Infinities end at the limits too.
    if (value <= std::numeric_limits<int>::min()) return std::numeric_limits<int>::min();
    if (value >= std::numeric_limits<int>::max()) return std::numeric_limits<int>::max();
    return static_cast<int>(value);
}

template <class Number>
std::optional<Number> Parse(std::string_view text) {
    text = Text::Trim(text);
    // from_chars doesn't accept a plus sign, so it is removed here. Without the second test "+-5"
    // would be read as -5.
    if (text.starts_with('+')) {
        text.remove_prefix(1);
        if (text.starts_with('-')) return {};
    }
    Number value{};
    const char* end = text.data() + text.size();
    const auto parsed = std::from_chars(text.data(), end, value);
    if (parsed.ec != std::errc() || parsed.ptr != end) return {};
    return value;
}

}  // namespace

int Truncate(double value) {
    return ClampToInt(std::trunc(value));
}
int RoundHalfEven(double value) {
    // With the default rounding mode 2.5 becomes 2 and 3.5 becomes 4.
    return ClampToInt(std::nearbyint(value));
}
int Ceil(double value) {
    return ClampToInt(std::ceil(value));
}
int Floor(double value) {
    return ClampToInt(std::floor(value));
}

std::optional<int> ParseInt(std::string_view text) {
    return Parse<int>(text);
}
std::optional<int64_t> ParseInt64(std::string_view text) {
    return Parse<int64_t>(text);
}
std::optional<uint64_t> ParseUInt64(std::string_view text) {
    return Parse<uint64_t>(text);
}

std::optional<float> ParseFloat(std::string_view text) {
    if (const auto value = Parse<float>(text)) return std::isfinite(*value) ? value : std::nullopt;
    // A value too small for float reads as 0; one that is too large isn't accepted.
    const auto value = ParseDouble(text);
    // from_chars reports the same error for both cases, so the size of the double decides: "1e-60"
    // gives 0, "1e60" nothing.
    return value && std::abs(*value) < 1 ? std::optional(0.0f) : std::nullopt;
}

std::optional<double> ParseDouble(std::string_view text) {
    const auto value = Parse<double>(text);
    return value && std::isfinite(*value) ? value : std::nullopt;
}
