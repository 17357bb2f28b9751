#pragma once

#include "platform/ui/Shapes.h"

// Heroes in the background of the first scenes: wooden pieces, each with the flag of his country on his back.
struct GatheredHero {
    const char* name;
    Color sign;
    Color flag;
};

namespace Countries {
constexpr Color Shu = Color::Bytes(178, 44, 36), Wei = Color::Bytes(66, 80, 140), Wu = Color::Bytes(52, 116, 96);
}

// Draws a hero's piece, whose lower end is at foot. shade darkens distant heroes; time animates the flag.
void DrawHero(Painter& painter, glm::vec2 foot, float radius, const GatheredHero& hero, float time, float shade = 0,
              bool hasShadow = true);
// A waving flag on its pole, for a piece of radius 1 around the origin.
void DrawBackFlag(Painter& painter, Color cloth, float time, Color tint = {});
