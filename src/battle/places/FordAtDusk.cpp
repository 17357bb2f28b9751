/*
 * Paints a river at dusk with a camp on the far bank and registers the scene under its template
 * name. Paint goes from the sky to the near water, as later shapes cover earlier ones.
 */
#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a shallow river at dusk, with an enemy camp on the far bank.
namespace {

void Paint(Landscape& land) {
    const Color wood = Color::Bytes(62, 44, 48);
    land.Sky(Color::Bytes(82, 74, 86), Color::Bytes(226, 180, 138));
    land.Light({-245, 74}, 104, Color::Bytes(255, 246, 216), Color::Bytes(255, 224, 170, 110));
    land.Clouds(70, Color::Bytes(84, 70, 80, 90), 8);
    land.Hills({.distance = 500, .height = 62, .width = 190, .rough = 0, .seed = 31}, Color::Bytes(146, 114, 108),
               Color::Bytes(196, 150, 122));
    land.Ground(Color::Bytes(252, 216, 162), Color::Bytes(70, 66, 76));
    // Uses the same -245 as the light above, so that the reflection lies below it.
    land.Glitter(-245, Color::Bytes(255, 248, 222, 190));
    land.Along({122, 24}, [&](int i) { Props::Palisade(land.painter, 24, wood, i); });
    land.Along({118, 44, 9, 0.7f}, [&](int i) {
        Props::WatchTower(land.painter, 16 + 3 * Ink::SeededRandom(1, i), wood);
        land.painter.Push({15, 0});
        Props::Banner(land.painter, 13, Color::Bytes(112, 58, 62), wood, land.time + i);
        land.painter.Pop();
    });
    // These low hills at distance 112 are painted after the palisade at 122 and the towers at 118,
    // so they cover their feet.
    land.Hills({.distance = 112, .height = 2.6f, .width = 50, .rough = 0, .seed = 33}, wood, Color::Bytes(94, 70, 68));
    land.Strokes(Color::Bytes(255, 236, 200, 110), 4, 35);
    land.Strokes(Color::Bytes(66, 56, 66, 90), 3, 36);
    land.Along({46, 13, 0, 0.9f}, [&](int i) {  // posts of an old bridge
        // A random value of 0.5 gives an upright post, and 1 moves its top 0.25 to the right. The
        // post starts below 0, so its foot is sunk.
        const float lean = 0.5f * (Ink::SeededRandom(2, i) - 0.5f);
        land.painter.Line({0, -0.2f}, {lean, 1.6f + Ink::SeededRandom(3, i)}, 0.28f, 0.2f, wood);
    });
    land.Rings(Color::Bytes(255, 244, 220, 150));
}

const SceneTemplate place("BattleBg3", [] { Place::Add(Paint); });

}  // namespace
