#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a shallow river at dusk, with an enemy camp on the far bank.
namespace {

void DrawScenery(Landscape& land) {
    const Color woodColor = Color::Bytes(62, 44, 48);
    land.DrawSky(Color::Bytes(82, 74, 86), Color::Bytes(226, 180, 138));
    land.DrawSunOrMoon({-245, 74}, 104, Color::Bytes(255, 246, 216), Color::Bytes(255, 224, 170, 110));
    land.DrawClouds(70, Color::Bytes(84, 70, 80, 90), 8);
    land.DrawHills({.distance = 500, .height = 62, .width = 190, .roughness = 0, .seed = 31},
                   Color::Bytes(146, 114, 108), Color::Bytes(196, 150, 122));
    land.DrawGround(Color::Bytes(252, 216, 162), Color::Bytes(70, 66, 76));
    land.DrawLightReflection(-245, Color::Bytes(255, 248, 222, 190));
    land.DrawObjectRow({122, 24}, [&](int i) { Props::DrawPalisade(land.painter, 24, woodColor, i); });
    land.DrawObjectRow({118, 44, 9, 0.7f}, [&](int i) {
        Props::DrawWatchTower(land.painter, 16 + 3 * Ink::SeededRandom(1, i), woodColor);
        land.painter.Push({15, 0});
        Props::DrawBanner(land.painter, 13, Color::Bytes(112, 58, 62), woodColor, land.time + i);
        land.painter.Pop();
    });
    land.DrawHills({.distance = 112, .height = 2.6f, .width = 50, .roughness = 0, .seed = 33}, woodColor,
                   Color::Bytes(94, 70, 68));
    land.DrawGroundStrokes(Color::Bytes(255, 236, 200, 110), 4, 35);
    land.DrawGroundStrokes(Color::Bytes(66, 56, 66, 90), 3, 36);
    land.DrawObjectRow({46, 13, 0, 0.9f}, [&](int i) {  // posts of an old bridge
        const float leanOffset = 0.5f * (Ink::SeededRandom(2, i) - 0.5f);
        land.painter.Line({0, -0.2f}, {leanOffset, 1.6f + Ink::SeededRandom(3, i)}, 0.28f, 0.2f, woodColor);
    });
    land.DrawRippleRings(Color::Bytes(255, 244, 220, 150));
}

const SceneTemplate scenery("BattleBg3", [] { BattleScenery::Add(DrawScenery); });

}  // namespace
