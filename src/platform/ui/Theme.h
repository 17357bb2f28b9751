#pragma once

#include "platform/ui/Color.h"

// The colours by what they are for.
namespace Theme {
constexpr Color Text = Ink::Black;
constexpr Color Soft = Color::Bytes(112, 102, 90);  // what stands beside the main thing
constexpr Color OnDark = Color::Bytes(250, 243, 228);
constexpr Color Good = Ink::Jade;
constexpr Color Bad = Ink::Red;
constexpr Color Cost = Ink::Gold;
constexpr Color Card = Color::Bytes(255, 252, 242);
constexpr Color Empty = Ink::Wash;
constexpr Color Shade = Color::Bytes(43, 38, 34, 110);  // over what a window covers
}  // namespace Theme
