/*
 * Paints a springtime battle background and the petals that fall in front of it. DrawScenery works
 * from back to front, from the sky over two ranges of hills to the rows of objects, so the order
 * of its calls decides what covers what. The static object at the end ties both drawing functions
 * to a scene name.
 */
#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Ink.h"

// Battle scenery: fields in front of a village, in spring.
namespace {

void DrawScenery(Landscape& land) {
    const Color woodColor = Color::Bytes(116, 84, 58), strawColor = Color::Bytes(206, 170, 108);
    land.DrawSky(Color::Bytes(156, 190, 196), Color::Bytes(250, 232, 196));
    land.DrawSunOrMoon({260, 120}, 60, Color::Bytes(255, 250, 228), Color::Bytes(255, 236, 190, 110));
    land.DrawClouds(90, Color::Bytes(255, 252, 240, 150), 27);
    land.DrawHills({.distance = 560, .height = 84, .width = 230, .roughness = 0.2f, .seed = 71},
                   Color::Bytes(128, 164, 150), Color::Bytes(206, 212, 180));
    land.DrawHills({.distance = 260, .height = 16, .width = 120, .roughness = 0, .seed = 72},
                   Color::Bytes(140, 168, 110), Color::Bytes(186, 196, 138));
    land.DrawGround(Color::Bytes(202, 204, 140), Color::Bytes(128, 132, 82));
    land.DrawObjectRow({170, 37, 0, 0.6f}, [&](int i) {  // huts
        Props::DrawTent(land.painter, 13 + 4 * Ink::SeededRandom(1, i), strawColor, woodColor);
    });
    // Index 0 gets 9, indices 1 and 2 get 24, and index 3 gets 9 again.
    land.DrawObjectRow({112, 24}, [&](int i) { Props::DrawPalisade(land.painter, i % 3 ? 24 : 9, woodColor, i); });
    land.DrawMist(150, 4, Color::Bytes(250, 240, 214, 120));
    land.DrawObjectRow({74, 9, 2, 0.5f}, [&](int i) {  // sheaves
        const float sheafHeight = 1.4f + 0.7f * Ink::SeededRandom(3, i);
        // Four stalks fan out from a narrow foot: the one with lean -0.5 runs from x = -0.2 at the
        // ground to x = -0.7 at the top.
        for (const float lean : {-0.5f, -0.2f, 0.15f, 0.45f})
            land.painter.Line({lean * 0.4f, 0}, {lean * 1.4f, sheafHeight}, 0.2f, 0.05f, strawColor);
    });
    land.DrawGroundStrokes(Color::Bytes(238, 226, 160, 120), 4, 73);
    land.DrawGroundStrokes(Color::Bytes(88, 104, 62, 110), 3, 74);
}

void DrawPetals(Landscape& land) {
    land.DrawFallingParticles({.count = 22, .speed = {46, -34}, .size = 2.6f, .swayWidth = 34},
                              Color::Bytes(248, 196, 190, 220));
}

const SceneTemplate scenery("FriendBattleBg", [] { BattleScenery::Add(DrawScenery, DrawPetals); });

}  // namespace
