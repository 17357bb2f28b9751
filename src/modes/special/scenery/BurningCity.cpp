/*
 * Paints a burning city in front of the enemy and a dark red sky behind it. The houses are built
 * once for a width and kept as a mesh, while flames, the ground and sparks are drawn anew in each
 * frame from view.time. The ground comes after the flames, so it covers what hangs below the
 * horizon.
 */
#include <cmath>
#include <map>

#include "modes/special/scenery/Scenery.h"
#include "platform/field/Props.h"

// Background in the windows of a special battle: a city in flames.
namespace {

void DrawRedSky(Painter& painter, const Scenery::View& view) {
    Scenery::DrawSky(painter, view, Color::Bytes(40, 14, 16), Color::Bytes(204, 74, 34), Color::Bytes(96, 32, 24),
                     Color::Bytes(30, 12, 14));
}

Mesh PaintCityMesh(float width) {
    const Color wall = Color::Bytes(30, 14, 16), edge = Color::Bytes(64, 26, 20);
    Mesh city;
    // Houses stand on y = 0 around x = 0, and begin and end a little outside the width, so that
    // the edges of the window show no gap.
    float x = -width / 2 - 30;
    for (int i = 0; x < width / 2 + 40; ++i) {
        const float half = 38 + 22 * Ink::SeededRandom(41, i);
        float y = 0, part = 1;
        // The seed decides between one storey and two. The upper storey is 0.62 times as wide: a
        // half width of 50 becomes 31.
        for (int floor = Ink::SeededRandom(44, i) > 0.55f ? 2 : 1; floor > 0; --floor, part *= 0.62f) {
            const float wallHeight = 20 + 10 * Ink::SeededRandom(42, i + floor), roofHeight = 24 * (0.7f + 0.3f * part);
            const float halfWidth = half * part;
            city.Add(Ink::Gradient({{x - halfWidth, y - 2},
                                    {x + halfWidth, y - 2},
                                    {x + halfWidth, y + wallHeight + 4},
                                    {x - halfWidth, y + wallHeight + 4}},
                                   wall, wall));
            city.Add(Ink::PaintRoof({x, y + wallHeight}, halfWidth + 20, roofHeight, wall, edge));
            // Only 0.74 of the roof height is added, so the next storey starts inside the roof
            // below it and no sky shows between them.
            y += wallHeight + roofHeight * 0.74f;
        }
        x += half * 2 + 14 + 26 * Ink::SeededRandom(45, i);
    }
    return city;
}

void DrawBurningCity(Painter& painter, const Scenery::View& view) {
    // Houses depend on the width alone, so each distinct width gets its own mesh, which stays
    // until the program ends.
    static std::map<float, Mesh> cities;
    Mesh& city = cities[view.width];
    if (city.IsEmpty()) city = PaintCityMesh(view.width);
    painter.Push({0, view.horizonY});
    painter.Draw(city);
    const float minFlameHeight = view.width > 900 ? 28.0f : 46.0f;
    for (int i = 0; i < static_cast<int>(view.width / 42); ++i) {
        const float flameOffset = static_cast<float>(i);
        painter.Push({view.Left() + 20 + 44 * flameOffset, -4 + 10 * Ink::SeededRandom(4, i)});
        // Each flame gets its own time offset and seed, so that neighbours don't flicker in step.
        Props::DrawFlame(painter, minFlameHeight + 40 * Ink::SeededRandom(5, i), view.time + flameOffset, i);
        painter.Pop();
    }
    painter.Pop();
    // Distance from the horizon down to y = -360. With the horizon at -100 it is 260, and the
    // gradient below spans -104 to -360.
    const float ground = 360 + view.horizonY;
    Ink::DrawWallGradient(painter, {0, view.horizonY - ground / 2 - 2}, {view.width, ground - 4},
                          Color::Bytes(112, 36, 24), Color::Bytes(28, 11, 13));
    Ink::DrawSparks(painter, {0, view.horizonY + 250}, {view.width, 520}, static_cast<int>(view.width / 9),
                    Color::Bytes(255, 206, 110, 230), Color::Bytes(255, 120, 40), 14, view.time);
}

const Scenery burningCity("battleBg313", {.fire = Color::Bytes(255, 112, 40),
                                          .background = DrawRedSky,
                                          .foreground = DrawBurningCity});

}  // namespace
