/*
 * Paints a teal night sky and, in front of the enemy, glints on the water with three rows of
 * warships on top. Rows go from small and high to large and low, so nearer ships cover farther
 * ones. All motion comes from sines of view.time.
 */
#include <cmath>

#include "modes/special/scenery/Scenery.h"
#include "platform/field/Props.h"

// Background in the windows of a special battle: warships on a river at night.
namespace {

void DrawNightSky(Painter& painter, const Scenery::View& view) {
    Scenery::DrawSky(painter, view, Color::Bytes(12, 30, 44), Color::Bytes(70, 124, 128), Color::Bytes(40, 84, 94),
                     Color::Bytes(10, 26, 38));
}

void DrawFleet(Painter& painter, const Scenery::View& view) {
    for (int i = 0; i < 26; ++i) {  // reflections on the water
        const float row = static_cast<float>(i), y = view.horizonY - 8 - 8 * row;
        // The sine makes each glint swell between 0.75 and 1.25 times its length, and the row
        // shifts the phase so that they don't move together.
        const float reach =
            (14 + 46 * Ink::SeededRandom(34, i)) * (1 + 0.25f * std::sin(view.time * 1.6f + row * 1.9f));
        const float x = -20 + 60 * (Ink::SeededRandom(35, i) - 0.5f);
        const Color light = Color::Bytes(190, 246, 236, 110).Faded(1 - row / 27);
        // Two halves, each tapering to zero width at its outer end, make one pointed glint.
        painter.Line({x - reach, y}, {x, y}, 0, 4, light);
        painter.Line({x, y}, {x + reach, y}, 4, 0, light);
    }
    int number = 0;
    // Adding x to the time lets the ships bob out of step.
    const auto drawShip = [&](float x, float below, float scale) {
        painter.Push({x, view.horizonY - below + 1.5f * std::sin(view.time + x)}, 0, glm::vec2(scale));
        Props::DrawShip(painter, 20, Color::Bytes(14, 22, 30), Color::Bytes(70, 92, 96), view.time, ++number);
        painter.Pop();
    };
    for (float x = -424; x < view.Right() + 80; x += 320)
        if (x > view.Left() - 80) drawShip(x, 12, 4.6f);
    for (float x = -544; x < view.Right() + 80; x += 320)
        if (x > view.Left() - 80) drawShip(x, 20, 5.6f);
    for (float x = -664; x < view.Right() + 80; x += 640)
        if (x > view.Left() - 80) drawShip(x, 50, 7.6f);
}

const Scenery nightFleet("battleBg343",
                         {.fire = Color::Bytes(120, 214, 206), .background = DrawNightSky, .foreground = DrawFleet});

}  // namespace
