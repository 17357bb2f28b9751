#pragma once

#include <string>
#include <string_view>

// Formats bytes for log output. Use `substr` for a part of them.
struct ByteTool {
    static std::string BytesToString(std::string_view bytes, std::string_view split);       // for example "1,2,255"
    static std::string BytesToStringInHex(std::string_view bytes, std::string_view split);  // for example "01 02 FF"
};
