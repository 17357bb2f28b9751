#pragma once

#include <glm/vec2.hpp>
#include <limits>

// The part of the interface that the device shows, in interface units around the origin. The middle 1280 x 720 units
// are visible on every screen. A long phone shows more at the sides, a tablet more above and below.
class Screen {
public:
    static constexpr glm::vec2 MinSize{1280, 720};
    static constexpr glm::vec2 MaxSize{1680, 960};  // backgrounds must be painted up to this size
    // Stand for the current screen in templates: Full is its width or height as that of a widget, Edge and -Edge are
    // the coordinates of its edges.
    static constexpr float Full = std::numeric_limits<float>::infinity(), Edge = Full;

    static glm::vec2 Size();
    static glm::vec2 HalfSize() { return Size() / 2.0f; }  // coordinates of the upper right corner
    static float UnitsPerPixel();
    // Distance by which controls at an edge are further out than on a 16:9 screen. At the sides of a long phone,
    // cameras and round corners cover the outermost units.
    static glm::vec2 ExtraEdgeDistance();
};
