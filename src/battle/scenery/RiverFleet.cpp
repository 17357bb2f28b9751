#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a wide river with a fleet, by moonlight.
namespace {

void DrawScenery(Landscape& land) {
    land.DrawSky(Color::Bytes(26, 46, 62), Color::Bytes(126, 160, 156));
    land.DrawSunOrMoon({250, 118}, 58, Color::Bytes(248, 246, 222), Color::Bytes(206, 224, 206, 110));
    land.DrawClouds(84, Color::Bytes(34, 60, 74, 120), 18);
    land.DrawHills({.distance = 700, .height = 130, .width = 190, .roughness = 0.6f, .seed = 51},
                   Color::Bytes(58, 92, 100), Color::Bytes(120, 154, 150));
    land.DrawGround(Color::Bytes(128, 164, 160), Color::Bytes(24, 44, 56));
    land.DrawLightReflection(250, Color::Bytes(248, 250, 226, 170));
    const Color hullColor = Color::Bytes(30, 36, 44);
    land.DrawObjectRow({260, 58, 0, 0.7f}, [&](int i) {
        Props::DrawShip(land.painter, 26, Color::Mix(hullColor, Color::Bytes(110, 146, 146), 0.45f),
                        Color::Bytes(158, 170, 156), land.time, i);
    });
    land.DrawMist(230, 8, Color::Bytes(150, 180, 172, 130));
    land.DrawObjectRow({120, 47, 14, 0.4f}, [&](int i) {
        Props::DrawShip(land.painter, 22 + 4 * Ink::SeededRandom(1, i), hullColor,
                        i % 2 ? Color::Bytes(190, 74, 58) : Color::Bytes(214, 200, 164), land.time, i);
    });
    land.DrawGroundStrokes(Color::Bytes(220, 236, 222, 100), 4, 53);
    land.DrawGroundStrokes(Color::Bytes(16, 32, 44, 110), 3, 54);
    land.DrawRippleRings(Color::Bytes(226, 240, 226, 140));
}

void DrawRain(Landscape& land) {
    land.DrawFallingParticles({.count = 40, .speed = {-170, -620}, .size = 1.6f, .areDrawnAsStreaks = true},
                              Color::Bytes(210, 230, 226, 110));
}

const SceneTemplate scenery("BattleBg5", [] { BattleScenery::Add(DrawScenery, DrawRain); });

}  // namespace
