#include "instruct_net/ByteTool.h"

#include <cstdint>

template <class Write>
static std::string Joined(std::string_view bytes, std::string_view split, Write write) {
    std::string text;
    for (size_t i = 0; i < bytes.size(); ++i) {
        if (i > 0) text += split;
        text += write(static_cast<uint8_t>(bytes[i]));
    }
    return text;
}

std::string ByteTool::BytesToString(std::string_view bytes, std::string_view split) {
    return Joined(bytes, split, [](uint8_t byte) { return std::to_string(byte); });
}

std::string ByteTool::BytesToStringInHex(std::string_view bytes, std::string_view split) {
    constexpr std::string_view Digits = "0123456789ABCDEF";
    return Joined(bytes, split, [&](uint8_t byte) { return std::string{Digits[byte >> 4], Digits[byte & 15]}; });
}
