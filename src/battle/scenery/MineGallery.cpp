#include <array>
#include <cmath>

#include "platform/field/Landscape.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a wide underground gallery with lanterns, and ore in its walls.
namespace {

constexpr Color Rock = Color::Bytes(64, 47, 40), Timber = Color::Bytes(126, 92, 62), Shade = Color::Bytes(58, 42, 34);

void DrawTimberFrame(Landscape& land, int number) {
    constexpr float FrameHeight = 11.5f, FrameWidth = 13;
    Painter& painter = land.painter;
    painter.Line({0, 0}, {0.2f, FrameHeight}, 1, 0.85f, Shade);
    painter.Line({-0.12f, 0}, {0.08f, FrameHeight}, 0.6f, 0.5f, Timber);
    painter.Line({-1, FrameHeight}, {FrameWidth, FrameHeight + 0.2f}, 1, 1, Shade);
    painter.Line({-1, FrameHeight + 0.12f}, {FrameWidth, FrameHeight + 0.32f}, 0.55f, 0.55f, Timber);
    painter.Line({0.1f, FrameHeight - 2.4f}, {2.2f, FrameHeight - 0.2f}, 0.5f, 0.5f, Timber);
    const float sway = 0.25f * std::sin(land.time * 0.9f + static_cast<float>(number));
    const glm::vec2 lanternPosition(FrameWidth / 2 + sway, FrameHeight - 3.1f);
    const float glowStrength = 0.5f + 0.05f * std::sin(land.time * 5 + static_cast<float>(number) * 2);
    painter.Line({FrameWidth / 2, FrameHeight}, lanternPosition, 0.1f, 0.1f, Shade);
    painter.Ellipse(lanternPosition, {9, 8}, Color::Bytes(255, 170, 92).WithAlpha(glowStrength),
                    Color::Bytes(255, 150, 70, 0));
    painter.Ellipse(lanternPosition, {0.75f, 0.85f}, Color::Bytes(255, 206, 130), Color::Bytes(206, 62, 38));
}

// A vein of ore in the wall.
void DrawOreVein(Landscape& land, int number) {
    const bool isGold = Ink::SeededRandom(4, number) < 0.6f;
    const Color lightColor = isGold ? Color::Bytes(250, 206, 106) : Color::Bytes(176, 236, 208);
    const Color darkColor = isGold ? Color::Bytes(132, 82, 34) : Color::Bytes(40, 104, 92);
    const float height = 3 + 11 * Ink::SeededRandom(1, number);
    for (int i = 0; i < 5; ++i) {
        const float size = 0.5f + 0.9f * Ink::SeededRandom(2, number * 5 + i);
        const glm::vec2 orePosition(1.7f * static_cast<float>(i) - 3,
                                    height + 1.6f * Ink::SeededRandom(3, number * 5 + i));
        land.painter.Fan(std::array{orePosition, orePosition + glm::vec2(-size, 0.2f),
                                    orePosition + glm::vec2(-size * 0.2f, size), orePosition + glm::vec2(size, 0.3f),
                                    orePosition + glm::vec2(size * 0.3f, -size), orePosition + glm::vec2(-size, 0.2f)},
                         std::array{lightColor, darkColor, lightColor, darkColor, darkColor, darkColor});
    }
}

void DrawStone(Landscape& land, int number) {
    const float size = 0.5f + 1.2f * Ink::SeededRandom(6, number);
    land.painter.Fan(std::array{glm::vec2(0, 0), glm::vec2(-size, 0), glm::vec2(-size * 0.6f, size * 0.7f),
                                glm::vec2(size * 0.3f, size * 0.9f), glm::vec2(size, 0)},
                     std::array{Rock, Rock, Color::Bytes(118, 90, 70), Color::Bytes(98, 74, 58), Shade});
}

void DrawScenery(Landscape& land) {
    land.DrawSky(Color::Bytes(24, 18, 18), Color::Bytes(92, 66, 50));
    land.DrawHills({.distance = 120, .height = 330, .width = 260, .roughness = 0.5f, .seed = 91},
                   Color::Bytes(46, 34, 31), Color::Bytes(84, 60, 47), Color::Bytes(24, 18, 18, 140));
    land.DrawObjectRow({96, 15, 4, 0.8f}, [&](int i) { DrawOreVein(land, i); });
    land.DrawGround(Color::Bytes(98, 72, 54), Color::Bytes(142, 108, 78));
    land.DrawObjectRow({66, 13, 0, 0}, [&](int i) { DrawTimberFrame(land, i); });
    land.DrawObjectRow({46, 8, 2, 0.9f}, [&](int i) { DrawStone(land, i); });
    land.DrawGroundStrokes(Color::Bytes(74, 54, 42, 130), 3.5f, 92);
    land.DrawGroundStrokes(Color::Bytes(196, 156, 112, 70), 2.5f, 93);
}

void DrawDust(Landscape& land) {  // dust in the light of the lanterns
    land.DrawFallingParticles({.count = 36, .speed = {8, -10}, .size = 2, .swayWidth = 22},
                              Color::Bytes(255, 214, 150, 120));
}

const SceneTemplate scenery("MineBg", [] { BattleScenery::Add(DrawScenery, DrawDust); });

}  // namespace
