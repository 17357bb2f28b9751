#include "platform/base/Text.h"

#include <algorithm>

namespace {

constexpr char32_t Broken = 0xFFFD;

// Decodes the character at `at` and advances `at`. An invalid byte counts as one character.
char32_t Next(std::string_view text, size_t& at) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char lead = byte(at++);
    if (lead < 0x80) return lead;
    const size_t more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
    if (lead < 0xC2 || lead > 0xF4 || at + more > text.size()) return Broken;
    char32_t character = lead & (0x3F >> more);
    for (size_t i = 0; i < more; ++i) {
        if ((byte(at + i) & 0xC0) != 0x80) return Broken;
        character = character << 6 | (byte(at + i) & 0x3F);
    }
    static constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (character < least[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000)) return Broken;
    at += more;
    return character;
}

}  // namespace

int Text::Length(std::string_view text) {
    int length = 0;
    for (size_t at = 0; at < text.size(); ++length) Next(text, at);
    return length;
}

std::string Text::Substring(std::string_view text, int start, int count) {
    size_t at = 0;
    for (int i = 0; i < start && at < text.size(); ++i) Next(text, at);
    const size_t begin = at;
    for (int i = 0; i != count && at < text.size(); ++i) Next(text, at);
    return std::string(text.substr(begin, at - begin));
}

std::u32string Text::Characters(std::string_view text) {
    std::u32string characters;
    for (size_t at = 0; at < text.size();) characters += Next(text, at);
    return characters;
}

std::u16string Text::ToUtf16(std::string_view text) {
    std::u16string result;
    for (char32_t character : Characters(text)) {
        if (character >= 0x10000) {
            character -= 0x10000;
            result += static_cast<char16_t>(0xD800 + (character >> 10));
            result += static_cast<char16_t>(0xDC00 + (character & 0x3FF));
        } else {
            result += static_cast<char16_t>(character);
        }
    }
    return result;
}

std::string Text::FromUtf16(std::u16string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t character = text[i];
        const bool high = character >= 0xD800 && character < 0xDC00;
        if (high && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            character = 0x10000 + ((character - 0xD800) << 10) + (text[++i] - 0xDC00u);
        else if (character >= 0xD800 && character < 0xE000)
            character = Broken;
        Append(result, character);
    }
    return result;
}

void Text::Append(std::string& text, char32_t character) {
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += static_cast<char>(0xC0 | character >> 6);
        tail(0);
    } else if (character < 0x10000) {
        text += static_cast<char>(0xE0 | character >> 12);
        tail(6);
        tail(0);
    } else {
        text += static_cast<char>(0xF0 | (character >> 18 & 7));
        tail(12);
        tail(6);
        tail(0);
    }
}

std::vector<std::string> Text::Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    while (!separator.empty()) {
        const size_t found = text.find(separator);
        if (found == std::string_view::npos) break;
        parts.emplace_back(text.substr(0, found));
        text.remove_prefix(found + separator.size());
    }
    parts.emplace_back(text);
    return parts;
}

std::string Text::Replace(std::string_view text, std::string_view what, std::string_view by) {
    std::string result;
    while (!what.empty()) {
        const size_t found = text.find(what);
        if (found == std::string_view::npos) break;
        result.append(text.substr(0, found)).append(by);
        text.remove_prefix(found + what.size());
    }
    return result.append(text);
}

std::string_view Text::Trim(std::string_view text) {
    static constexpr std::string_view blanks = " \t\r\n\v\f";
    const size_t begin = std::min(text.find_first_not_of(blanks), text.size());
    const size_t end = text.find_last_not_of(blanks);
    return text.substr(begin, end == std::string_view::npos ? 0 : end + 1 - begin);
}

bool Text::IsBlank(std::string_view text) {
    return Trim(Replace(text, "　", " ")).empty();
}

std::string_view Text::WithoutMark(std::string_view text) {
    return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
}

std::string Text::UrlEscape(std::string_view text) {
    static constexpr std::string_view special = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";
    static constexpr char digits[] = "0123456789abcdef";
    std::string result;
    result.reserve(text.size() * 3);
    for (const char c : text) {
        const auto byte = static_cast<unsigned char>(c);
        if (c == ' ')
            result += '+';
        else if (byte < 0x20 || byte > 0x7E || special.find(c) != std::string_view::npos)
            result.append({'%', digits[byte >> 4], digits[byte & 15]});
        else
            result += c;
    }
    return result;
}
