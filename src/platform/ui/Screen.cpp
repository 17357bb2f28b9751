#include "platform/ui/Screen.h"

#include <algorithm>
#include <glm/common.hpp>

#include "platform/services/Device.h"

static constexpr glm::vec2 CoveredEdge{44, 0};  // units at the edges of a long phone that must stay free of controls

static glm::vec2 SizeInPixels() {
    const Device::Size pixels = Device::ScreenSize();
    return {std::max(pixels.width, 1), std::max(pixels.height, 1)};
}

float Screen::UnitsPerPixel() {
    const glm::vec2 units = MinSize / SizeInPixels();
    return std::max(units.x, units.y);
}

glm::vec2 Screen::Size() {
    return glm::min(SizeInPixels() * UnitsPerPixel(), MaxSize);
}

glm::vec2 Screen::ExtraEdgeDistance() {
    return glm::max((Size() - MinSize) / 2.0f - CoveredEdge, glm::vec2(0));
}
