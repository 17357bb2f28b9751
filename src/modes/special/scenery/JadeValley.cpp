/*
 * Paints a green valley sky, a row of cliffs with slowly drifting sparks and, as the reward, a
 * cluster of jade crystals in a glow. Three cliff meshes are built once and reused at several
 * places, and the jade is a static mesh too. Only the sparks change with view.time.
 */
#include <cmath>

#include "modes/special/scenery/Scenery.h"

// Background in the windows of a special battle: a valley between cliffs, where jade grows out of the ground.
namespace {

constexpr Color ValleySkyColor = Color::Bytes(8, 30, 36), ValleyHorizonColor = Color::Bytes(54, 106, 96);

void DrawValleySky(Painter& painter, const Scenery::View& view) {
    Scenery::DrawSky(painter, view, ValleySkyColor, ValleyHorizonColor, Color::Bytes(30, 66, 62),
                     Color::Bytes(8, 22, 26));
}

void DrawCliffs(Painter& painter, const Scenery::View& view) {
    static const Mesh cliffs[] = {Scenery::PaintMountain({300, 250}, 3, ValleySkyColor, ValleyHorizonColor),
                                  Scenery::PaintMountain({300, 420}, 5, ValleySkyColor, ValleyHorizonColor),
                                  Scenery::PaintMountain({280, 176}, 9, ValleySkyColor, ValleyHorizonColor)};
    // Pairs of x and index into cliffs. Later ones cover earlier ones, so the middle cliff at 0
    // lies behind its neighbours. The first entry spells out std::pair because the type of the
    // list is deduced from it.
    for (const auto& [x, which] :
         {std::pair{0.0f, 0}, {-178.0f, 1}, {176.0f, 2}, {-420.0f, 2}, {-600.0f, 1}, {400.0f, 0}, {590.0f, 1}}) {
        // The view is symmetrical, so one test serves both sides: at a width of 640 the limit is
        // 460, and the cliffs at -600 and 590 are skipped.
        if (std::abs(x) > view.Right() + 140) continue;
        painter.Push({x, view.horizonY - 10});
        painter.Draw(cliffs[which]);
        painter.Pop();
    }
    Ink::DrawSparks(painter, {0, view.horizonY + 165}, {view.width * 0.8f, 330}, 30, Color::Bytes(214, 255, 238, 220),
                    Color::Bytes(120, 240, 200), 56, view.time * 0.7f);
}

Mesh PaintJadeMesh() {
    const Color pale = Color::Bytes(216, 255, 236), middle = Color::Bytes(92, 190, 160),
                dark = Color::Bytes(22, 92, 84);
    Mesh jade;
    // Each vec4 packs the x of a crystal's foot on y = 0 and three arguments that go on to
    // PaintCrystal in order. The middle one comes last and so overlaps the others.
    for (const glm::vec4 stone :
         {glm::vec4(-62, 110, 20, -24), {64, 124, 22, 22}, {-30, 170, 25, -10}, {34, 186, 26, 9}, {0, 232, 32, 0}})
        jade.Add(Ink::PaintCrystal({stone.x, 0}, stone.y, stone.z, stone.w, pale, middle, dark));
    return jade;
}

void DrawJade(Painter& painter, const Scenery::View& view) {
    static const Mesh jade = PaintJadeMesh();
    painter.Push({0, view.horizonY - 36});
    // The light must come before the mesh, or it would wash over the crystals.
    Ink::DrawLight(painter, {0, 106}, {250, 240}, Color::Bytes(130, 255, 214, 190));
    painter.Draw(jade);
    painter.Pop();
}

const Scenery jadeValley("battleBg321", {.fire = Color::Bytes(130, 255, 214),
                                         .background = DrawValleySky,
                                         .foreground = DrawCliffs,
                                         .reward = DrawJade});

}  // namespace
