#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

// A number as the game writes it: the shortest decimal that reads back as the same number.
std::string ToText(float value);
std::string ToText(double value);

// One value to be put into a pattern. Enumerations count as their number, a missing text as an empty one.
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

    std::string Text(std::string_view form) const;

private:
    std::variant<int64_t, uint64_t, float, double, std::string_view, std::string> m_value;
};

// Fills "{0}", "{1:D2}", "{0,5}" and their like; "{{" and "}}" stand for braces. Forms: D X x N F G with digits, and
// pictures such as "0.00" or "#,##0". Patterns come from tables and servers, so none of them fails: a placeholder that
// is broken or has no value stays as it is written, and a form that doesn't suit its value is passed over.
std::string FormatList(std::string_view pattern, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    const std::array<FormatValue, sizeof...(Values)> list{FormatValue(values)...};
    return FormatList(pattern, list);
}
