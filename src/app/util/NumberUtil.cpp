/*
 * Checks number formats by taking off one sign, splitting at the first point and testing the
 * remaining pieces for digits.
 */
#include "app/util/NumberUtil.h"

#include <algorithm>

static bool IsDigits(std::string_view text) {
    return std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; });
}

static std::string_view WithoutSign(std::string_view text) {
    return text.starts_with('+') || text.starts_with('-') ? text.substr(1) : text;
}

bool NumberUtil::IsInt(std::string_view value) {
    return IsDigits(WithoutSign(value));
}

bool NumberUtil::IsNumeric(std::string_view value) {
    return IsUnsign(WithoutSign(value));
}

bool NumberUtil::IsUnsign(std::string_view value) {
    // Without a point, find returns npos, which is limited to the size. The second limit keeps
    // substr from throwing: "12" gives "12" and "", while "1.2.3" fails because of the "2.3" after
    // the first point.
    const size_t point = std::min(value.find('.'), value.size());
    return IsDigits(value.substr(0, point)) && IsDigits(value.substr(std::min(point + 1, value.size())));
}
