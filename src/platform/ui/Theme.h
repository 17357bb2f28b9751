#pragma once

#include "platform/ui/Color.h"

// Colours by purpose.
namespace Theme {
constexpr Color Text = Ink::Black;
constexpr Color SecondaryText = Color::Bytes(92, 83, 72);
constexpr Color TextOnDark = Color::Bytes(250, 243, 228);
constexpr Color Good = Ink::Jade;
constexpr Color Bad = Ink::Red;
constexpr Color Cost = Ink::Gold;
constexpr Color Card = Color::Bytes(255, 252, 242);
constexpr Color Empty = Ink::Wash;
constexpr Color Shade = Color::Bytes(43, 38, 34, 110);  // dims what is behind a window
}  // namespace Theme
