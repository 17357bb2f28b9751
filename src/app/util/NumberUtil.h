#pragma once
#include <string_view>

// What a text looks like. Digits may be missing altogether, so read it with care all the same.
struct NumberUtil {
    static bool IsInt(std::string_view value);      // a sign and digits
    static bool IsNumeric(std::string_view value);  // a sign, digits and one point
    static bool IsUnsign(std::string_view value);   // digits and one point
};
