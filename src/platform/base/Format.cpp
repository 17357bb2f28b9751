/*
 * Fills numbered placeholders such as {0,5:F2} with texts and numbers, in the style of .NET format
 * strings. FormatWithValues walks through the pattern, lets ReadPlaceholder take each placeholder
 * apart and asks the FormatValue for its text. Numbers with a format go through FormatNumber,
 * which mostly works on the decimal digits in Digits, so rounding follows the digits a reader
 * would see. Errors aren't reported: an invalid placeholder stays in the result as written, and an
 * unknown format letter gives the default text.
 */
#include "platform/base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "platform/base/Text.h"

namespace {

// A larger number after the letter makes the format a custom pattern: "F100" shows 5 as "F105",
// since only the two zeros count as digits.
constexpr int MaxPrecision = 99;
// A placeholder with a larger width is invalid and stays in the text.
constexpr int MaxColumnWidth = 999;

template <class Float>
std::string ToShortestText(Float value) {
    // Handled first because std::to_chars has its own spellings for these values.
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    // Also catches negative zero, which would otherwise become "-0".
    if (value == 0) return "0";
    // Numbers that players may read have no exponent; only very large and very small ones get one.
    const bool isPlain = std::abs(value) >= Float(1e-5) && std::abs(value) < Float(1e15);
    char text[64];
    const auto format = isPlain ? std::chars_format::fixed : std::chars_format::scientific;
    // Without a precision, std::to_chars writes the shortest text that reads back as the same
    // value.
    return {text, std::to_chars(text, text + sizeof text, value, format).ptr};
}

// The decimal digits of a number, split into whole part and fraction.
struct Digits {
    // The sign is kept apart so that padding and grouping see only digits: -5 with "D3" becomes
    // "-005".
    bool isNegative = false;
    std::string integerPart;
    std::string fraction;

    template <class Number>
    explicit Digits(Number value) {
        // Large enough for every double without an exponent: the largest have 309 digits, and the
        // smallest have over 320 decimals.
        char text[512];
        std::to_chars_result end;
        if constexpr (std::is_floating_point_v<Number>)
            end = std::to_chars(text, text + sizeof text, value, std::chars_format::fixed);
        else
            end = std::to_chars(text, text + sizeof text, value);
        std::string_view remaining(text, end.ptr);
        isNegative = remaining.starts_with('-');
        if (isNegative) remaining.remove_prefix(1);
        const size_t point = remaining.find('.');
        integerPart = remaining.substr(0, point);
        if (point != std::string_view::npos) fraction = remaining.substr(point + 1);
    }

    // Rounds halves away from zero, based on the displayed digits: 0.15 becomes 0.2, although its binary value is
    // slightly below.
    void Round(size_t decimals) {
        const bool roundsUp = fraction.size() > decimals && fraction[decimals] >= '5';
        // Also lengthens a short fraction: 1.5 with three decimals becomes 1.500.
        fraction.resize(decimals, '0');
        std::string allDigits = integerPart + fraction;
        if (roundsUp) {
            // Carries through trailing nines. 9.96 with one decimal gives the digits "99", which
            // turn into "00" and get a 1 in front: "100", or 10.0.
            size_t i = allDigits.size();
            while (i > 0 && allDigits[i - 1] == '9') allDigits[--i] = '0';
            if (i > 0)
                ++allDigits[i - 1];
            else
                allDigits.insert(allDigits.begin(), '1');
        }
        // Splits from the end, because the carry may have added a digit at the front.
        integerPart = allDigits.substr(0, allDigits.size() - decimals);
        fraction = allDigits.substr(allDigits.size() - decimals);
        // Avoids a minus sign before zero: -0.04 with one decimal becomes 0.0.
        if (allDigits.find_first_not_of('0') == std::string::npos) isNegative = false;
    }

    // Truncates instead of rounding: 3.9 becomes 3, and -0.7 becomes 0 without a sign.
    void CutOffFraction() {
        fraction.clear();
        if (integerPart == "0") isNegative = false;
    }

    void PadIntegerPart(size_t digits) {
        if (integerPart.size() < digits) integerPart.insert(0, digits - integerPart.size(), '0');
    }

    void GroupThousands() {
        // Goes from right to left so that a new comma doesn't move the positions still to come:
        // 1234567 gets commas at 4 and then at 1. The signed index ends the loop at once for short
        // numbers.
        for (int i = static_cast<int>(integerPart.size()) - 3; i > 0; i -= 3)
            integerPart.insert(static_cast<size_t>(i), 1, ',');
    }

    // Limits the total number of digits, which removes rounding errors of the binary value.
    void LimitTotalDigits(size_t digits) {
        // Digits of the whole part count too, even a single 0, but are never cut. 0.1 + 0.2 is
        // stored as 0.30000000000000004; a limit of 15 leaves 14 decimals, and without the zeros
        // 0.3 remains.
        Round(digits - std::min(integerPart.size(), digits));
        while (fraction.ends_with('0')) fraction.pop_back();
    }

    std::string Text() const {
        return (isNegative ? "-" : "") + integerPart + (fraction.empty() ? "" : "." + fraction);
    }
};

// Custom formats: "0" is a digit that is always shown, "#" an optional digit, "," the thousands separator.
std::optional<std::string> FormatWithCustomPattern(Digits digits, std::string_view pattern) {
    // Text before the first and after the last digit position is copied unchanged. A pattern
    // without any digit position gives no result, and the caller uses the default text.
    const size_t begin = pattern.find_first_of("0#");
    if (begin == std::string_view::npos) return {};
    size_t end = pattern.find_first_not_of("0#,.", begin);
    if (end == std::string_view::npos) end = pattern.size();
    const std::string_view digitPattern = pattern.substr(begin, end - begin);
    // Without a point, this is the length of the pattern, which leaves the fraction pattern empty.
    const size_t point = std::min(digitPattern.find('.'), digitPattern.size());
    const std::string_view integerPattern = digitPattern.substr(0, point);
    const std::string_view fractionPattern = digitPattern.substr(std::min(point + 1, digitPattern.size()));

    digits.Round(fractionPattern.size());
    // If there is no "0", find_last_of returns npos, and adding 1 wraps around to 0 required
    // decimals. With "0.0#", 1.5 stays 1.5 and 2 becomes 2.0.
    const size_t requiredDecimals = fractionPattern.find_last_of('0') + 1;
    while (digits.fraction.size() > requiredDecimals && digits.fraction.ends_with('0')) digits.fraction.pop_back();
    // Lets "#.##" show 0.5 as ".5". If the whole part of the pattern has a "0", the padding below
    // brings the zero back.
    if (digits.integerPart == "0") digits.integerPart.clear();
    const size_t firstZeroIndex = integerPattern.find('0');
    if (firstZeroIndex != std::string_view::npos)
        digits.PadIntegerPart(
            static_cast<size_t>(std::count_if(integerPattern.begin() + static_cast<long>(firstZeroIndex),
                                              integerPattern.end(), [](char c) { return c != ','; })));
    // Comes after the padding so that the added zeros are grouped too: 12 with "0,000" becomes
    // 0,012.
    if (integerPattern.find(',') != std::string_view::npos) digits.GroupThousands();
    return std::string(pattern.substr(0, begin)) + digits.Text() + std::string(pattern.substr(end));
}

template <class Number>
std::string ToHexadecimal(Number value, char letter, size_t minDigits) {
    uint64_t bits = static_cast<uint64_t>(value);
    // Negative values that fit into 32 bits get 8 digits, so -1 is ffffffff even in a 64-bit type.
    // Smaller values use all 16.
    if constexpr (std::is_signed_v<Number>)
        if (value < 0 && value >= INT32_MIN) bits = static_cast<uint32_t>(value);
    char text[16];
    std::string digits(text, std::to_chars(text, text + sizeof text, bits, 16).ptr);
    if (letter == 'X')
        for (char& digit : digits) digit = static_cast<char>(std::toupper(static_cast<unsigned char>(digit)));
    if (digits.size() < minDigits) digits.insert(0, minDigits - digits.size(), '0');
    return digits;
}

template <class Number>
std::string ToDefaultText(Number value) {
    if constexpr (std::is_floating_point_v<Number>)
        return ToText(value);
    else
        return std::to_string(value);
}

template <class Number>
std::string FormatNumber(Number value, std::string_view format) {
    // NaN and infinity have no decimal digits that Digits could split.
    if constexpr (std::is_floating_point_v<Number>)
        if (!std::isfinite(value)) return ToDefaultText(value);

    int precision = -1;  // precision: the number after the format letter, or -1
    const char* end = format.data() + format.size();
    // A standard format is one letter, optionally followed by a number that reaches to the end.
    // Everything else is a custom pattern.
    const bool isStandardFormat =
        !format.empty() && std::isalpha(static_cast<unsigned char>(format[0])) &&
        (format.size() == 1 ||
         (std::from_chars(format.data() + 1, end, precision).ptr == end && precision <= MaxPrecision));
    if (isStandardFormat) {
        switch (std::toupper(static_cast<unsigned char>(format[0]))) {
            case 'D': {
                Digits digits(value);
                digits.CutOffFraction();
                digits.PadIntegerPart(static_cast<size_t>(std::max(precision, 0)));
                return digits.Text();
            }
            case 'X':
                if constexpr (std::is_integral_v<Number>)
                    return ToHexadecimal(value, format[0], static_cast<size_t>(std::max(precision, 0)));
                break;
            case 'G': {
                constexpr size_t FloatPrecision = 7, DoublePrecision = 15;
                // Integers have no rounding errors to remove and take the default text.
                if constexpr (!std::is_floating_point_v<Number>) break;
                Digits digits(value);
                digits.LimitTotalDigits(precision > 0                   ? static_cast<size_t>(precision)
                                        : sizeof value == sizeof(float) ? FloatPrecision
                                                                        : DoublePrecision);
                return digits.Text();
            }
            case 'F':
            case 'N': {
                Digits digits(value);
                digits.Round(static_cast<size_t>(precision < 0 ? 2 : precision));
                if (std::toupper(static_cast<unsigned char>(format[0])) == 'N') digits.GroupThousands();
                return digits.Text();
            }
        }
        // Reached by unknown letters, by "X" for floating-point numbers and by "G" for integers.
        return ToDefaultText(value);
    }
    return FormatWithCustomPattern(Digits(value), format).value_or(ToDefaultText(value));
}

struct Placeholder {
    size_t index = 0;
    int width = 0;  // minimum width in characters; negative: left-aligned
    std::string_view format;
    // Counts both braces, so the caller can skip the whole placeholder.
    size_t length = 0;
};

// Parses "{index[,width][:format]}" at the beginning of the text.
std::optional<Placeholder> ReadPlaceholder(std::string_view text) {
    const size_t close = text.find('}');
    if (close == std::string_view::npos) return {};
    Placeholder result;
    result.length = close + 1;
    // Skips the opening brace, which the caller has already found.
    const char* position = text.data() + 1;
    const char* end = text.data() + close;
    // An unsigned index accepts neither a sign nor a space, so "{}", "{-1}" and "{ 0}" are
    // invalid.
    auto parsed = std::from_chars(position, end, result.index);
    if (parsed.ec != std::errc()) return {};
    position = parsed.ptr;
    if (position != end && *position == ',') {
        // The first step passes the comma, the others the spaces after it, as in "{0, 5}".
        while (++position != end && *position == ' ') {
        }
        parsed = std::from_chars(position, end, result.width);
        if (parsed.ec != std::errc() || std::abs(result.width) > MaxColumnWidth) return {};
        position = parsed.ptr;
    }
    if (position != end && *position == ':')
        result.format = std::string_view(position + 1, end);
    else if (position != end)
        return {};
    return result;
}

}  // namespace

std::string ToText(float value) {
    return ToShortestText(value);
}
std::string ToText(double value) {
    return ToShortestText(value);
}

std::string FormatValue::Text(std::string_view format) const {
    return std::visit(
        [format](const auto& value) -> std::string {
            // Only numbers use the format; for texts it is ignored.
            if constexpr (std::is_arithmetic_v<std::decay_t<decltype(value)>>)
                return format.empty() ? ToDefaultText(value) : FormatNumber(value, format);
            else
                return std::string(value);
        },
        m_value);
}

std::string FormatWithValues(std::string_view pattern, std::span<const FormatValue> values) {
    std::string result;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        // A doubled brace stands for a single one: "{{0}}" becomes "{0}" and isn't replaced.
        const bool isEscaped = i + 1 < pattern.size() && pattern[i + 1] == c;
        if ((c == '{' || c == '}') && isEscaped) {
            result += c;
            ++i;
            continue;
        }
        const auto placeholder = c == '{' ? ReadPlaceholder(pattern.substr(i)) : std::nullopt;
        // Copies only the brace; the rest follows as normal characters, so "{5}" with two values
        // stays "{5}".
        if (!placeholder || placeholder->index >= values.size()) {
            result += c;
            continue;
        }
        const std::string text = values[placeholder->index].Text(placeholder->format);
        const int paddingLength = std::abs(placeholder->width) - Text::Length(text);
        const std::string padding(static_cast<size_t>(std::max(paddingLength, 0)), ' ');
        // 42 with width 5 gets three spaces in front, with width -5 three behind.
        result += placeholder->width > 0 ? padding + text : text + padding;
        // One less than the length, since the loop adds the last step itself.
        i += placeholder->length - 1;
    }
    return result;
}
