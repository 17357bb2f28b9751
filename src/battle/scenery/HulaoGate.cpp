#include "platform/field/Building.h"
#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"

// Battle scenery: a gate between red cliffs at sunset.
namespace {

void DrawScenery(Landscape& land) {
    land.DrawSky(Color::Bytes(148, 58, 50), Color::Bytes(248, 190, 118));
    land.DrawSunOrMoon({-230, 70}, 88, Color::Bytes(255, 232, 176), Color::Bytes(255, 176, 96, 150));
    land.DrawClouds(110, Color::Bytes(116, 44, 46, 120), 4);
    land.DrawGround(Color::Bytes(226, 160, 104), Color::Bytes(112, 66, 50));
    land.DrawHills({.distance = 380, .height = 190, .width = 120, .valleyDepth = 0.8f, .seed = 21},
                   Color::Bytes(126, 58, 48), Color::Bytes(214, 136, 88), Color::Bytes(92, 38, 36));
    land.DrawObjectRow({105, 62}, [&](int i) {
        Props::DrawWall(land.painter, 62.5f, 8.5f, Color::Bytes(142, 104, 82));
        land.painter.Push({0, 8.2f});
        Building gate;
        gate.text = i % 2 ? "" : "虎牢关";
        gate.size = {i % 2 ? 11.0f : 19.0f, i % 2 ? 6.5f : 11.0f};
        gate.Paint(land.painter);
        land.painter.Pop();
        if (i % 2 == 0) {
            land.painter.Box({0, 2.6f}, {6.4f, 5.2f}, 2.6f, Color::Bytes(44, 26, 24));
            land.painter.Box({0, 0.9f}, {6.4f, 1.8f}, 0, Color::Bytes(44, 26, 24));
        }
        for (float x : {-21.0f, -14.0f, 14.0f, 21.0f}) {
            land.painter.Push({x, 8.5f});
            Props::DrawBanner(land.painter, 6, Ink::Red, Ink::Black, land.time + x);
            land.painter.Pop();
        }
    });
    land.DrawGroundStrokes(Color::Bytes(120, 62, 44, 130), 3, 17);
}

void DrawDust(Landscape& land) {
    land.DrawFallingParticles({.count = 30, .speed = {120, -10}, .size = 2.4f, .swayWidth = 30},
                              Color::Bytes(255, 214, 160, 130));
}

const SceneTemplate scenery("BattleBg2", [] { BattleScenery::Add(DrawScenery, DrawDust); });

}  // namespace
