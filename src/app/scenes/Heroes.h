#pragma once

#include "platform/ui/Shapes.h"

// Those who have gathered: wooden pieces, each with his country's flag on his back.
struct GatheredHero {
    const char* name;
    Color sign;
    Color flag;
};

namespace Countries {
constexpr Color Shu = Color::Bytes(178, 44, 36), Wei = Color::Bytes(66, 80, 140), Wu = Color::Bytes(52, 116, 96);
}

// His foot stands at the place. The shade lets him stand farther back; time lets the flag stream.
void DrawHero(Painter& painter, glm::vec2 foot, float radius, const GatheredHero& hero, float time, float shade = 0,
              bool hasShadow = true);
// A streaming flag on its pole, for a piece of radius 1 around (0, 0).
void DrawBackFlag(Painter& painter, Color cloth, float time, Color tint = {});
