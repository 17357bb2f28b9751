/*
 * Paints a night sky, mountains with drifting sparks and, as the reward, a clay furnace with a
 * live fire. Peaks and furnace are static meshes, built on first use and then only moved into
 * place, because their shapes don't depend on the view. Fire and sparks are redrawn from
 * view.time.
 */
#include <cmath>

#include "modes/special/scenery/Scenery.h"

// Background in the windows of a special battle: an old forge in the mountains, with a burning furnace.
namespace {

constexpr Color ForgeSkyColor = Color::Bytes(22, 24, 40), ForgeHorizonColor = Color::Bytes(88, 62, 66);

void DrawForgeSky(Painter& painter, const Scenery::View& view) {
    Scenery::DrawSky(painter, view, ForgeSkyColor, ForgeHorizonColor, Color::Bytes(70, 46, 42),
                     Color::Bytes(22, 17, 18));
}

void DrawForgeHills(Painter& painter, const Scenery::View& view) {
    static const Mesh peaks[] = {Scenery::PaintMountain({250, 230}, 4, ForgeSkyColor, ForgeHorizonColor),
                                 Scenery::PaintMountain({270, 180}, 7, ForgeSkyColor, ForgeHorizonColor)};
    for (int i = -2; i <= 2; ++i) {
        // Gives x = -770, -460, -150, 160 and 470. In a window 640 wide the limit below is 450, so
        // only -150 and 160 are drawn.
        const float x = -150 + 310 * static_cast<float>(i);
        if (std::abs(x) > view.Right() + 130) continue;
        painter.Push({x, view.horizonY - 8});
        // For a negative odd i the remainder is -1, which still counts as true, so odd positions
        // get the second peak on both sides.
        painter.Draw(peaks[i % 2 ? 1 : 0]);
        painter.Pop();
    }
    Ink::DrawSparks(painter, {0, view.horizonY + 280}, {view.width * 0.9f, 420}, 40, Color::Bytes(255, 216, 130, 230),
                    Color::Bytes(255, 120, 40), 51, view.time);
}

Mesh PaintFurnaceMesh() {
    const Color clay = Color::Bytes(118, 74, 60), dark = Color::Bytes(44, 28, 28),
                hoopColor = Color::Bytes(34, 22, 24, 190);
    Mesh furnace = Ink::Shape(Ink::Polyline{{-122, -30}, {122, -30}, {50, 286}, {-50, 286}},
                              std::vector<Color>{dark, clay, clay, dark});
    for (int i = 0; i < 6; ++i) {
        // Hoops must end on the sloping sides: the half width shrinks from 122 at y = -30 to 50 at
        // y = 286. For the first hoop, at y = 10, it is about 113.
        const float y = 10 + 50 * static_cast<float>(i), half = 122 - 72 * (y + 30) / 316;
        furnace.Add(Ink::Line({{-half, y}, {half, y}}, 4, hoopColor));
    }
    furnace.Add(Ink::Gradient({{-62, 278}, {62, 278}, {58, 296}, {-58, 296}}, Color::Bytes(150, 96, 74), dark));
    // The arch runs from right to left over the top, so the two lower corners must follow from
    // left to right, or the outline would cross itself.
    Ink::Polyline mouthOutline = Ink::EllipsePoints({0, 36}, {54, 62}, 20, 0, 180);
    mouthOutline.insert(mouthOutline.end(), {{-54, -30}, {54, -30}});
    furnace.Add(Ink::Gradient(mouthOutline, Color::Bytes(255, 150, 52), Color::Bytes(255, 246, 190)));
    return furnace;
}

void DrawFurnace(Painter& painter, const Scenery::View& view) {
    static const Mesh furnace = PaintFurnaceMesh();
    painter.Push({0, view.horizonY});
    // This glow lies behind the furnace. The fire and the second light come after the mesh, so
    // that they shine over the rim and the mouth.
    Ink::DrawLight(painter, {0, 310}, {210, 170}, Color::Bytes(255, 130, 50, 200));
    painter.Draw(furnace);
    Ink::DrawFire(painter, {0, 288}, 84, 3, view.time);
    Ink::DrawLight(painter, {0, 10}, {230, 120}, Color::Bytes(255, 160, 64, 200));
    painter.Pop();
}

const Scenery forge("battleBg311", {.fire = Color::Bytes(255, 140, 60),
                                    .background = DrawForgeSky,
                                    .foreground = DrawForgeHills,
                                    .reward = DrawFurnace});

}  // namespace
