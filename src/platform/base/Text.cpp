/*
 * Converts, cuts and searches UTF-8 texts. Length, Substring and Characters step through the bytes
 * with DecodeNext, so they agree on what one character is, even in invalid text; ToUtf16 builds on
 * Characters, and FromUtf16 encodes with Append. Split, Replace and Trim work on bytes, which
 * suits valid UTF-8 because no character's encoding occurs inside another's.
 */
#include "platform/base/Text.h"

#include <algorithm>

namespace {

constexpr char32_t InvalidCharacter = 0xFFFD;

// Decodes the character at this position and advances the position. An invalid byte counts as one character.
char32_t DecodeNext(std::string_view text, size_t& position) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    // The position moves past the lead byte at once, so each early return below consumes exactly
    // one byte and decoding resumes at the next.
    const unsigned char leadByte = byte(position++);
    if (leadByte < 0x80) return leadByte;
    const size_t continuationCount = leadByte >= 0xF0 ? 3 : leadByte >= 0xE0 ? 2 : 1;
    // 0x80 to 0xBF are continuation bytes without a lead, 0xC0 and 0xC1 could only start overlong
    // forms, and above 0xF4 lies nothing in Unicode. The size test keeps the loop below inside the
    // text.
    if (leadByte < 0xC2 || leadByte > 0xF4 || position + continuationCount > text.size()) return InvalidCharacter;
    // Keeps the payload of the lead byte: five, four or three bits for one, two or three
    // continuation bytes. C3 A9 gives 3, then 3 << 6 | 0x29 = 0xE9.
    char32_t character = leadByte & (0x3F >> continuationCount);
    for (size_t i = 0; i < continuationCount; ++i) {
        if ((byte(position + i) & 0xC0) != 0x80) return InvalidCharacter;
        character = character << 6 | (byte(position + i) & 0x3F);
    }
    // The smallest value that needs this many continuation bytes; anything lower is an overlong
    // form, such as E0 80 80 for 0.
    static constexpr char32_t minCodePoints[] = {0, 0x80, 0x800, 0x10000};
    if (character < minCodePoints[continuationCount] || character > 0x10FFFF ||
        (character >= 0xD800 && character < 0xE000))
        return InvalidCharacter;
    position += continuationCount;
    return character;
}

}  // namespace

int Text::Length(std::string_view text) {
    int length = 0;
    for (size_t position = 0; position < text.size(); ++length) DecodeNext(text, position);
    return length;
}

std::string Text::Substring(std::string_view text, int start, int count) {
    size_t position = 0;
    for (int i = 0; i < start && position < text.size(); ++i) DecodeNext(text, position);
    const size_t begin = position;
    // A negative count is never reached by `i`, so the rest of the text is taken. The bytes are
    // copied as they are, invalid ones included.
    for (int i = 0; i != count && position < text.size(); ++i) DecodeNext(text, position);
    return std::string(text.substr(begin, position - begin));
}

std::u32string Text::Characters(std::string_view text) {
    std::u32string characters;
    for (size_t position = 0; position < text.size();) characters += DecodeNext(text, position);
    return characters;
}

std::u16string Text::ToUtf16(std::string_view text) {
    std::u16string result;
    for (char32_t character : Characters(text)) {
        if (character >= 0x10000) {
            // Splits the 20 remaining bits into two surrogates: U+1F600 leaves 0xF600, which gives
            // D83D DE00.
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
        const bool isHighSurrogate = character >= 0xD800 && character < 0xDC00;
        // Only a high surrogate followed by a low one forms a pair, and `++i` then skips the
        // second half. A lone surrogate is replaced, as it has no valid UTF-8 form.
        if (isHighSurrogate && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            character = 0x10000 + ((character - 0xD800) << 10) + (text[++i] - 0xDC00u);
        else if (character >= 0xD800 && character < 0xE000)
            character = InvalidCharacter;
        Append(result, character);
    }
    return result;
}

// The lead byte holds the highest bits, and each continuation byte six more: U+20AC becomes E2 82
// AC. Surrogates and values above 0x10FFFF aren't checked, so callers must exclude them.
void Text::Append(std::string& text, char32_t character) {
    const auto appendContinuation = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += static_cast<char>(0xC0 | character >> 6);
        appendContinuation(0);
    } else if (character < 0x10000) {
        text += static_cast<char>(0xE0 | character >> 12);
        appendContinuation(6);
        appendContinuation(0);
    } else {
        text += static_cast<char>(0xF0 | (character >> 18 & 7));
        appendContinuation(12);
        appendContinuation(6);
        appendContinuation(0);
    }
}

std::vector<std::string> Text::Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    // An empty separator would be found at once without shortening the text, so the loop is
    // skipped and the text stays whole. "a,,b" gives "a", "" and "b"; an empty text gives one
    // empty part.
    while (!separator.empty()) {
        const size_t found = text.find(separator);
        if (found == std::string_view::npos) break;
        parts.emplace_back(text.substr(0, found));
        text.remove_prefix(found + separator.size());
    }
    parts.emplace_back(text);
    return parts;
}

std::string Text::Replace(std::string_view text, std::string_view oldText, std::string_view newText) {
    std::string result;
    while (!oldText.empty()) {
        const size_t found = text.find(oldText);
        if (found == std::string_view::npos) break;
        result.append(text.substr(0, found)).append(newText);
        // The search continues behind the match, so inserted text isn't replaced again: "aa" to
        // "a" turns "aaa" into "aa".
        text.remove_prefix(found + oldText.size());
    }
    return result.append(text);
}

std::string_view Text::Trim(std::string_view text) {
    static constexpr std::string_view blanks = " \t\r\n\v\f", fullWidthBlank = "　";
    // Repeats because both kinds of blanks can alternate. The full-width blank has three bytes and
    // is compared as a whole, since the set of `blanks` is matched byte by byte. The result is a
    // view into the argument's memory.
    while (true) {
        // In a text of blanks nothing is found: std::min turns npos into the size, and in the next
        // line npos + 1 wraps to 0, so both lead to an empty view.
        text.remove_prefix(std::min(text.find_first_not_of(blanks), text.size()));
        text.remove_suffix(text.size() - (text.find_last_not_of(blanks) + 1));
        if (text.starts_with(fullWidthBlank))
            text.remove_prefix(fullWidthBlank.size());
        else if (text.ends_with(fullWidthBlank))
            text.remove_suffix(fullWidthBlank.size());
        else
            return text;
    }
}

bool Text::IsClosingPunctuation(char32_t character) {
    constexpr std::u32string_view closing = U"，。、！？；：）》】」』”’…·％,.!?;:)]}%";
    return closing.find(character) != closing.npos;
}

bool Text::IsBlank(std::string_view text) {
    return Trim(text).empty();
}

std::string_view Text::WithoutByteOrderMark(std::string_view text) {
    return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
}

std::string Text::UrlEscape(std::string_view text) {
    static constexpr std::string_view special = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";
    static constexpr char hexDigits[] = "0123456789abcdef";
    std::string result;
    // Enough for the worst case, in which each byte becomes three.
    result.reserve(text.size() * 3);
    for (const char c : text) {
        // Unsigned, because a negative char would break the comparisons and the index into the
        // digits. "é b" becomes "%c3%a9+b".
        const auto byte = static_cast<unsigned char>(c);
        if (c == ' ')
            result += '+';
        else if (byte < 0x20 || byte > 0x7E || special.find(c) != std::string_view::npos)
            result.append({'%', hexDigits[byte >> 4], hexDigits[byte & 15]});
        else
            result += c;
    }
    return result;
}
