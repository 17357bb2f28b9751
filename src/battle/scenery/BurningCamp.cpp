#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a burning supply camp at night.
namespace {

void DrawScenery(Landscape& land) {
    const Color woodColor = Color::Bytes(30, 20, 26);
    land.DrawSky(Color::Bytes(24, 22, 38), Color::Bytes(190, 70, 40));
    land.DrawClouds(60, Color::Bytes(40, 24, 34, 170), 12);
    land.DrawClouds(150, Color::Bytes(92, 40, 42, 110), 15);
    land.DrawHills({.distance = 420, .height = 70, .width = 150, .roughness = 0.4f, .seed = 41},
                   Color::Bytes(58, 28, 38), Color::Bytes(130, 50, 38));
    land.DrawGround(Color::Bytes(150, 68, 42), Color::Bytes(34, 26, 34));
    land.DrawObjectRow({118, 24}, [&](int i) { Props::DrawPalisade(land.painter, 24, woodColor, i); });
    land.DrawObjectRow({104, 30, 0, 0.6f}, [&](int i) {
        Props::DrawTent(land.painter, 11 + 3 * Ink::SeededRandom(1, i), Color::Bytes(150, 84, 60),
                        Color::Bytes(52, 30, 36));
        land.painter.Push({1, 3.5f});
        if (i % 3) Props::DrawFlame(land.painter, 7 + 3 * Ink::SeededRandom(2, i), land.time, i);
        land.painter.Pop();
    });
    land.DrawObjectRow({80, 43, 12, 0.5f}, [&](int i) {
        if (i % 2) Props::DrawWatchTower(land.painter, 12, woodColor);
        land.painter.Push({i % 2 ? 0.0f : 4.0f, i % 2 ? 7.0f : 0.0f});
        Props::DrawFlame(land.painter, 4.5f, land.time, i + 7);
        land.painter.Pop();
    });
    land.DrawGroundStrokes(Color::Bytes(240, 128, 60, 70), 3, 43);
    land.DrawGroundStrokes(Color::Bytes(20, 14, 22, 120), 3, 44);
}

void DrawSparks(Landscape& land) {
    land.DrawFallingParticles({.count = 46, .speed = {30, 70}, .size = 2.3f, .swayWidth = 22},
                              Color::Bytes(255, 176, 84, 220));
}

const SceneTemplate scenery("BattleBg4", [] { BattleScenery::Add(DrawScenery, DrawSparks); });

}  // namespace
