/*
 * Paints beacon towers and the wall that follows a mountain's ridge, in stone colours that
 * firelight shifts from cold to warm. Draw reuses two finished tower meshes and puts the light and
 * the fire over the burning one. PaintRidgeWall builds a new mesh on each call and takes the ridge
 * directly from the mountain's points, so it depends on their order.
 */
#include "modes/guard/scenery/Beacon.h"

#include <algorithm>
#include <glm/geometric.hpp>

using Ink::Polyline;

static Mesh PaintBeaconTower(float firelight) {
    const Color litColor = Color::Mix(Color::Bytes(112, 112, 124), Color::Bytes(222, 156, 104), firelight);
    const Color darkColor = Color::Mix(Color::Bytes(54, 56, 70), Color::Bytes(98, 62, 56), firelight);
    const Color lineColor = Color::Bytes(24, 22, 30);
    Mesh tower = Ink::Gradient({{-40, -16}, {40, -16}, {28, 52}, {-28, 52}}, litColor, darkColor);
    tower.Add(Ink::Shape(Polyline{{12, -16}, {40, -16}, {28, 52}, {9, 52}}, Color::Bytes(20, 18, 28, 84)));
    for (int row = 0; row < 7; ++row) {  // joints between the stones
        // The tower's sides lean inwards, so the joints shrink with them: the half width is 38.5
        // at y -8 and 28.6 at y 46, just inside the outline.
        const float y = -8 + 9 * static_cast<float>(row), half = 38.5f - 1.65f * static_cast<float>(row);
        tower.Add(Ink::Line({{-half, y}, {half, y}}, 1.2f, lineColor.WithAlpha(0.4f)));
        for (int i = 0; i < 4; ++i) {
            // The upright joints stand half / 2 apart, and odd rows are shifted by 0.35 of that
            // distance, so that the joints of neighbouring rows do not line up.
            const float x = -half + half * (static_cast<float>(i) + (row % 2 ? 0.5f : 0.15f)) / 2;
            tower.Add(Ink::Line({{x, y}, {x, y + 9}}, 1.2f, lineColor.WithAlpha(0.3f)));
        }
    }
    for (const float x : {-14.0f, 0.0f, 14.0f}) {  // arched windows
        const Polyline archOutline{{x - 4.5f, 24}, {x + 4.5f, 24}, {x + 4.5f, 34}, {x + 3, 38},
                                   {x, 40},        {x - 3, 38},    {x - 4.5f, 34}};
        tower.Add(Ink::Shape(archOutline, Color::Mix(lineColor, Color::Bytes(255, 170, 80), firelight * 0.75f)));
    }
    tower.Add(Ink::Gradient({{-33, 50}, {33, 50}, {34, 57}, {-34, 57}}, litColor, darkColor));
    for (int i = 0; i < 5; ++i) {
        const float x = -34 + 14.8f * static_cast<float>(i);
        tower.Add(Ink::Gradient({{x, 57}, {x + 9, 57}, {x + 9, 66}, {x, 66}}, litColor, darkColor));
    }
    return tower;
}

void Beacon::Draw(Painter& painter, bool isBurning, float time) {
    static const Mesh unlitTower = PaintBeaconTower(0), litTower = PaintBeaconTower(1);
    painter.Draw(isBurning ? litTower : unlitTower);
    if (!isBurning) return;
    Ink::DrawLight(painter, {0, 90}, {130, 110}, Color::Bytes(255, 150, 60));
    Ink::DrawFire(painter, {0, TowerTopY + 3}, 76, 3, time);
}

Mesh Beacon::PaintRidgeWall(const Mesh& mountain, glm::vec2 size, float firelight) {
    constexpr int PointsPerColumn = 5;  // points per column of the mountain mesh; the first is on the ridge
    const Color litColor = Color::Mix(Color::Bytes(128, 126, 138), Color::Bytes(226, 156, 104), firelight);
    const Color darkColor = Color::Mix(Color::Bytes(58, 60, 76), Color::Bytes(96, 62, 58), firelight);
    // This has to give the number of columns that the mountain mesh has for the same width, or the
    // loop below reads the wrong points. A width of 300 gives 33 columns, of which the wall uses 2
    // to 30.
    const int columns = std::clamp(static_cast<int>(size.x / 9), 16, 48);
    // Opacity of the wall at a height: its low ends fade into the mist.
    const auto opacityAt = [&](float y) { return std::clamp(y / size.y * 4 - 0.3f, 0.0f, 1.0f); };
    Polyline ridge;
    for (int i = 2; i + 2 < columns; ++i) ridge.push_back(mountain.points[static_cast<size_t>(i) * PointsPerColumn]);
    Mesh wall;
    for (size_t i = 0; i < ridge.size(); ++i) {
        // The opacity is 0 up to 7.5% of the mountain's height and reaches 1 at 32.5%.
        const int firstVertex = wall.Add(ridge[i] + glm::vec2(0, 7), litColor.WithAlpha(opacityAt(ridge[i].y)));
        wall.Add(ridge[i] - glm::vec2(0, 8), darkColor.WithAlpha(opacityAt(ridge[i].y)));
        // The index arithmetic needs exactly two vertices per ridge point, the upper one first.
        // The battlements must therefore be added after this loop.
        if (i) wall.AddQuad(firstVertex - 2, firstVertex, firstVertex + 1, firstVertex - 1);
    }
    float stoneOffset = 0;
    for (size_t i = 1; i < ridge.size(); ++i) {  // battlements on top of the wall
        const glm::vec2 segment = ridge[i] - ridge[i - 1];
        const float length = glm::length(segment), rise = 5 * segment.y / length;
        // The offset carries over from segment to segment, which keeps the stones 9 units apart
        // across bends. On a segment of length 20 they stand at 0, 9 and 18, and the next segment
        // starts at 27 - 20 = 7.
        for (; stoneOffset < length; stoneOffset += 9) {
            const glm::vec2 at = ridge[i - 1] + segment * (stoneOffset / length) + glm::vec2(0, 6);
            wall.Add(
                Ink::Shape(Polyline{at, at + glm::vec2(5, rise), at + glm::vec2(5, 5 + rise), at + glm::vec2(0, 5)},
                           litColor.WithAlpha(opacityAt(at.y)), 0.8f));
        }
        stoneOffset -= length;
    }
    return wall;
}
