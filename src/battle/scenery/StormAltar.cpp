#include <cmath>

#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: an altar on a summit during a storm.
namespace {

// Brightness of the sky: two flashes of lightning in each period.
float FlashStrength(float time) {
    const float secondsInPeriod = std::fmod(time, 5.3f);
    return std::max(0.0f, 1 - secondsInPeriod * 5) + 0.7f * std::max(0.0f, 1 - std::abs(secondsInPeriod - 0.34f) * 9);
}

void DrawScenery(Landscape& land) {
    const float flashStrength = FlashStrength(land.time);
    const Color flashColor = Color::Bytes(214, 204, 250);
    land.DrawSky(Color::Mix(Color::Bytes(26, 20, 40), flashColor, 0.35f * flashStrength),
                 Color::Mix(Color::Bytes(122, 92, 140), flashColor, 0.5f * flashStrength));
    land.DrawSunOrMoon({0, 96}, 96, Color::Bytes(226, 214, 240), Color::Bytes(168, 130, 200, 120));
    land.DrawClouds(40, Color::Bytes(44, 30, 60, 190), 22);
    land.DrawClouds(120, Color::Bytes(36, 26, 52, 220), 25);
    if (flashStrength > 0.05f) {
        glm::vec2 from(300, 340);
        for (int i = 0; i < 7; ++i) {
            const glm::vec2 to =
                from + glm::vec2(80 * (Ink::SeededRandom(static_cast<int>(land.time / 5.3f), i) - 0.5f), -27);
            land.painter.Line(from, to, 5 - 0.5f * i, 4.5f - 0.5f * i,
                              flashColor.WithAlpha(std::min(flashStrength, 1.0f)));
            from = to;
        }
    }
    land.DrawHills({.distance = 300, .height = 92, .width = 60, .valleyDepth = 0.7f, .seed = 61},
                   Color::Bytes(52, 38, 66), Color::Bytes(98, 74, 116), Color::Bytes(146, 116, 170, 150));
    land.DrawGround(Color::Bytes(98, 78, 112), Color::Bytes(34, 27, 44));
    land.DrawObjectRow({96, 72}, [&](int i) {  // steps of the altar, and a large fire on top
        for (int step = 0; step < 3; ++step)
            land.painter.Box({0, 1 + 2.0f * step}, {30 - 7.0f * step, 2}, 0, Color::Bytes(118, 100, 130),
                             Color::Bytes(66, 52, 78));
        land.painter.Push({0, 6});
        Props::DrawBrazier(land.painter, 7, land.time, i);
        land.painter.Pop();
        for (float x : {-12.5f, -7.5f, 7.5f, 12.5f}) {  // paper charms on poles
            const float poleBaseY = std::abs(x) < 10 ? 4.0f : 2.0f, charmSwing = 0.5f * std::sin(land.time * 3 + x);
            land.painter.Line({x, poleBaseY}, {x, poleBaseY + 14}, 0.35f, 0.25f, Color::Bytes(30, 22, 34));
            land.painter.Line({x + 1.2f, poleBaseY + 13.5f}, {x + 1.2f + charmSwing, poleBaseY + 4}, 2.1f, 2.1f,
                              Color::Bytes(226, 184, 84));
            for (int charmStrokeIndex = 0; charmStrokeIndex < 4; ++charmStrokeIndex) {
                const float y = poleBaseY + 12 - 1.7f * static_cast<float>(charmStrokeIndex),
                            barX = x + 1.2f + charmSwing * (0.16f + 0.18f * charmStrokeIndex);
                land.painter.Line({barX - 0.6f, y}, {barX + 0.6f, y}, 0.45f, 0.45f, Color::Bytes(140, 30, 34));
            }
        }
    });
    land.DrawObjectRow({72, 24, 12, 0.2f}, [&](int i) { Props::DrawBrazier(land.painter, 5, land.time, i); });
    land.DrawGroundStrokes(Color::Bytes(190, 168, 214, 70), 3, 63);
    land.DrawGroundStrokes(Color::Bytes(24, 18, 34, 130), 2, 64);
}

void DrawRain(Landscape& land) {
    land.DrawFallingParticles({.count = 90, .speed = {-260, -900}, .size = 1.8f, .areDrawnAsStreaks = true},
                              Color::Bytes(206, 200, 236, 120));
}

const SceneTemplate scenery("BossBg", [] { BattleScenery::Add(DrawScenery, DrawRain); });

}  // namespace
