/*
 * Paints a walled city behind ripe fields and registers the scene under its template name. Paint
 * works from back to front, since later shapes cover earlier ones: sky, clouds and hills, then the
 * ground, the roofs, the wall with its towers and banners, and last the strokes.
 */
#include "platform/field/Building.h"
#include "platform/field/Landscape.h"
#include "platform/field/Props.h"
#include "platform/scene/Scenes.h"

// Ripe fields before the wall of a city that must not fall.
namespace {

void Paint(Landscape& land) {
    land.Sky(Color::Bytes(122, 172, 186), Color::Bytes(240, 236, 206));
    land.Clouds(70, Color::Bytes(255, 255, 248, 170), 28);
    land.Clouds(120, Color::Bytes(255, 255, 248, 140), 31);
    land.Hills({.distance = 800, .height = 120, .width = 230, .rough = 0.3f, .seed = 81}, Color::Bytes(128, 164, 154),
               Color::Bytes(206, 214, 182));
    land.Ground(Color::Bytes(236, 206, 112), Color::Bytes(158, 124, 58));
    land.Along({128, 17}, [&](int i) {  // roofs behind the wall
        land.painter.Push({0, 5});
        Building house;
        house.size = {11 + 4 * Landscape::Chance(i, 1), 8 + 5 * Landscape::Chance(i, 2)};
        house.Paint(land.painter);
        land.painter.Pop();
    });
    land.Along({112, 40}, [&](int i) {
        Props::Wall(land.painter, 40.2f, 8, Color::Bytes(176, 168, 148));
        // The tower starts at 7.8, slightly below the wall's top at 8, so that no gap shows
        // between them.
        land.painter.Push({0, 7.8f});
        Building tower;
        tower.color = Ink::Jade;
        tower.size = {11, 8};
        tower.Paint(land.painter);
        land.painter.Pop();
        for (float x : {-13.0f, 13.0f}) {
            land.painter.Push({x, 8});
            // Adding x and i shifts the time for each banner, so that they do not all wave in
            // step.
            Props::Banner(land.painter, 5.5f, Ink::Jade, Ink::Black, land.time + x + i);
            land.painter.Pop();
        }
    });
    land.Strokes(Color::Bytes(176, 132, 48, 150), 2, 83);
    land.Strokes(Color::Bytes(255, 236, 160, 130), 2.4f, 84);
}

const SceneTemplate place("GuardBg", [] { Place::Add(Paint); });

}  // namespace
