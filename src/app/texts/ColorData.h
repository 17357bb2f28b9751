#pragma once
#include "platform/ui/Color.h"

// Colours of item and hero qualities.
namespace ColorData {
constexpr Color BlueColor{0.027f, 0.549f, 1};
constexpr Color PurpleColor{0.8941f, 0.2824f, 1};
constexpr Color OrangeColor{0.8f, 0.6f, 0};
}  // namespace ColorData
