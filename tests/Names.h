/*
 * Overloads of PrintTo, which gtest finds through the namespace of the printed type; this is why
 * those for vectors stand in namespace glm. Enumerator names are cut out of compiler-made function
 * signatures at compile time.
 */
#pragma once
#include <array>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <ostream>
#include <string_view>
#include <type_traits>
#include <utility>

// Makes gtest print enumerators by name and vectors by their coordinates.
namespace detail {

template <class E, E Value>
constexpr std::string_view EnumeratorName() {
    const std::string_view text = __PRETTY_FUNCTION__;
    // The 8 skips "Value = " itself. From "Value = Color::Red]" this leaves "Color::Red".
    const size_t start = text.find("Value = ") + 8;
    return text.substr(start, text.find_first_of(";]", start) - start);  // enumerator's name, or "(E)7" if it has none
}

template <class E, size_t... Numbers>
constexpr auto EnumeratorNames(std::index_sequence<Numbers...>) {
    return std::array<std::string_view, sizeof...(Numbers)>{EnumeratorName<E, static_cast<E>(Numbers)>()...};
}

}  // namespace detail

template <class E>
requires std::is_enum_v<E>
void PrintTo(const E& value, std::ostream* out) {
    // Only the values 0 to 63 have an entry. Others, such as -1 or 64, are printed as plain
    // numbers.
    static constexpr auto names = detail::EnumeratorNames<E>(std::make_index_sequence<64>());
    const auto number = static_cast<long long>(value);
    if (number >= 0 && number < std::ssize(names)) {
        *out << names[static_cast<size_t>(number)];
    } else {
        *out << number;
    }
}

namespace glm {
inline void PrintTo(const vec2& vector, std::ostream* out) {
    *out << "(" << vector.x << ", " << vector.y << ")";
}
inline void PrintTo(const vec3& vector, std::ostream* out) {
    *out << "(" << vector.x << ", " << vector.y << ", " << vector.z << ")";
}
}  // namespace glm
