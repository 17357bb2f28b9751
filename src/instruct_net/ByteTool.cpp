/*
 * Formats raw bytes as readable text, decimal or hexadecimal, with a separator between bytes but
 * none at either end.
 */
#include "instruct_net/ByteTool.h"

#include <cstdint>

template <class Write>
static std::string JoinBytes(std::string_view bytes, std::string_view split, Write write) {
    std::string text;
    for (size_t i = 0; i < bytes.size(); ++i) {
        if (i > 0) text += split;
        // Plain char may be signed: without the cast, byte 255 could become -1.
        text += write(static_cast<uint8_t>(bytes[i]));
    }
    return text;
}

std::string ByteTool::BytesToString(std::string_view bytes, std::string_view split) {
    return JoinBytes(bytes, split, [](uint8_t byte) { return std::to_string(byte); });
}

std::string ByteTool::BytesToStringInHex(std::string_view bytes, std::string_view split) {
    constexpr std::string_view HexDigits = "0123456789ABCDEF";
    return JoinBytes(bytes, split, [&](uint8_t byte) {
        // Byte 47 gives 47 >> 4 = 2 and 47 & 15 = 15, hence "2F".
        return std::string{HexDigits[byte >> 4], HexDigits[byte & 15]};
    });
}
