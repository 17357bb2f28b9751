#pragma once

#include "platform/ui/Painter.h"

// Objects of the scenery. Each is painted in a vertical plane in metres, with its lower end at the origin. The
// parameter `variation` varies the object's shape.
struct Props {
    static void DrawPalisade(Painter& painter, float width, Color woodColor, int variation);
    static void DrawWatchTower(Painter& painter, float height, Color woodColor);
    // A torn flag that waves in the wind.
    static void DrawBanner(Painter& painter, float height, Color clothColor, Color poleColor, float time);
    static void DrawTent(Painter& painter, float width, Color clothColor, Color shadowColor);
    static void DrawFlame(Painter& painter, float height, float time, int variation);
    static void DrawBrazier(Painter& painter, float height, float time, int variation);
    static void DrawShip(Painter& painter, float length, Color hullColor, Color sailColor, float time, int variation);
    static void DrawWall(Painter& painter, float width, float height, Color stoneColor);
};
