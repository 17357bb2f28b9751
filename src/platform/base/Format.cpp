#include "platform/base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "platform/base/Text.h"

namespace {

constexpr int MostDigits = 99;
constexpr int WidestColumn = 999;

template <class Float>
std::string Shortest(Float value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    if (value == 0) return "0";
    // Numbers that players may read have no exponent; only very large and very small ones get one.
    const bool plain = std::abs(value) >= Float(1e-5) && std::abs(value) < Float(1e15);
    char text[64];
    const auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
    return {text, std::to_chars(text, text + sizeof text, value, format).ptr};
}

// The decimal digits of a number, split into whole part and fraction.
struct Digits {
    bool negative = false;
    std::string whole;
    std::string fraction;

    template <class Number>
    explicit Digits(Number value) {
        char text[512];
        std::to_chars_result end;
        if constexpr (std::is_floating_point_v<Number>)
            end = std::to_chars(text, text + sizeof text, value, std::chars_format::fixed);
        else
            end = std::to_chars(text, text + sizeof text, value);
        std::string_view rest(text, end.ptr);
        negative = rest.starts_with('-');
        if (negative) rest.remove_prefix(1);
        const size_t point = rest.find('.');
        whole = rest.substr(0, point);
        if (point != std::string_view::npos) fraction = rest.substr(point + 1);
    }

    // Rounds halves away from zero, based on the displayed digits: 0.15 becomes 0.2, although its binary value is
    // slightly below.
    void Round(size_t decimals) {
        const bool up = fraction.size() > decimals && fraction[decimals] >= '5';
        fraction.resize(decimals, '0');
        std::string all = whole + fraction;
        if (up) {
            size_t i = all.size();
            while (i > 0 && all[i - 1] == '9') all[--i] = '0';
            if (i > 0)
                ++all[i - 1];
            else
                all.insert(all.begin(), '1');
        }
        whole = all.substr(0, all.size() - decimals);
        fraction = all.substr(all.size() - decimals);
        if (all.find_first_not_of('0') == std::string::npos) negative = false;
    }

    void Widen(size_t digits) {
        if (whole.size() < digits) whole.insert(0, digits - whole.size(), '0');
    }

    void Group() {
        for (int i = static_cast<int>(whole.size()) - 3; i > 0; i -= 3) whole.insert(static_cast<size_t>(i), 1, ',');
    }

    // Limits the total number of digits, which removes rounding errors of the binary value.
    void Shorten(size_t digits) {
        Round(digits - std::min(whole.size(), digits));
        while (fraction.ends_with('0')) fraction.pop_back();
    }

    std::string Text() const { return (negative ? "-" : "") + whole + (fraction.empty() ? "" : "." + fraction); }
};

// Custom formats: "0" is a digit that is always shown, "#" an optional digit, "," the thousands separator.
std::optional<std::string> FillPicture(Digits digits, std::string_view picture) {
    const size_t begin = picture.find_first_of("0#");
    if (begin == std::string_view::npos) return {};
    size_t end = picture.find_first_not_of("0#,.", begin);
    if (end == std::string_view::npos) end = picture.size();
    const std::string_view places = picture.substr(begin, end - begin);
    const size_t point = std::min(places.find('.'), places.size());
    const std::string_view whole = places.substr(0, point);
    const std::string_view fraction = places.substr(std::min(point + 1, places.size()));

    digits.Round(fraction.size());
    const size_t shown = fraction.find_last_of('0') + 1;
    while (digits.fraction.size() > shown && digits.fraction.ends_with('0')) digits.fraction.pop_back();
    if (digits.whole == "0") digits.whole.clear();
    const size_t firstZero = whole.find('0');
    if (firstZero != std::string_view::npos)
        digits.Widen(static_cast<size_t>(
            std::count_if(whole.begin() + static_cast<long>(firstZero), whole.end(), [](char c) { return c != ','; })));
    if (whole.find(',') != std::string_view::npos) digits.Group();
    return std::string(picture.substr(0, begin)) + digits.Text() + std::string(picture.substr(end));
}

template <class Number>
std::string Hexadecimal(Number value, char letter, size_t least) {
    uint64_t bits = static_cast<uint64_t>(value);
    if constexpr (std::is_signed_v<Number>)
        if (value < 0 && value >= INT32_MIN) bits = static_cast<uint32_t>(value);
    char text[16];
    std::string digits(text, std::to_chars(text, text + sizeof text, bits, 16).ptr);
    if (letter == 'X')
        for (char& digit : digits) digit = static_cast<char>(std::toupper(static_cast<unsigned char>(digit)));
    if (digits.size() < least) digits.insert(0, least - digits.size(), '0');
    return digits;
}

template <class Number>
std::string Plain(Number value) {
    if constexpr (std::is_floating_point_v<Number>)
        return ToText(value);
    else
        return std::to_string(value);
}

template <class Number>
std::string Arrange(Number value, std::string_view form) {
    if constexpr (std::is_floating_point_v<Number>)
        if (!std::isfinite(value)) return Plain(value);

    int count = -1;  // precision: the number after the format letter, or -1
    const char* end = form.data() + form.size();
    const bool standard =
        !form.empty() && std::isalpha(static_cast<unsigned char>(form[0])) &&
        (form.size() == 1 || (std::from_chars(form.data() + 1, end, count).ptr == end && count <= MostDigits));
    if (standard) {
        switch (std::toupper(static_cast<unsigned char>(form[0]))) {
            case 'D':
                if constexpr (std::is_integral_v<Number>) {
                    Digits digits(value);
                    digits.Widen(static_cast<size_t>(std::max(count, 0)));
                    return digits.Text();
                }
                break;
            case 'X':
                if constexpr (std::is_integral_v<Number>)
                    return Hexadecimal(value, form[0], static_cast<size_t>(std::max(count, 0)));
                break;
            case 'G': {
                constexpr size_t OfFloat = 7, OfDouble = 15;
                if constexpr (!std::is_floating_point_v<Number>) break;
                Digits digits(value);
                digits.Shorten(count > 0                       ? static_cast<size_t>(count)
                               : sizeof value == sizeof(float) ? OfFloat
                                                               : OfDouble);
                return digits.Text();
            }
            case 'F':
            case 'N': {
                Digits digits(value);
                digits.Round(static_cast<size_t>(count < 0 ? 2 : count));
                if (std::toupper(static_cast<unsigned char>(form[0])) == 'N') digits.Group();
                return digits.Text();
            }
        }
        return Plain(value);
    }
    return FillPicture(Digits(value), form).value_or(Plain(value));
}

struct Placeholder {
    size_t index = 0;
    int width = 0;  // minimum width in characters; negative: left-aligned
    std::string_view form;
    size_t length = 0;
};

// Parses "{index[,width][:format]}" at the beginning of the text.
std::optional<Placeholder> ReadPlaceholder(std::string_view text) {
    const size_t close = text.find('}');
    if (close == std::string_view::npos) return {};
    Placeholder result;
    result.length = close + 1;
    const char* at = text.data() + 1;
    const char* end = text.data() + close;
    auto read = std::from_chars(at, end, result.index);
    if (read.ec != std::errc()) return {};
    at = read.ptr;
    if (at != end && *at == ',') {
        while (++at != end && *at == ' ') {
        }
        read = std::from_chars(at, end, result.width);
        if (read.ec != std::errc() || std::abs(result.width) > WidestColumn) return {};
        at = read.ptr;
    }
    if (at != end && *at == ':')
        result.form = std::string_view(at + 1, end);
    else if (at != end)
        return {};
    return result;
}

}  // namespace

std::string ToText(float value) {
    return Shortest(value);
}
std::string ToText(double value) {
    return Shortest(value);
}

std::string FormatValue::Text(std::string_view form) const {
    return std::visit(
        [form](const auto& value) -> std::string {
            if constexpr (std::is_arithmetic_v<std::decay_t<decltype(value)>>)
                return form.empty() ? Plain(value) : Arrange(value, form);
            else
                return std::string(value);
        },
        m_value);
}

std::string FormatList(std::string_view pattern, std::span<const FormatValue> values) {
    std::string result;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        const bool doubled = i + 1 < pattern.size() && pattern[i + 1] == c;
        if ((c == '{' || c == '}') && doubled) {
            result += c;
            ++i;
            continue;
        }
        const auto placeholder = c == '{' ? ReadPlaceholder(pattern.substr(i)) : std::nullopt;
        if (!placeholder || placeholder->index >= values.size()) {
            result += c;
            continue;
        }
        const std::string text = values[placeholder->index].Text(placeholder->form);
        const int missing = std::abs(placeholder->width) - Text::Length(text);
        const std::string blanks(static_cast<size_t>(std::max(missing, 0)), ' ');
        result += placeholder->width > 0 ? blanks + text : text + blanks;
        i += placeholder->length - 1;
    }
    return result;
}
