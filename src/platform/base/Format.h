#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

// The shortest decimal text that converts back to the same number.
std::string ToText(float value);
std::string ToText(double value);

// A value for a placeholder. Enumerations are formatted as numbers, null texts as empty ones.
class FormatValue {
public:
    template <class T>
    requires(std::integral<T> || std::is_enum_v<T>) FormatValue(T value) : m_value(static_cast<int64_t>(value)) {}
    FormatValue(uint64_t value) : m_value(value) {}
    FormatValue(bool value) : m_value(std::string_view(value ? "True" : "False")) {}
    FormatValue(char value) : m_value(std::string(1, value)) {}
    FormatValue(float value) : m_value(value) {}
    FormatValue(double value) : m_value(value) {}
    FormatValue(std::string_view value) : m_value(value) {}
    FormatValue(const std::string& value) : m_value(std::string_view(value)) {}
    FormatValue(const char* value) : m_value(std::string_view(value ? value : "")) {}

    std::string Text(std::string_view format) const;

private:
    std::variant<int64_t, uint64_t, float, double, std::string_view, std::string> m_value;
};

// Replaces placeholders such as "{0}", "{1:D2}" and "{0,5}"; "{{" and "}}" are escaped braces. Supported formats: D X x
// N F G with a precision, and custom formats such as "0.00" or "#,##0". D cuts off a fraction, the others round.
// Patterns come from tables and servers, so formatting never fails: an invalid placeholder or one without a value is
// left as it is, and a format that doesn't fit the value is ignored.
std::string FormatWithValues(std::string_view pattern, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    const std::array<FormatValue, sizeof...(Values)> list{FormatValue(values)...};
    return FormatWithValues(pattern, list);
}
