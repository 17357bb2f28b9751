/*
 * Paints a dusty sky, dunes with tents and, as the reward, a suit of armour on a wooden stand.
 * Dunes and armour are static meshes built on first use, while the tents are drawn one by one in
 * each frame. The armour is put together from back to front out of flat gradient shapes, with
 * AddArmourPlates filling the plated areas.
 */
#include <cmath>
#include <glm/common.hpp>

#include "modes/special/scenery/Scenery.h"
#include "platform/field/Props.h"

// Background in the windows of a special battle: a camp in the western hills, where armour is made.
namespace {

void DrawDustySky(Painter& painter, const Scenery::View& view) {
    Scenery::DrawSky(painter, view, Color::Bytes(70, 40, 34), Color::Bytes(232, 166, 98), Color::Bytes(146, 96, 64),
                     Color::Bytes(40, 26, 24));
}

Mesh PaintDunes() {
    constexpr float Step = 22, HalfWidth = 39 * Step;  // beyond the widest screen
    // The outline starts and ends at y = -60 to close the dunes below. Their lower colour is the
    // far ground colour of DrawDustySky with alpha 0, so they melt into the ground; change both
    // together.
    Ink::Polyline outline{{-HalfWidth, -60}};
    // Step and HalfWidth are whole numbers, which a float holds exactly, so the last point lands
    // on HalfWidth itself.
    for (float x = -HalfWidth; x <= HalfWidth; x += Step) outline.push_back({x, 26 + 22 * Ink::Wave(61, x / 190)});
    outline.push_back({HalfWidth, -60});
    return Ink::Gradient(outline, Color::Bytes(156, 100, 70), Color::Bytes(146, 96, 64, 0));
}

void DrawTents(Painter& painter, const Scenery::View& view) {
    static const Mesh dunes = PaintDunes();
    painter.Push({0, view.horizonY});
    painter.Draw(dunes);
    for (int i = -2; i <= 3; ++i) {
        // Gives x from -730 to 720 in steps of 290. In a window 640 wide the limit is 380, so only
        // the tents at -150 and 140 are drawn.
        const float x = -150 + 290 * static_cast<float>(i);
        if (std::abs(x) > view.Right() + 60) continue;
        // Coordinates here are relative to the horizon, because this Push lies within the outer
        // one.
        painter.Push({x, -8}, 0, glm::vec2(i % 2 ? 14 : 12));
        Props::DrawTent(painter, 11, Color::Bytes(190, 128, 84), Color::Bytes(82, 48, 40));
        painter.Pop();
    }
    painter.Pop();
    Ink::DrawSparks(painter, {0, view.horizonY + 120}, {view.width, 300}, 26, Color::Bytes(255, 226, 170, 130),
                    Color::Bytes(255, 200, 130), 63, view.time * 0.6f);
}

constexpr Color Leather = Color::Bytes(176, 62, 40), DarkLeather = Color::Bytes(84, 26, 24);
constexpr Color Lace = Color::Bytes(236, 184, 88), Iron = Color::Bytes(196, 190, 180),
                DarkIron = Color::Bytes(70, 64, 66);

// Overlapping rows of armour plates between two edges.
struct ArmourPart {
    float top, bottom;
    glm::vec2 upper, lower;  // x of the left and right end of the upper and lower edge
    int rows, columns;
};

void AddArmourPlates(Mesh& mesh, const ArmourPart& part) {
    // Goes from the lowest row up, so that each row hangs over the one below it.
    for (int row = part.rows - 1; row >= 0; --row) {
        const float t = (static_cast<float>(row) + 0.5f) / static_cast<float>(part.rows);
        const float y = glm::mix(part.top, part.bottom, t);
        const float plateHeight = std::abs(part.top - part.bottom) / static_cast<float>(part.rows);
        // The ends of the row slide from the upper edge to the lower one, so the plates widen or
        // narrow with the part.
        const glm::vec2 rowEnds = glm::mix(part.upper, part.lower, t);
        const float plateWidth = (rowEnds.y - rowEnds.x) / static_cast<float>(part.columns);
        for (int i = 0; i < part.columns; ++i) {
            const float column = static_cast<float>(i) + 0.5f, x = rowEnds.x + plateWidth * column;
            // Half sizes of a plate. 0.48 leaves a narrow gap between columns, while 0.62 makes
            // plates taller than their row so that rows overlap: a row height of 18 gives plates
            // about 22 high.
            const float w = plateWidth * 0.48f, h = plateHeight * 0.62f;
            // Darkens towards both sides to make the surface look round. With five columns the
            // middle one gets 0 and the outer ones about 0.26.
            const float shading = 0.64f * std::abs(column / static_cast<float>(part.columns) - 0.5f);
            mesh.Add(Ink::Gradient(
                {{x - w, y + h}, {x + w, y + h}, {x + w, y - h * 0.6f}, {x, y - h}, {x - w, y - h * 0.6f}},
                Ink::Darkened(Leather, shading), Ink::Darkened(DarkLeather, shading)));
            mesh.Add(Ink::Gradient({{x - 1.5f, y + h * 0.5f},
                                    {x + 1.5f, y + h * 0.5f},
                                    {x + 1.5f, y - h * 0.2f},
                                    {x - 1.5f, y - h * 0.2f}},
                                   Lace, Lace, 0.6f));
        }
    }
}

// A suit of armour with a helmet on a stand.
Mesh PaintArmourMesh() {
    const Color wood = Color::Bytes(52, 34, 28);
    Mesh mesh = Ink::Line({{0, -120}, {0, 190}}, 11, wood);
    mesh.Add(Ink::Line({{-52, -122}, {52, -122}}, 11, wood));
    AddArmourPlates(mesh, {8, -100, {-58, -4}, {-92, -8}, 6, 5});
    // Mirrors the other half of the skirt. The left end must still come first in each pair, or the
    // plate width would turn negative.
    AddArmourPlates(mesh, {8, -100, {4, 58}, {8, 92}, 6, 5});
    AddArmourPlates(mesh, {122, 6, {-58, 58}, {-60, 60}, 7, 9});
    AddArmourPlates(mesh, {126, 34, {-66, -44}, {-118, -70}, 5, 3});
    AddArmourPlates(mesh, {126, 34, {44, 66}, {70, 118}, 5, 3});
    const auto addDisc = [&](glm::vec2 middle, float radius, Color high, Color low) {
        mesh.Add(Ink::Gradient(Ink::EllipsePoints(middle, glm::vec2(radius)), high, low));
    };
    // The belt spans y = -2 to 16 and hides the seam where the chest plates meet the skirt.
    mesh.Add(Ink::Gradient({{-64, -2}, {64, -2}, {64, 16}, {-64, 16}}, Lace, Ink::Darkened(Lace, 0.4f)));
    addDisc({0, 7}, 18, Ink::Lightened(Lace, 0.4f), Ink::Darkened(Lace, 0.4f));
    addDisc({0, 7}, 9, DarkLeather, DarkLeather);
    addDisc({0, 76}, 25, Lace, Ink::Darkened(Lace, 0.5f));
    addDisc({0, 76}, 20, Ink::Lightened(Iron, 0.5f), DarkIron);
    mesh.Add(Ink::Gradient({{-34, 122}, {34, 122}, {24, 140}, {-24, 140}}, Lace, DarkLeather));
    // The plume's foot at y = 216 touches the top of the helmet, which is its centre 170 plus its
    // half height 46.
    mesh.Add(Ink::Gradient({{-4, 216}, {4, 216}, {26, 262}, {12, 256}, {2, 276}, {-8, 254}, {-24, 260}},
                           Color::Bytes(214, 56, 40), Color::Bytes(120, 20, 20)));
    mesh.Add(Ink::Gradient(Ink::EllipsePoints({0, 170}, {36, 46}, 18, 0, 180), Ink::Lightened(Iron, 0.2f), DarkIron));
    mesh.Add(Ink::Line({{0, 170}, {0, 214}}, 5, Lace));
    // The brim covers the flat lower edge of the helmet at y = 170.
    mesh.Add(Ink::Gradient({{-46, 166}, {46, 166}, {38, 178}, {-38, 178}}, Lace, Ink::Darkened(Lace, 0.4f)));
    // The sign mirrors the x values, so one outline serves both cheek pieces.
    for (const float side : {-1.0f, 1.0f})
        mesh.Add(Ink::Gradient({{side * 22, 166}, {side * 42, 166}, {side * 46, 134}, {side * 28, 138}}, Leather,
                               DarkLeather));
    return mesh;
}

void DrawArmour(Painter& painter, const Scenery::View& view) {
    static const Mesh armour = PaintArmourMesh();
    painter.Push({-40, view.horizonY + 80});
    Ink::DrawLight(painter, {0, 90}, {230, 260}, Color::Bytes(255, 226, 160, 190));
    // A soft shadow under the foot of the stand; it comes before the mesh so that the stand covers
    // it.
    painter.Ellipse({0, -128}, {130, 18}, Color::Bytes(0, 0, 0, 150), Color::Bytes(0, 0, 0, 0));
    painter.Draw(armour);
    painter.Pop();
}

// The armour stands 40 left of the middle, and guardSide 1 puts the guard on its right. Designated
// initialisers must keep the order in which Parts declares its members.
const Scenery tannery("battleBg312", {.fire = Color::Bytes(255, 190, 110),
                                      .background = DrawDustySky,
                                      .foreground = DrawTents,
                                      .reward = DrawArmour,
                                      .guardSide = 1});

}  // namespace
