#pragma once

#include "platform/ui/Shapes.h"

// Heroes in the background of the first scenes, drawn as round wooden game pieces, each with the flag of his country on
// his back.
struct GatheredHero {
    const char* name;
    Color sealColor;
    Color flagColor;
};

namespace Countries {
constexpr Color ShuColor = Color::Bytes(178, 44, 36), WeiColor = Color::Bytes(66, 80, 140),
                WuColor = Color::Bytes(52, 116, 96);
}

// Draws a hero as a round wooden game piece that stands on basePoint, a position on the screen. shade darkens distant
// heroes; time animates the flag.
void DrawHero(Painter& painter, glm::vec2 basePoint, float radius, const GatheredHero& hero, float time,
              float shade = 0, bool hasShadow = true);
// Draws a waving flag on its pole, for a hero whose game piece has its centre at the origin and a radius of 1.
void DrawBackFlag(Painter& painter, Color clothColor, float time, Color tint = {});
