/*
 * Paints a rock chamber lit by one oil lamp. PaintRoom builds the still parts from back to front:
 * rock, floor with stones, then beams, with the brightness falling off away from the lamp.
 * LampRoom::Draw keeps that mesh and draws the flickering lamp over it through DrawLamp. The mesh
 * is painted only while it is empty, so lamp must be set before the first Draw: a later change
 * would move the drawn lamp but not its light on the rock.
 */
#include "modes/mine/LampRoom.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "modes/mine/Rock.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Screen.h"

using Ink::Polyline;

namespace {

constexpr float RoomEdge = Screen::Smallest.x / 2, Height = Screen::Smallest.y / 2, Floor = -206, Beam = 286;
constexpr float RoomEnd = 864, RoomDepth = Screen::Largest.y / 2;  // the room on the largest screen

// The colour of the rock by its distance from the lamp.
Color ShadeOf(float distance) {
    constexpr std::array<std::pair<float, Color>, 6> Shades{{{0, Color::Bytes(214, 150, 90)},
                                                             {0.18f, Color::Bytes(188, 126, 76)},
                                                             {0.45f, Color::Bytes(128, 86, 58)},
                                                             {0.8f, Color::Bytes(74, 51, 42)},
                                                             {1.2f, Color::Bytes(38, 28, 26)},
                                                             {1.7f, Color::Bytes(22, 17, 17)}}};
    // Blends between the first stop beyond the distance and the one before it: 0.315 lies between
    // 0.18 and 0.45, which gives 0.135 / 0.27 = 0.5, half of each colour. From 1.7 on no stop
    // matches and the last colour holds. The stops must stay in rising order.
    for (size_t i = 1; i < Shades.size(); ++i) {
        const auto& [from, near] = Shades[i - 1];
        const auto& [to, far] = Shades[i];
        if (distance < to) return Color::Mix(near, far, (distance - from) / (to - from));
    }
    return Shades.back().second;
}

void AddRock(Mesh& mesh, float lamp) {
    constexpr int Columns = 40, Rows = 24, MoreColumns = 7, MoreRows = 4;  // more: beyond a 16:9 screen
    // Vertices in one row, 40 + 2 * 7 + 1 = 55: the distance between the index of a vertex and
    // that of the one above it.
    constexpr int Count = Columns + 2 * MoreColumns + 1;
    for (int row = -MoreRows; row <= Rows + MoreRows; ++row) {
        for (int column = -MoreColumns; column <= Columns + MoreColumns; ++column) {
            const glm::vec2 place(2 * RoomEdge * static_cast<float>(column) / Columns - RoomEdge,
                                  Height - 2 * Height * static_cast<float>(row) / Rows);
            // The light spreads wider than high: the distance reaches 1 at 540 / 0.8 = 675 units
            // beside the lamp, but at about 482 units above or below its centre.
            const float distance = glm::length((place - glm::vec2(lamp, 30)) * glm::vec2(0.8f, 1.12f)) / 540;
            const int here = mesh.Add(place, ShadeOf(distance + 0.05f * (Ink::SeededRandom(column, row) - 0.5f)));
            // The first row and column have no neighbours above or to the left. The index
            // arithmetic holds only while the loop adds exactly one vertex per step.
            if (row > -MoreRows && column > -MoreColumns) mesh.Quad(here - Count - 1, here - Count, here, here - 1);
        }
    }
}

void AddFloor(Mesh& mesh, float lamp) {
    constexpr Color Dark = Color::Bytes(18, 13, 13, 235);
    // The outline starts with the lower right and lower left corners, and the loop adds the wavy
    // upper edge from left to right, so the sides don't cross.
    Polyline ground{{RoomEnd, -Height}, {-RoomEnd, -Height}};
    for (float x = -RoomEnd; x <= RoomEnd; x += 32)
        ground.emplace_back(x, Floor + 10 * Ink::Wave(5, (x + RoomEdge) / 180));
    mesh.Add(Ink::Gradient(ground, Color::Bytes(36, 25, 22, 150), Dark, 0));
    mesh.Add(Ink::Gradient({{-RoomEnd, -Height}, {RoomEnd, -Height}, {RoomEnd, -RoomDepth}, {-RoomEnd, -RoomDepth}},
                           Dark, Dark, 0));
    Ink::AddMist(mesh, {lamp, -238}, {420, 84}, Color::Bytes(236, 166, 96, 150));
    for (int i = 0; i < 40; ++i) {
        glm::vec2 place(2 * RoomEdge * Ink::SeededRandom(71, i) - RoomEdge, -230 - 110 * Ink::SeededRandom(72, i));
        // Stones 26 to 39 move outwards on their own side, for wider screens: x = 100 becomes
        // RoomEdge + 100, and -100 becomes -RoomEdge - 100.
        if (i >= 26) place.x += std::copysign(RoomEdge, place.x);
        const float radius = 6 + 12 * Ink::SeededRandom(73, i),
                    near = std::max(0.0f, 1 - std::abs(place.x - lamp) / 620);
        mesh.Add(Ink::Shape(Ink::Oval(place - glm::vec2(0, radius * 0.4f), {radius * 1.3f, radius * 0.5f}, 16),
                            Rock::Dark.WithAlpha(0.5f)));
        mesh.Add(Ink::Gradient(Rock::Blob(place, {radius * 1.2f, radius * 0.6f}, 0.1f, i, 14),
                               Color::Mix(Color::Bytes(52, 38, 34), Color::Bytes(176, 124, 82), near),
                               Color::Mix(Color::Bytes(28, 21, 20), Color::Bytes(92, 62, 46), near)));
    }
}

// A wooden beam, brighter near the lamp.
void AddBeam(Mesh& mesh, glm::vec2 from, glm::vec2 to, float width, glm::vec2 lamp) {
    constexpr int Steps = 12;
    // For the posts, which run upwards, aside points left; for the crossbeam it points up. The two
    // ends must differ, since a zero vector has no direction.
    const glm::vec2 ahead = glm::normalize(to - from), aside = glm::vec2(-ahead.y, ahead.x) * width / 2.0f;
    for (int i = 0; i <= Steps; ++i) {
        const glm::vec2 place = glm::mix(from, to, static_cast<float>(i) / Steps);
        // Falls from 1 at the lamp to 0 at 620 units. The lower limit also matters for pow below,
        // which gives NaN for a negative base with a broken exponent.
        const float near = std::max(0.0f, 1 - glm::distance(place, lamp) / 620);
        const Color wood = Color::Mix(Color::Bytes(56, 38, 31), Color::Bytes(186, 130, 80), std::pow(near, 1.3f));
        const int here = mesh.Add(place + aside, wood);
        mesh.Add(place - aside, wood);
        // Each step adds two vertices, so here - 2 and here - 1 are the pair of the step before.
        if (i > 0) mesh.Quad(here - 2, here, here + 1, here - 1);
    }
    for (int line = 0; line < 5; ++line) {
        const float across = 2 * (static_cast<float>(line) + 0.3f + 0.4f * Ink::SeededRandom(31, line)) / 5 - 1;
        Polyline grain;
        for (int i = 0; i <= 20; ++i) {
            const float part = static_cast<float>(i) / 20;
            grain.push_back(glm::mix(from, to, part) + aside * (across + 0.1f * Ink::Wave(line, part * 9)));
        }
        mesh.Add(Ink::Line(grain, 1.3f, Color::Bytes(40, 26, 22, 90)));
    }
    mesh.Add(Ink::Straight(from - aside, to - aside, 2, Color::Bytes(30, 20, 18, 170)));
    mesh.Add(Ink::Straight(from + aside, to + aside, 2, Color::Bytes(255, 214, 150, 40)));
}

Mesh PaintRoom(float lamp) {
    Mesh mesh;
    AddRock(mesh, lamp);
    AddFloor(mesh, lamp);
    const glm::vec2 light(lamp, 170);
    // The posts come before the crossbeam, so that it covers their upper ends.
    AddBeam(mesh, {-492, -290}, {-472, Beam}, 38, light);
    AddBeam(mesh, {508, -290}, {488, Beam}, 38, light);
    AddBeam(mesh, {-RoomEnd, Beam}, {RoomEnd, Beam + 5}, 44, light);
    return mesh;
}

// An oil lamp on cords.
void DrawLamp(Painter& painter, glm::vec2 dish, float ceiling) {
    static const Mesh bowl = [] {
        Polyline half = Ink::Oval({0, 0}, {36, 20}, 16, 180, 360);
        return Ink::Gradient(half, Color::Bytes(206, 150, 74), Color::Bytes(86, 54, 34));
    }();
    constexpr Color Cord = Color::Bytes(46, 34, 30);
    const float now = Time::RealIdleTime();
    const glm::vec2 knot(0, 46);
    Ink::DrawLight(painter, dish + glm::vec2(0, 16), glm::vec2(210, 190) * (1 + 0.04f * Ink::Wave(2, now * 2)),
                   Color::Bytes(255, 190, 104, 190));
    painter.Push(dish);
    // The dish is the origin after Push, so the ceiling has to be made relative to it: 266 - 160 =
    // 106.
    painter.Line(knot, {0, ceiling - dish.y}, 2.4f, 2.4f, Cord);
    for (const float side : {-32.0f, 32.0f}) painter.Line(knot, {side, 0}, 2, 2, Cord);
    painter.Draw(bowl);
    painter.Ellipse({0, 0}, {36, 5}, Color::Bytes(255, 212, 128), Color::Bytes(150, 98, 48));
    Decor::DrawFlame(painter, {0, 1}, 46, now);
    painter.Pop();
}

}  // namespace

void LampRoom::Draw(Painter& painter) {
    if (m_mesh.IsEmpty()) m_mesh = PaintRoom(lamp);
    painter.Draw(m_mesh, Tint());
    DrawLamp(painter, {lamp, 160}, Beam - 20);
}
