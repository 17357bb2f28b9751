#include <cmath>

#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: an altar on a summit during a storm.
namespace {

// Brightness of the sky: two flashes of lightning in each period.
float Flash(float time) {
    const float since = std::fmod(time, 5.3f);
    return std::max(0.0f, 1 - since * 5) + 0.7f * std::max(0.0f, 1 - std::abs(since - 0.34f) * 9);
}

void Paint(Landscape& land) {
    const float flash = Flash(land.time);
    const Color light = Color::Bytes(214, 204, 250);
    land.Sky(Color::Mix(Color::Bytes(26, 20, 40), light, 0.35f * flash),
             Color::Mix(Color::Bytes(122, 92, 140), light, 0.5f * flash));
    land.Light({0, 96}, 96, Color::Bytes(226, 214, 240), Color::Bytes(168, 130, 200, 120));
    land.Clouds(40, Color::Bytes(44, 30, 60, 190), 22);
    land.Clouds(120, Color::Bytes(36, 26, 52, 220), 25);
    if (flash > 0.05f) {
        glm::vec2 from(300, 340);
        for (int i = 0; i < 7; ++i) {
            const glm::vec2 to =
                from + glm::vec2(80 * (Ink::SeededRandom(static_cast<int>(land.time / 5.3f), i) - 0.5f), -27);
            land.painter.Line(from, to, 5 - 0.5f * i, 4.5f - 0.5f * i, light.WithAlpha(std::min(flash, 1.0f)));
            from = to;
        }
    }
    land.Hills({.distance = 300, .height = 92, .width = 60, .valley = 0.7f, .seed = 61}, Color::Bytes(52, 38, 66),
               Color::Bytes(98, 74, 116), Color::Bytes(146, 116, 170, 150));
    land.Ground(Color::Bytes(98, 78, 112), Color::Bytes(34, 27, 44));
    land.Along({96, 72}, [&](int i) {  // steps of the altar, and a large fire on top
        for (int step = 0; step < 3; ++step)
            land.painter.Box({0, 1 + 2.0f * step}, {30 - 7.0f * step, 2}, 0, Color::Bytes(118, 100, 130),
                             Color::Bytes(66, 52, 78));
        land.painter.Push({0, 6});
        Props::Brazier(land.painter, 7, land.time, i);
        land.painter.Pop();
        for (float x : {-12.5f, -7.5f, 7.5f, 12.5f}) {  // paper charms on poles
            const float foot = std::abs(x) < 10 ? 4.0f : 2.0f, swing = 0.5f * std::sin(land.time * 3 + x);
            land.painter.Line({x, foot}, {x, foot + 14}, 0.35f, 0.25f, Color::Bytes(30, 22, 34));
            land.painter.Line({x + 1.2f, foot + 13.5f}, {x + 1.2f + swing, foot + 4}, 2.1f, 2.1f,
                              Color::Bytes(226, 184, 84));
            for (int bar = 0; bar < 4; ++bar) {
                const float y = foot + 12 - 1.7f * static_cast<float>(bar),
                            at = x + 1.2f + swing * (0.16f + 0.18f * bar);
                land.painter.Line({at - 0.6f, y}, {at + 0.6f, y}, 0.45f, 0.45f, Color::Bytes(140, 30, 34));
            }
        }
    });
    land.Along({72, 24, 12, 0.2f}, [&](int i) { Props::Brazier(land.painter, 5, land.time, i); });
    land.Strokes(Color::Bytes(190, 168, 214, 70), 3, 63);
    land.Strokes(Color::Bytes(24, 18, 34, 130), 2, 64);
}

void Air(Landscape& land) {
    land.Fall({.count = 90, .speed = {-260, -900}, .size = 1.8f, .streaks = true}, Color::Bytes(206, 200, 236, 120));
}

const SceneTemplate place("BossBg", [] { Place::Add(Paint, Air); });

}  // namespace
