/*
 * Draws ore veins below the ground, the lamp with its winch, the darkness under the lamp, and the
 * towns. LevelToY is the shared scale that turns a level into a height, so that veins, lamp and
 * darkness agree on where a level lies. A vein keeps its mesh and rebuilds it only when its levels
 * or its openness change, while the other widgets draw simple shapes anew at each call.
 * DepthShadow takes the level from the LampLight it points to, and so follows the lamp.
 */
#include "modes/mine/scenery/OreBody.h"

#include <algorithm>
#include <cmath>

#include "modes/mine/scenery/Rock.h"
#include "platform/base/Numbers.h"
#include "platform/field/Building.h"
#include "platform/field/Props.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"

using Ink::Polyline;

namespace {

constexpr float GroundY = 192;
constexpr Color DepthColor = Color::Bytes(20, 16, 17);

struct OreColors {
    Color bright, middle, dark, glint;
};
constexpr OreColors GoldColors{Color::Bytes(255, 242, 180), Color::Bytes(238, 174, 62), Color::Bytes(148, 86, 28),
                               Color::Bytes(255, 252, 222)};
constexpr OreColors StoneColors{Color::Bytes(138, 112, 84), Color::Bytes(90, 70, 56), Color::Bytes(46, 36, 32),
                                Color::Bytes(196, 146, 74)};

// Builds the mesh of an ore vein from irregular facets, each with its own shade, and some loose pieces.
class OreVeinMesh {
public:
    // Lays out three lines of points from top to bottom, with one point more than there are
    // segments; Paint spans the facets between them. Expects top >= bottom, since y grows upwards.
    // A vein for levels 20 to 34 is 70 units long, which rounds to 3 segments and is raised to the
    // minimum of 4.
    OreVeinMesh(float top, float bottom, int seed, const OreColors& colors) : m_seed(seed), m_colors(colors) {
        const float length = top - bottom;
        m_segmentCount = std::max(4, static_cast<int>(std::lround(length / 24)));
        for (int i = 0; i <= m_segmentCount; ++i) {
            const float fraction = static_cast<float>(i) / static_cast<float>(m_segmentCount);
            // The sine gets 0.1 to 0.9 of a half turn, so it stays positive for the power, and the
            // ends keep about half of the full width (0.31 to the power of 0.55 is 0.52) instead
            // of shrinking to a point.
            const float taper = std::pow(std::sin(Pi * (0.1f + 0.8f * fraction)), 0.55f);
            const float shift = 9 * Ink::Wave(seed + 3, fraction * static_cast<float>(m_segmentCount) / 2.2f),
                        y = top - length * fraction;
            // Even rows are wide on the left (side 0) and odd rows on the right (side 1), which
            // gives the vein its jagged outline.
            const auto halfWidth = [&](int side) {
                return taper * (i % 2 == side ? 42.0f : 31.0f) * (0.86f + 0.3f * Ink::SeededRandom(seed + side, i));
            };
            m_leftEdge.emplace_back(shift - halfWidth(0), y - 8 * (Ink::SeededRandom(seed + 5, i) - 0.5f));
            m_rightEdge.emplace_back(shift + halfWidth(1), y - 8 * (Ink::SeededRandom(seed + 6, i) - 0.5f));
            // The first and last points are moved 9 units outwards, so that the vein ends in tips
            // and the closing facets there have an area.
            m_middleLine.emplace_back(shift + 16 * (Ink::SeededRandom(seed + 4, i) - 0.6f),
                                      y + (i == 0                ? 9.0f
                                           : i == m_segmentCount ? -9.0f
                                                                 : 0.0f));
        }
    }

    // Moves the finished mesh out, so it can be called only once for each object. The shadow goes
    // in first, because the facets have to cover it.
    Mesh Paint() {
        AddShadow();
        for (int i = 0; i < m_segmentCount; ++i) {
            const auto at = static_cast<size_t>(i), next = at + 1;
            const auto chance = [&](int kind) { return Ink::SeededRandom(m_seed + 20 + kind, i); };
            if (i == 0) AddFacet(m_middleLine[0], m_leftEdge[0], m_rightEdge[0], 0.9f);
            // Four triangles fill a segment, two on each side of the middle line. Their base
            // brightness falls from 0.66 on the left to 0.12 on the right, as if light came from
            // the left; chance varies it for each facet.
            AddFacet(m_leftEdge[at], m_middleLine[at], m_leftEdge[next], 0.66f + 0.34f * chance(0));
            AddFacet(m_middleLine[at], m_middleLine[next], m_leftEdge[next], 0.48f + 0.4f * chance(1));
            AddFacet(m_middleLine[at], m_rightEdge[at], m_rightEdge[next], 0.3f + 0.36f * chance(2));
            AddFacet(m_middleLine[at], m_rightEdge[next], m_middleLine[next], 0.12f + 0.4f * chance(3));
            if (i + 1 == m_segmentCount) AddFacet(m_leftEdge[next], m_rightEdge[next], m_middleLine[next], 0.2f);
            AddLooseChip(m_leftEdge[at], -1, 2 * i);
            AddLooseChip(m_rightEdge[at], 1, 2 * i + 1);
        }
        return std::move(m_mesh);
    }

private:
    // Goes around the vein: top tip, down the right edge, bottom tip, and up the left edge in
    // reverse.
    void AddShadow() {
        Polyline outline{m_middleLine.front()};
        outline.insert(outline.end(), m_rightEdge.begin(), m_rightEdge.end());
        outline.push_back(m_middleLine.back());
        outline.insert(outline.end(), m_leftEdge.rbegin(), m_leftEdge.rend());
        // Compares with the stored middle line and not with the outline, whose points change
        // during the loop.
        for (glm::vec2& point : outline) point.x += point.x > m_middleLine.front().x ? 5.0f : -5.0f;
        outline.front().y += 5;
        m_mesh.Add(Ink::Shape(outline, Color::Bytes(20, 15, 15, 210), 3));
    }
    void AddFacet(glm::vec2 a, glm::vec2 b, glm::vec2 c, float brightness) {
        // The two ranges meet at the middle color: 0.75 lies halfway between middle and bright,
        // 0.25 halfway between dark and middle.
        const Color shade = brightness > 0.5f ? Color::Mix(m_colors.middle, m_colors.bright, brightness * 2 - 1)
                                              : Color::Mix(m_colors.dark, m_colors.middle, brightness * 2);
        // The random number is picked by the facet's position, so a facet needs no number of its
        // own and dim ones get no glint.
        const bool hasGlint =
            brightness > 0.4f && Ink::SeededRandom(m_seed + 50, static_cast<int>(a.x * 7 - b.y)) < 0.3f;
        // Facets share no vertices, as each needs its own shade. The glint sits at one corner and
        // fades towards the other two.
        const int first = m_mesh.Add(a, Color::Mix(shade, m_colors.bright, 0.2f));
        m_mesh.Add(b, hasGlint ? m_colors.glint : shade);
        m_mesh.Add(c, Color::Mix(shade, m_colors.dark, 0.2f));
        m_mesh.AddTriangle(first, first + 1, first + 2);
    }
    void AddLooseChip(glm::vec2 veinEdge, float side, int number) {
        // The number differs for each edge point (2 * i on the left, 2 * i + 1 on the right), so
        // both sides get different chips.
        if (Ink::SeededRandom(m_seed + 30, number) < 0.35f) return;
        const glm::vec2 position = veinEdge + glm::vec2(side * (12 + 16 * Ink::SeededRandom(m_seed + 31, number)),
                                                        -14 * Ink::SeededRandom(m_seed + 32, number));
        m_mesh.Add(Rock::PaintNugget(position, 3.5f + 3.5f * Ink::SeededRandom(m_seed + 33, number), m_seed + number,
                                     m_colors.bright, m_colors.middle, m_colors.dark));
    }

    int m_seed, m_segmentCount = 0;
    // Only a reference, so the colors must outlive this object; the constants above do.
    const OreColors& m_colors;
    Polyline m_leftEdge, m_rightEdge, m_middleLine;
    Mesh m_mesh;
};

}  // namespace

// One level is 5 units deep: level 20 lies at 108, level 34 at 38 and level 99 at -287. Levels
// outside 20 to 99 are drawn at the nearest end.
float OreBody::LevelToY(int level) {
    return 108 - 5 * static_cast<float>(std::clamp(level, 20, 99) - 20);
}

void OreBody::Paint() {
    const float top = LevelToY(minLordLevel), bottom = LevelToY(maxLordLevel);
    // The shaft ends 10 units below the vein's top, where the vein, added last, hides its end.
    m_mesh = Ink::Line({{0, GroundY}, {0, top - 10}}, 14, Color::Bytes(30, 23, 22));
    m_mesh.Add(Ink::Line({{0, GroundY}, {0, top - 10}}, 3, Color::Bytes(140, 104, 70)));
    m_mesh.Add(OreVeinMesh(top, bottom, 3 + minLordLevel + 7 * maxLordLevel, isOpenToPlayer ? GoldColors : StoneColors)
                   .Paint());
}

void OreBody::Draw(Painter& painter) {
    // The key must hold each field that Paint uses, or a change would leave the old mesh in place.
    // Its default levels are 0, so a vein with levels from 20 on is painted at the first call.
    const MeshKey key{minLordLevel, maxLordLevel, isOpenToPlayer};
    if (key != m_meshKey) {
        m_meshKey = key;
        Paint();
    }
    const float top = LevelToY(minLordLevel), bottom = LevelToY(maxLordLevel);
    if (isOpenToPlayer) {
        // The top height shifts the phase, so that veins starting at different levels do not pulse
        // in step.
        const float pulse = 1 + 0.05f * std::sin(Time::RealIdleAnimationTime() * 1.5f + top);
        Ink::DrawLight(painter, {0, (top + bottom) / 2}, glm::vec2(130, (top - bottom) * 0.9f + 50) * pulse,
                       Ink::Light);
    }
    painter.Draw(m_mesh, Tint());
}

void LampLight::Draw(Painter& painter) {
    constexpr float WinchX = -580, LightHalfHeight = 68;
    const float y = OreBody::LevelToY(level), half = size.x / 2;
    const Color lightColor = Color::Bytes(255, 196, 110, 74);
    // Two boxes meet at the lamp's height, where the light is strongest, and fade out 68 units
    // above and below it.
    painter.Box({0, y + LightHalfHeight / 2}, {size.x, LightHalfHeight}, 0, lightColor.WithAlpha(0), lightColor);
    painter.Box({0, y - LightHalfHeight / 2}, {size.x, LightHalfHeight}, 0, lightColor, lightColor.WithAlpha(0));
    painter.Line({-half, y}, {half, y}, 2, 2, Color::Bytes(255, 226, 156, 150));
    for (const float side : {-1.0f, 1.0f})
        painter.Line({WinchX + side * 24, GroundY - 4}, {WinchX - side * 3, GroundY + 42}, 5, 4,
                     Color::Bytes(92, 68, 48));
    painter.Ellipse({WinchX, GroundY + 36}, {9, 9}, Color::Bytes(168, 124, 80), Color::Bytes(104, 74, 48));
    painter.Push({WinchX, GroundY + 36}, 1.2f * std::sin(Time::RealIdleAnimationTime() * 1.1f));
    // Measured from the winch at 228 down to 36 units above the lamp's level. At level 20, with y
    // = 108, the rope is 84 long and ends at 144, and the lantern is drawn 30 below that, at 114.
    const float ropeLength = GroundY + 36 - (y + 36);
    painter.Line({0, 0}, {0, -ropeLength}, 3, 3, Color::Bytes(176, 134, 88));
    Decor::DrawLantern(painter, {0, -ropeLength - 30}, 18, true, 18);
    painter.Pop();
}

void DepthShadow::Draw(Painter& painter) {
    // The lamp must be set before the first call. The shadow starts 60 units below its level, just
    // inside the lower edge of the light.
    const float y = OreBody::LevelToY(lamp->level) - 60, bottom = -size.y / 2;
    constexpr float FadeHeight = 180;
    painter.Box({0, y - FadeHeight / 2}, {size.x, FadeHeight}, 0, DepthColor.WithAlpha(0), DepthColor.WithAlpha(0.5f));
    // Zero or less when the fade already reaches the lower edge, as with a deep lamp; then there
    // is nothing left to fill.
    const float belowFadeHeight = y - FadeHeight - bottom;
    if (belowFadeHeight > 0)
        painter.Box({0, bottom + belowFadeHeight / 2}, {size.x, belowFadeHeight}, 0, DepthColor.WithAlpha(0.5f),
                    DepthColor.WithAlpha(0.6f));
}

void Town::Draw(Painter& painter) {
    const Color color = isGangTown ? Ink::Indigo : rank % 2 ? Ink::Jade : Ink::Red;
    // The rank counts from 1 to 5 here, also if it is outside that range. The wall grows from 11.5
    // to 15.1, and the scale below from 7.4 to 8.4, so a town's size on the screen grows by both.
    const float sizeStep = static_cast<float>(std::clamp(rank, 1, 5) - 1), wallWidth = 11.5f + 0.9f * sizeStep;
    const auto drawHouse = [&](glm::vec2 basePoint, glm::vec2 extent, int storeys) {
        Building building;
        building.size = extent;
        building.color = color;
        building.storeyCount = storeys;
        painter.Push(basePoint);
        building.Paint(painter);
        painter.Pop();
    };
    const Color gatewayColor = Color::Bytes(38, 30, 27);
    painter.Push({0, 0}, 0, glm::vec2(7.4f + 0.25f * sizeStep));
    // Side houses appear from rank 3, and the main house gets its second storey from rank 4. The
    // side houses come before the wall, which can thus cover their feet.
    if (sizeStep >= 2) {
        drawHouse({-wallWidth * 0.36f, 1.5f}, {4.4f, 3}, 1);
        drawHouse({wallWidth * 0.36f, 1.5f}, {4.4f, 3}, 1);
    }
    Props::DrawWall(painter, wallWidth, 2.4f, Color::Bytes(186, 172, 146));
    drawHouse({0, 2.3f}, {7.4f + 0.5f * sizeStep, sizeStep >= 3 ? 7.4f : 4.6f}, sizeStep >= 3 ? 2 : 1);
    painter.Box({0, 0.9f}, {2, 2.2f}, 0, gatewayColor);
    painter.Ellipse({0, 1.9f}, {1, 0.75f}, gatewayColor, gatewayColor);
    painter.Pop();
}
