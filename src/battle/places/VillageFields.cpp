#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: fields in front of a village, in spring.
namespace {

void Paint(Landscape& land) {
    const Color wood = Color::Bytes(116, 84, 58), straw = Color::Bytes(206, 170, 108);
    land.Sky(Color::Bytes(156, 190, 196), Color::Bytes(250, 232, 196));
    land.Light({260, 120}, 60, Color::Bytes(255, 250, 228), Color::Bytes(255, 236, 190, 110));
    land.Clouds(90, Color::Bytes(255, 252, 240, 150), 27);
    land.Hills({.distance = 560, .height = 84, .width = 230, .rough = 0.2f, .seed = 71}, Color::Bytes(128, 164, 150),
               Color::Bytes(206, 212, 180));
    land.Hills({.distance = 260, .height = 16, .width = 120, .rough = 0, .seed = 72}, Color::Bytes(140, 168, 110),
               Color::Bytes(186, 196, 138));
    land.Ground(Color::Bytes(202, 204, 140), Color::Bytes(128, 132, 82));
    land.Along({170, 37, 0, 0.6f}, [&](int i) {  // huts
        Props::Tent(land.painter, 13 + 4 * Ink::SeededRandom(1, i), straw, wood);
    });
    land.Along({112, 24}, [&](int i) { Props::Palisade(land.painter, i % 3 ? 24 : 9, wood, i); });
    land.Mist(150, 4, Color::Bytes(250, 240, 214, 120));
    land.Along({74, 9, 2, 0.5f}, [&](int i) {  // sheaves
        const float high = 1.4f + 0.7f * Ink::SeededRandom(3, i);
        for (const float lean : {-0.5f, -0.2f, 0.15f, 0.45f})
            land.painter.Line({lean * 0.4f, 0}, {lean * 1.4f, high}, 0.2f, 0.05f, straw);
    });
    land.Strokes(Color::Bytes(238, 226, 160, 120), 4, 73);
    land.Strokes(Color::Bytes(88, 104, 62, 110), 3, 74);
}

void Air(Landscape& land) {  // petals in the air
    land.Fall({.count = 22, .speed = {46, -34}, .size = 2.6f, .sway = 34}, Color::Bytes(248, 196, 190, 220));
}

const SceneTemplate place("FriendBattleBg", [] { Place::Add(Paint, Air); });

}  // namespace
