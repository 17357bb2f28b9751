#include <cmath>

#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a drill ground in the morning mist, with posts, racks of spears and spectators.
namespace {

constexpr Color Wood = Color::Bytes(104, 76, 58), DarkWood = Color::Bytes(62, 44, 38);

void DrawPost(Landscape& land, int number) {
    const float height = 5 + 11 * Ink::SeededRandom(1, number), half = 0.9f;
    const Color clothColor = number % 3 ? Color::Bytes(64, 52, 50) : Color::Bytes(170, 54, 42);
    land.painter.Box({0, height / 2}, {2 * half, height}, 0.1f, Wood, DarkWood);
    land.painter.Box({-half * 0.45f, height / 2}, {half * 0.5f, height}, 0.1f, Color::Bytes(146, 110, 84, 150),
                     Color::Bytes(146, 110, 84, 0));
    land.painter.Box({0, height - 1.3f}, {2 * half + 0.14f, 0.7f}, 0.1f, clothColor);
    land.painter.Ellipse({0, height}, {half, half * 0.26f}, Color::Bytes(190, 156, 122), Color::Bytes(150, 116, 88));
    land.painter.Ellipse({0, -0.1f}, {half * 2.4f, 0.5f}, Color::Bytes(60, 44, 36, 90), Color::Bytes(60, 44, 36, 0));
}

void DrawSpears(Landscape& land, int number) {
    for (int i = 0; i < 5; ++i) {
        const float x = -1.6f + 0.8f * static_cast<float>(i), leanOffset = 0.3f * (Ink::SeededRandom(i, number) - 0.5f);
        land.painter.Line({x, 0}, {x + leanOffset, 3.8f}, 0.1f, 0.08f, DarkWood);
        land.painter.Fan(
            std::array{glm::vec2(x + leanOffset, 4.5f), glm::vec2(x + leanOffset + 0.13f, 3.8f),
                       glm::vec2(x + leanOffset - 0.13f, 3.8f)},
            std::array{Color::Bytes(236, 236, 230), Color::Bytes(140, 144, 146), Color::Bytes(90, 92, 96)});
        land.painter.Ellipse({x + leanOffset, 3.6f}, {0.2f, 0.34f}, Color::Bytes(176, 46, 36),
                             Color::Bytes(140, 34, 30));
    }
    land.painter.Line({-2.2f, 1.7f}, {2.2f, 1.7f}, 0.22f, 0.22f, Wood);
    for (const float side : {-2.0f, 2.0f}) land.painter.Line({side, 0}, {side, 2.1f}, 0.24f, 0.2f, Wood);
}

void DrawScenery(Landscape& land) {
    land.DrawSky(Color::Bytes(216, 206, 184), Color::Bytes(250, 226, 190));
    land.DrawSunOrMoon({230, 118}, 92, Color::Bytes(246, 164, 120), Color::Bytes(252, 190, 140, 120));
    land.DrawHills({.distance = 560, .height = 150, .width = 210, .roughness = 0.2f, .seed = 81},
                   Color::Bytes(166, 170, 152), Color::Bytes(232, 216, 186));
    land.DrawHills({.distance = 300, .height = 62, .width = 120, .roughness = 0, .seed = 83},
                   Color::Bytes(136, 146, 128), Color::Bytes(226, 208, 176));
    land.DrawGround(Color::Bytes(238, 220, 184), Color::Bytes(184, 158, 118));
    land.DrawObjectRow({170, 16, 0, 0.8f}, [&](int i) { DrawPost(land, i + 50); });
    land.DrawMist(150, 9, Color::Bytes(252, 238, 212, 190));
    land.DrawObjectRow({112, 13, 4, 0.7f}, [&](int i) { DrawPost(land, i); });
    land.DrawObjectRow({104, 44, 9, 0.4f}, [&](int i) {
        land.painter.Push({4, 0});
        Props::DrawBanner(land.painter, 13, i % 2 ? Color::Bytes(168, 48, 38) : Color::Bytes(52, 60, 74), DarkWood,
                          land.time + static_cast<float>(i));
        land.painter.Pop();
    });
    land.DrawMist(98, 3, Color::Bytes(252, 238, 212, 130));
    land.DrawObjectRow({62, 27, 0, 0.6f}, [&](int i) { DrawSpears(land, i); });
    land.DrawGroundStrokes(Color::Bytes(140, 112, 78, 90), 3, 85);
    land.DrawGroundStrokes(Color::Bytes(250, 236, 206, 110), 4, 86);
}

const SceneTemplate drillField("DrillField", [] { BattleScenery::Add(DrawScenery); });

}  // namespace
