/*
 * Paints the lamp-lit chamber behind the mine windows. PaintRoom puts rock, floor and timbers into
 * one mesh whose colours already contain the lamplight, worked out from each point's distance to
 * the lamp. LampRoom::Draw builds that mesh at its first call and then reuses it, while the lamp
 * with its flickering light is painted live on top. Both parts take their place from lampX, so it
 * has to be set before the first draw: a later change would move the lamp but not the light on the
 * walls.
 */
#include "modes/mine/scenery/LampRoom.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "modes/mine/scenery/Rock.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Screen.h"

using Ink::Polyline;

namespace {

constexpr float RoomHalfWidth = Screen::MinSize.x / 2, RoomHalfHeight = Screen::MinSize.y / 2, RoomFloorY = -206,
                CeilingBeamY = 286;
// Floor and ceiling beam reach this far, so that larger screens show no end of them.
constexpr float MaxRoomHalfWidth = 864, MaxRoomHalfHeight = Screen::MaxSize.y / 2;  // the room on the largest screen

// The colour of the rock by its distance from the lamp.
Color RockColorAtDistance(float distance) {
    constexpr std::array<std::pair<float, Color>, 6> DistanceColors{{{0, Color::Bytes(214, 150, 90)},
                                                                     {0.18f, Color::Bytes(188, 126, 76)},
                                                                     {0.45f, Color::Bytes(128, 86, 58)},
                                                                     {0.8f, Color::Bytes(74, 51, 42)},
                                                                     {1.2f, Color::Bytes(38, 28, 26)},
                                                                     {1.7f, Color::Bytes(22, 17, 17)}}};
    // Finds the first stop beyond the distance and mixes it with the one before. A distance of 0.4
    // lies between 0.18 and 0.45 and gives 81 percent of the farther colour. This needs the stops
    // in ascending order; from 1.7 on the last colour holds.
    for (size_t i = 1; i < DistanceColors.size(); ++i) {
        const auto& [from, near] = DistanceColors[i - 1];
        const auto& [to, far] = DistanceColors[i];
        if (distance < to) return Color::Mix(near, far, (distance - from) / (to - from));
    }
    return DistanceColors.back().second;
}

// Builds a grid of coloured points and lets the mesh blend between them. The extra rows and
// columns continue the grid outside the basic room with the same spacing.
void AddRock(Mesh& mesh, float lampX) {
    constexpr int Columns = 40, Rows = 24, ExtraColumns = 7, ExtraRows = 4;  // more: beyond a 16:9 screen
    // Must equal the number of points the inner loop adds, here 40 + 14 + 1 = 55, because the
    // quads find the row above by subtracting it from the index.
    constexpr int VerticesPerRow = Columns + 2 * ExtraColumns + 1;
    for (int row = -ExtraRows; row <= Rows + ExtraRows; ++row) {
        for (int column = -ExtraColumns; column <= Columns + ExtraColumns; ++column) {
            const glm::vec2 position(2 * RoomHalfWidth * static_cast<float>(column) / Columns - RoomHalfWidth,
                                     RoomHalfHeight - 2 * RoomHalfHeight * static_cast<float>(row) / Rows);
            // The factors stretch the glow sideways: a colour reached 270 units beside the lamp is
            // reached about 193 units above or below its centre.
            const float distance = glm::length((position - glm::vec2(lampX, 30)) * glm::vec2(0.8f, 1.12f)) / 540;
            const int firstVertex =
                mesh.Add(position, RockColorAtDistance(distance + 0.05f * (Ink::SeededRandom(column, row) - 0.5f)));
            // The first row and the first column have no neighbours above or to the left, so they
            // only add points.
            if (row > -ExtraRows && column > -ExtraColumns)
                mesh.AddQuad(firstVertex - VerticesPerRow - 1, firstVertex - VerticesPerRow, firstVertex,
                             firstVertex - 1);
        }
    }
}

void AddFloor(Mesh& mesh, float lampX) {
    constexpr Color GroundColor = Color::Bytes(18, 13, 13, 235);
    Polyline outline{{MaxRoomHalfWidth, -RoomHalfHeight}, {-MaxRoomHalfWidth, -RoomHalfHeight}};
    // The upper edge runs from left to right after the two lower corners, which keeps the outline
    // from crossing itself. The step of 32 divides the width of 1728 evenly, so the last point
    // falls exactly on the right side.
    for (float x = -MaxRoomHalfWidth; x <= MaxRoomHalfWidth; x += 32)
        outline.emplace_back(x, RoomFloorY + 10 * Ink::Wave(5, (x + RoomHalfWidth) / 180));
    mesh.Add(Ink::Gradient(outline, Color::Bytes(36, 25, 22, 150), GroundColor, 0));
    // Continues the ground below the basic room in one flat colour, the same with which the
    // gradient above ends.
    mesh.Add(Ink::Gradient({{-MaxRoomHalfWidth, -RoomHalfHeight},
                            {MaxRoomHalfWidth, -RoomHalfHeight},
                            {MaxRoomHalfWidth, -MaxRoomHalfHeight},
                            {-MaxRoomHalfWidth, -MaxRoomHalfHeight}},
                           GroundColor, GroundColor, 0));
    Ink::AddMist(mesh, {lampX, -238}, {420, 84}, Color::Bytes(236, 166, 96, 150));
    for (int i = 0; i < 40; ++i) {
        glm::vec2 position(2 * RoomHalfWidth * Ink::SeededRandom(71, i) - RoomHalfWidth,
                           -230 - 110 * Ink::SeededRandom(72, i));
        // The last 14 stones move outwards by half a room, so they lie beside the basic room and
        // show only on wider screens. The others stay inside it.
        if (i >= 26) position.x += std::copysign(RoomHalfWidth, position.x);
        const float radius = 6 + 12 * Ink::SeededRandom(73, i),
                    brightness = std::max(0.0f, 1 - std::abs(position.x - lampX) / 620);
        mesh.Add(
            Ink::Shape(Ink::EllipsePoints(position - glm::vec2(0, radius * 0.4f), {radius * 1.3f, radius * 0.5f}, 16),
                       Rock::EdgeColor.WithAlpha(0.5f)));
        mesh.Add(Ink::Gradient(Rock::RoughOutline(position, {radius * 1.2f, radius * 0.6f}, 0.1f, i, 14),
                               Color::Mix(Color::Bytes(52, 38, 34), Color::Bytes(176, 124, 82), brightness),
                               Color::Mix(Color::Bytes(28, 21, 20), Color::Bytes(92, 62, 46), brightness)));
    }
}

// A wooden beam, brighter near the lamp.
void AddTimber(Mesh& mesh, glm::vec2 from, glm::vec2 to, float width, glm::vec2 lampPosition) {
    constexpr int Steps = 12;
    const glm::vec2 direction = glm::normalize(to - from), normal = glm::vec2(-direction.y, direction.x) * width / 2.0f;
    for (int i = 0; i <= Steps; ++i) {
        const glm::vec2 position = glm::mix(from, to, static_cast<float>(i) / Steps);
        const float brightness = std::max(0.0f, 1 - glm::distance(position, lampPosition) / 620);
        const Color wood = Color::Mix(Color::Bytes(56, 38, 31), Color::Bytes(186, 130, 80), std::pow(brightness, 1.3f));
        const int firstVertex = mesh.Add(position + normal, wood);
        mesh.Add(position - normal, wood);
        if (i > 0) mesh.AddQuad(firstVertex - 2, firstVertex, firstVertex + 1, firstVertex - 1);
    }
    for (int line = 0; line < 5; ++line) {
        // Gives each grain line its own fifth of the width, between -0.88 and 0.88 of the half
        // width, so that lines neither bunch together nor leave the wood.
        const float across = 2 * (static_cast<float>(line) + 0.3f + 0.4f * Ink::SeededRandom(31, line)) / 5 - 1;
        Polyline grainPath;
        for (int i = 0; i <= 20; ++i) {
            const float part = static_cast<float>(i) / 20;
            grainPath.push_back(glm::mix(from, to, part) + normal * (across + 0.1f * Ink::Wave(line, part * 9)));
        }
        mesh.Add(Ink::Line(grainPath, 1.3f, Color::Bytes(40, 26, 22, 90)));
    }
    mesh.Add(Ink::StraightLine(from - normal, to - normal, 2, Color::Bytes(30, 20, 18, 170)));
    mesh.Add(Ink::StraightLine(from + normal, to + normal, 2, Color::Bytes(255, 214, 150, 40)));
}

Mesh PaintRoom(float lampX) {
    Mesh mesh;
    AddRock(mesh, lampX);
    AddFloor(mesh, lampX);
    const glm::vec2 lampPosition(lampX, 170);
    AddTimber(mesh, {-466, -290}, {-446, CeilingBeamY}, 38, lampPosition);
    AddTimber(mesh, {508, -290}, {488, CeilingBeamY}, 38, lampPosition);
    // The beam comes last and covers the tops of both posts.
    AddTimber(mesh, {-MaxRoomHalfWidth, CeilingBeamY}, {MaxRoomHalfWidth, CeilingBeamY + 5}, 44, lampPosition);
    return mesh;
}

// An oil lamp on cords.
void DrawLamp(Painter& painter, glm::vec2 bowlPosition, float ceilingY) {
    static const Mesh bowl = [] {
        Polyline half = Ink::EllipsePoints({0, 0}, {36, 20}, 16, 180, 360);
        return Ink::Gradient(half, Color::Bytes(206, 150, 74), Color::Bytes(86, 54, 34));
    }();
    constexpr Color CordColor = Color::Bytes(46, 34, 30);
    const float now = Time::RealIdleAnimationTime();
    const glm::vec2 knotOffset(0, 46);
    Ink::DrawLight(painter, bowlPosition + glm::vec2(0, 16), glm::vec2(210, 190) * (1 + 0.04f * Ink::Wave(2, now * 2)),
                   Color::Bytes(255, 190, 104, 190));
    painter.Push(bowlPosition);
    painter.Line(knotOffset, {0, ceilingY - bowlPosition.y}, 2.4f, 2.4f, CordColor);
    for (const float side : {-32.0f, 32.0f}) painter.Line(knotOffset, {side, 0}, 2, 2, CordColor);
    painter.Draw(bowl);
    painter.Ellipse({0, 0}, {36, 5}, Color::Bytes(255, 212, 128), Color::Bytes(150, 98, 48));
    Decor::DrawFlame(painter, {0, 1}, 46, now);
    painter.Pop();
}

}  // namespace

void LampRoom::Draw(Painter& painter) {
    if (m_mesh.IsEmpty()) m_mesh = PaintRoom(lampX);
    painter.Draw(m_mesh, Tint());
    // The cord starts 20 below the middle of the beam, close to the beam's lower edge, so that it
    // seems to hang from it.
    DrawLamp(painter, {lampX, 160}, CeilingBeamY - 20);
}
