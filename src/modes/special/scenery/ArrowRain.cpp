/*
 * Paints slanting arrows over a dusky sky behind the enemy, and watchtowers with a palisade in
 * front. The Scenery object at the end registers both painters under the battle's background name.
 * Nothing is kept between frames: positions follow from seeded random numbers and view.time alone,
 * so the same time gives the same picture.
 */
#include <cmath>
#include <glm/geometric.hpp>

#include "modes/special/scenery/Scenery.h"
#include "platform/field/Props.h"

// Background in the windows of a special battle: watchtowers under a hail of arrows.
namespace {

void DrawArrows(Painter& painter, const Scenery::View& view) {
    const Color wood = Color::Bytes(44, 28, 24);
    Scenery::DrawSky(painter, view, Color::Bytes(58, 36, 26), Color::Bytes(226, 158, 76), Color::Bytes(150, 98, 52),
                     Color::Bytes(46, 30, 24));
    const float fallDistance = view.Top() - view.horizonY + 120;
    for (int i = 0; i < static_cast<int>(view.width / 10); ++i) {
        // The whole part counts finished flights and the fraction is the progress of the current
        // one: 3.25 is a quarter of the way through the fourth flight.
        const float flightProgress = Ink::SeededRandom(25, i) + view.time * (0.32f + 0.16f * Ink::SeededRandom(27, i));
        const float part = flightProgress - std::floor(flightProgress);
        const glm::vec2 direction = glm::normalize(glm::vec2(-0.55f, -1));
        // The whole part also enters the seed, so an arrow starts its next flight at another x.
        // The extra 240 on the right feeds arrows that drift left into view.
        const float start =
            view.Left() + (view.width + 240) * Ink::SeededRandom(24, i + 97 * static_cast<int>(flightProgress));
        const glm::vec2 tip = glm::vec2(start, view.Top() + 40) + direction * (fallDistance * part);
        const glm::vec2 shaftOffset = direction * (38 + 26 * Ink::SeededRandom(26, i));
        // Full opacity until the last sixth of the flight, then a fade: at part 0.9 it is 0.6.
        const float opacity = std::min(1.0f, (1 - part) * 6);
        painter.Line(tip - shaftOffset, tip, 1.6f, 1.6f, wood.Faded(opacity));
        painter.Line(tip, tip + shaftOffset * 0.2f, 6, 0, wood.Faded(opacity));
        painter.Line(tip - shaftOffset, tip - shaftOffset * 0.82f, 6, 3, Color::Bytes(240, 222, 190).Faded(opacity));
    }
}

void DrawTowers(Painter& painter, const Scenery::View& view) {
    const Color wood = Color::Bytes(44, 28, 24);
    int i = 0;
    for (float x = view.Left() + 54; x < view.Right(); x += 122, ++i) {
        painter.Push({x, view.horizonY}, 0, glm::vec2(7.5f));
        Props::DrawWatchTower(painter, 13 + 2.6f * Ink::SeededRandom(29, i), wood);
        painter.Pop();
    }
    painter.Push({0, view.horizonY - 4}, 0, glm::vec2(11));
    // The length is divided by the scale of 11 set above, since Push also scales the palisade.
    Props::DrawPalisade(painter, view.width / 11 + 2, wood, 4);
    painter.Pop();
}

const Scenery arrowRain("battleBg333",
                        {.fire = Color::Bytes(255, 190, 84), .background = DrawArrows, .foreground = DrawTowers});

}  // namespace
