/*
 * Paints a moonlit river with two lines of ships and registers the scene with two functions, one
 * for the scenery and one for the falling streaks. Paint works from far to near, so the order of
 * its calls decides what covers what.
 */
#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: a wide river with a fleet, by moonlight.
namespace {

void Paint(Landscape& land) {
    land.Sky(Color::Bytes(26, 46, 62), Color::Bytes(126, 160, 156));
    land.Light({250, 118}, 58, Color::Bytes(248, 246, 222), Color::Bytes(206, 224, 206, 110));
    land.Clouds(84, Color::Bytes(34, 60, 74, 120), 18);
    land.Hills({.distance = 700, .height = 130, .width = 190, .rough = 0.6f, .seed = 51}, Color::Bytes(58, 92, 100),
               Color::Bytes(120, 154, 150));
    land.Ground(Color::Bytes(128, 164, 160), Color::Bytes(24, 44, 56));
    // The 250 matches the position of the light, so that its reflection lies below it.
    land.Glitter(250, Color::Bytes(248, 250, 226, 170));
    const Color hull = Color::Bytes(30, 36, 44);
    land.Along({260, 58, 0, 0.7f}, [&](int i) {
        // The far hulls are mixed 45 percent towards a pale grey-green, so that they look more
        // distant than the near ones.
        Props::Ship(land.painter, 26, Color::Mix(hull, Color::Bytes(110, 146, 146), 0.45f), Color::Bytes(158, 170, 156),
                    land.time, i);
    });
    // Painted between the two lines of ships, so the mist veils the far ones and leaves the near
    // ones clear.
    land.Mist(230, 8, Color::Bytes(150, 180, 172, 130));
    land.Along({120, 47, 14, 0.4f}, [&](int i) {
        Props::Ship(land.painter, 22 + 4 * Ink::SeededRandom(1, i), hull,
                    i % 2 ? Color::Bytes(190, 74, 58) : Color::Bytes(214, 200, 164), land.time, i);
    });
    land.Strokes(Color::Bytes(220, 236, 222, 100), 4, 53);
    land.Strokes(Color::Bytes(16, 32, 44, 110), 3, 54);
    land.Rings(Color::Bytes(226, 240, 226, 140));
}

void Air(Landscape& land) {
    land.Fall({.count = 40, .speed = {-170, -620}, .size = 1.6f, .streaks = true}, Color::Bytes(210, 230, 226, 110));
}

const SceneTemplate place("BattleBg5", [] { Place::Add(Paint, Air); });

}  // namespace
