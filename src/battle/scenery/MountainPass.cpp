#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/field/Tree.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a mountain pass in the morning.
namespace {

constexpr Color Yellow = Color::Bytes(222, 172, 62);

void DrawScenery(Landscape& land) {
    land.DrawSky(Color::Bytes(238, 231, 208), Color::Bytes(252, 236, 200));
    land.DrawSunOrMoon({40, 96}, 62, Color::Bytes(244, 152, 96), Color::Bytes(250, 190, 130, 130));
    const Color mistColor = Color::Bytes(240, 232, 208);
    land.DrawHills({.distance = 900, .height = 260, .width = 170, .roughness = 0.8f, .valleyDepth = 0.75f, .seed = 3},
                   Color::Bytes(150, 172, 160), mistColor.WithAlpha(0.2f));
    land.DrawHills({.distance = 420, .height = 190, .width = 105, .valleyDepth = 0.95f, .seed = 5},
                   Color::Bytes(66, 116, 116), Color::Bytes(192, 204, 176), Color::Bytes(44, 74, 78));
    land.DrawMist(420, 26, mistColor.WithAlpha(0.9f));
    land.DrawGround(Color::Bytes(214, 208, 164), Color::Bytes(150, 136, 96));
    land.DrawHills({.distance = 150, .height = 62, .width = 46, .valleyDepth = 1, .seed = 9}, Color::Bytes(46, 92, 88),
                   Color::Bytes(168, 182, 146), Color::Bytes(36, 62, 62));
    land.DrawMist(120, 7, mistColor.WithAlpha(0.65f));
    land.DrawGroundStrokes(Color::Bytes(104, 110, 72, 120), 2.2f, 11);
    land.DrawObjectRow({74, 21, 0, 0.7f}, [&](int i) {
        Props::DrawBanner(land.painter, 7.5f + Ink::SeededRandom(1, i), Yellow, Ink::Black, land.time + i);
    });
    land.DrawObjectRow({56, 34, 11, 0.8f}, [&](int i) {
        Tree pine;
        pine.seed = i;
        pine.height = 8 + 3 * Ink::SeededRandom(2, i);
        pine.Paint(land.painter);
    });
}

void DrawLeaves(Landscape& land) {
    land.DrawFallingParticles({.count = 22, .speed = {-46, -24}, .size = 3.4f, .swayWidth = 24},
                              Yellow.WithAlpha(0.75f));
}

const SceneTemplate scenery("BattleBg1", [] { BattleScenery::Add(DrawScenery, DrawLeaves); });

}  // namespace
