#pragma once
#include <string_view>

// Checks whether a text has the format of a number. A text without any digits passes, too, so parsing it can still
// fail.
struct NumberUtil {
    static bool IsInt(std::string_view value);      // digits with an optional sign
    static bool IsNumeric(std::string_view value);  // digits with an optional sign and decimal point
    static bool IsUnsign(std::string_view value);   // digits with an optional decimal point
};
