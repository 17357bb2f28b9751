#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: shallow water below a bridge with lanterns, at night.
namespace {

// A red post with a lantern, and the rail to the next post.
void DrawRail(Painter& painter, float time, int number) {
    const Color woodColor = Color::Bytes(120, 34, 30), lightColor = Color::Bytes(255, 150, 70, 110);
    for (const float height : {0.7f, 1.5f}) painter.Line({0, height}, {7, height}, 0.16f, 0.16f, woodColor);
    for (int i = 1; i < 7; ++i) {
        const float x = static_cast<float>(i);
        painter.Line({x, 0.7f}, {x, 1.5f}, 0.08f, 0.08f, woodColor);
    }
    painter.Line({0, 0}, {0, 4.2f}, 0.3f, 0.24f, woodColor);
    painter.Line({0, 4}, {0.8f, 4}, 0.12f, 0.1f, woodColor);
    const glm::vec2 lanternPosition(0.8f + 0.06f * std::sin(time * 1.3f + static_cast<float>(number)), 3.2f);
    painter.Ellipse(lanternPosition, glm::vec2(2.6f), lightColor, lightColor.Faded(0));
    painter.Ellipse(lanternPosition, {0.5f, 0.52f}, Color::Bytes(255, 190, 120), Color::Bytes(206, 54, 36));
}

void DrawScenery(Landscape& land) {
    land.DrawSky(Color::Bytes(22, 28, 50), Color::Bytes(86, 98, 128));
    land.DrawSunOrMoon({-120, 132}, 92, Color::Bytes(255, 243, 210), Color::Bytes(255, 226, 170, 110));
    land.DrawClouds(84, Color::Bytes(40, 48, 76, 110), 22);
    land.DrawHills({.distance = 620, .height = 120, .width = 200, .roughness = 0.6f, .valleyDepth = 0.5f, .seed = 61},
                   Color::Bytes(36, 60, 72), Color::Bytes(86, 104, 126), Color::Bytes(190, 150, 80, 150));
    land.DrawGround(Color::Bytes(104, 116, 142), Color::Bytes(40, 38, 52));
    land.DrawLightReflection(-120, Color::Bytes(255, 238, 196, 170));
    land.DrawObjectRow({230, 34, 0, 0.9f}, [&](int i) {  // lights floating on the water
        const Color lightColor = Color::Bytes(255, 176, 96, 150);
        land.painter.Ellipse({0, 1}, glm::vec2(5 + 2 * Ink::SeededRandom(1, i)), lightColor, lightColor.Faded(0));
        land.painter.Ellipse({0, 0.9f}, {0.9f, 0.7f}, Color::Bytes(255, 232, 180), Color::Bytes(240, 140, 70));
    });
    land.DrawObjectRow({82, 7}, [&](int i) { DrawRail(land.painter, land.time, i); });
    land.DrawGroundStrokes(Color::Bytes(196, 206, 226, 70), 5, 63);
    land.DrawGroundStrokes(Color::Bytes(20, 18, 30, 110), 4, 64);
    land.DrawRippleRings(Color::Bytes(226, 232, 244, 140));
}

void DrawFireflies(Landscape& land) {
    land.DrawFallingParticles({.count = 26, .speed = {14, 12}, .size = 2.2f, .swayWidth = 30},
                              Color::Bytes(232, 240, 150, 210));
}

const SceneTemplate scenery("LeagueBattleBg", [] { BattleScenery::Add(DrawScenery, DrawFireflies); });

}  // namespace
