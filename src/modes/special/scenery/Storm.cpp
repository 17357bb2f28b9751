/*
 * Paints a violet sky with rain and lightning behind the enemy, and a stepped altar with two
 * banners in front. Rain and lightning have no stored state: a phase grows with view.time, its
 * fraction giving the progress and, for lightning, its whole part choosing the next flash.
 */
#include <cmath>

#include "modes/special/scenery/Scenery.h"
#include "platform/field/Props.h"

// Background in the windows of a special battle: an altar in a thunderstorm.
namespace {

// Draws seven joined segments downwards, each a wide faint glow under a thin bright core. Both
// taper, and every segment begins as wide as the last one ended. From a ninth segment on, the
// core's width would drop below zero.
void DrawLightningBolt(Painter& painter, glm::vec2 from, float length, int seed, float strength) {
    glm::vec2 at = from;
    for (int i = 0; i < 7; ++i) {
        const float thin = 0.5f * static_cast<float>(i);
        const glm::vec2 next = at + glm::vec2(44 * (Ink::SeededRandom(seed, i) - 0.5f), -length / 7);
        painter.Line(at, next, 16 - 4 * thin, 14 - 4 * thin, Color::Bytes(190, 170, 255, 50).Faded(strength));
        painter.Line(at, next, 4.2f - thin, 3.7f - thin, Color::Bytes(240, 236, 255).Faded(strength));
        if (i == 2 || i == 4) {
            const glm::vec2 branch(i == 2 ? 46 : -46, -50);
            painter.Line(next, next + branch, 2.5f, 0, Color::Bytes(230, 224, 255, 200).Faded(strength));
        }
        at = next;
    }
}

void DrawStormSky(Painter& painter, const Scenery::View& view) {
    Scenery::DrawSky(painter, view, Color::Bytes(24, 20, 44), Color::Bytes(110, 84, 130), Color::Bytes(52, 42, 66),
                     Color::Bytes(22, 18, 32));
    const int drops = static_cast<int>(view.width / 7.4f);
    for (int i = 0; i < drops; ++i) {
        const float fallProgress = Ink::SeededRandom(12, i) + view.time * (1.1f + 0.5f * Ink::SeededRandom(13, i));
        // A drop falls from 34 above the top edge to 6 below the bottom one, so it appears and
        // vanishes out of sight.
        const glm::vec2 at(view.Left() + view.width * Ink::SeededRandom(11, i),
                           view.Top() + 34 - (2 * view.Top() + 40) * (fallProgress - std::floor(fallProgress)));
        painter.Line(at, at + glm::vec2(-9, -34), 0, 1.8f, Color::Bytes(200, 196, 230, 100));
    }
    // Lightning at changing positions.
    for (int i = 0; i < 2; ++i) {
        // The two bolts run half a cycle apart, so they strike in turn.
        const float flashPhase = view.time * 0.55f + 0.5f * static_cast<float>(i),
                    part = flashPhase - std::floor(flashPhase);
        // Even numbers belong to the first bolt and odd ones to the second: cycle 3 gives 6 and 7.
        // Each flash thus gets a seed, and so a shape, of its own.
        const int flashIndex = static_cast<int>(std::floor(flashPhase)) * 2 + i;
        // Brightest at the start and gone at part 0.625; the rest of the cycle is dark.
        const float strength = std::max(0.0f, 1 - part * 1.6f);
        // The first bolt stays at 12% of the width, and only the second one moves about.
        const float x = view.Left() + view.width * (i ? 0.42f + 0.4f * Ink::SeededRandom(19, flashIndex) : 0.12f);
        if (strength > 0)
            DrawLightningBolt(painter, {x, view.Top()}, view.Top() - view.horizonY - 20, flashIndex + 5, strength);
    }
}

void DrawAltar(Painter& painter, const Scenery::View& view) {
    const Color stone = Color::Bytes(26, 20, 34);
    for (int i = 0; i < 4; ++i) {
        const float step = static_cast<float>(i);
        // Steps are 16 high but 15 apart, so they overlap by 1 and leave no gap.
        painter.Box({0, view.horizonY + 4 + 15 * step}, {250 - 46 * step, 16}, 0, Ink::Lightened(stone, 0.05f * step),
                    stone);
    }
    for (const float x : {-78.0f, 78.0f}) {
        painter.Push({x, view.horizonY + 22}, 0, glm::vec2(9));
        Props::DrawBanner(painter, 11, Color::Bytes(206, 168, 60), stone, view.time + x);
        painter.Pop();
    }
}

const Scenery storm("battleBg144",
                    {.fire = Color::Bytes(168, 120, 240), .background = DrawStormSky, .foreground = DrawAltar});

}  // namespace
