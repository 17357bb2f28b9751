/*
 * Represents colours as four floats and derives new ones by fading, tinting and mixing. Nothing is
 * clamped, so results stay between 0 and 1 only if the operands and factors do.
 */
#pragma once

#include <cstdint>

// RGBA with values from 0 to 1.
struct Color {
    // The default is opaque white. As a tint in operator* it changes nothing, and in Mix it serves
    // to lighten.
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color Bytes(int red, int green, int blue, int alpha = 255) {
        return {red / 255.0f, green / 255.0f, blue / 255.0f, alpha / 255.0f};
    }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // Scales the present alpha, whereas WithAlpha replaces it: from 0.5, Faded(0.5) gives 0.25 and
    // WithAlpha(0.5) gives 0.5.
    constexpr Color Faded(float factor) const { return {r, g, b, a * factor}; }
    constexpr Color operator*(const Color& tint) const { return {r * tint.r, g * tint.g, b * tint.b, a * tint.a}; }
    // Factor 0 gives from and 1 gives to, alpha included: 0.25 of the way from 0.2 to 0.6 is 0.3.
    static constexpr Color Mix(const Color& from, const Color& to, float factor) {
        return {from.r + (to.r - from.r) * factor, from.g + (to.g - from.g) * factor, from.b + (to.b - from.b) * factor,
                from.a + (to.a - from.a) * factor};
    }
    bool operator==(const Color&) const = default;
};

// The palette of the ink-on-paper style.
namespace Ink {
constexpr Color Paper = Color::Bytes(244, 236, 219);
constexpr Color Black = Color::Bytes(43, 38, 34);
constexpr Color Red = Color::Bytes(176, 40, 34);
constexpr Color Gold = Color::Bytes(193, 143, 50);
constexpr Color Jade = Color::Bytes(58, 122, 104);
constexpr Color Indigo = Color::Bytes(84, 96, 150);
constexpr Color Wash = Color::Bytes(222, 209, 184);
}  // namespace Ink
