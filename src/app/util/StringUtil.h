#pragma once
#include <regex>
#include <string>

#include "platform/services/Device.h"

struct StringUtil {
    static bool CopyToClipboard(const std::string& str) {
        Device::SetClipboard(str);
        return true;
    }
    // Returns whether the text contains a telephone number.
    static bool IsTel(const std::string& strInput) {
        return std::regex_search(strInput, std::regex(R"(\d{3}-\d{8}|\d{4}-\d{7})"));
    }
};
