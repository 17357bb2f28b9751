/*
 * Paints the picture of the mine world: towns, the ore veins below them, the lamp on its rope and
 * the darkness under it. OreBody::Depth is the shared scale from lord level to y, so vein, lamp
 * and darkness agree only while they all go through it. Lode shapes a vein from seeded random
 * numbers, and OreBody keeps the finished mesh until its range or state changes. The lamp, the
 * darkness and the town are painted anew in each Draw.
 */
#include "modes/mine/OreBody.h"

#include <algorithm>
#include <cmath>

#include "modes/mine/Rock.h"
#include "platform/base/Numbers.h"
#include "platform/field/Building.h"
#include "platform/field/Props.h"
#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"

using Ink::Polyline;

namespace {

// Surface height for shafts and winch. Depth(20) is 108, so the shallowest ore starts 84 units
// below it.
constexpr float Ground = 192;
constexpr Color Night = Color::Bytes(20, 16, 17);

struct Shades {
    Color bright, middle, deep, glint;
};
constexpr Shades Gold{Color::Bytes(255, 242, 180), Color::Bytes(238, 174, 62), Color::Bytes(148, 86, 28),
                      Color::Bytes(255, 252, 222)};
constexpr Shades Stone{Color::Bytes(138, 112, 84), Color::Bytes(90, 70, 56), Color::Bytes(46, 36, 32),
                       Color::Bytes(196, 146, 74)};

// Builds the mesh of an ore vein from irregular facets, each with its own shade, and some loose pieces.
class Lode {
public:
    // Lays out m_parts + 1 rows of left, core and right points from top to bottom. Levels 20 to 34
    // give a length of 70, which rounds to 3 parts and is raised to 4. The shades are kept by
    // reference, so they must outlive the Lode; Gold and Stone do.
    Lode(float top, float bottom, int seed, const Shades& shades) : m_seed(seed), m_shades(shades) {
        const float length = top - bottom;
        m_parts = std::max(4, static_cast<int>(std::lround(length / 24)));
        for (int i = 0; i <= m_parts; ++i) {
            const float part = static_cast<float>(i) / static_cast<float>(m_parts);
            // Tapers the vein: the factor is about 0.52 in the first and last row and 1 in the
            // middle.
            const float ends = std::pow(std::sin(Pi * (0.1f + 0.8f * part)), 0.55f);
            const float shift = 9 * Ink::Wave(seed + 3, part * static_cast<float>(m_parts) / 2.2f),
                        y = top - length * part;
            // The two sides take the wide value in opposite rows, so a bulge on the left faces a
            // notch on the right.
            const auto half = [&](int side) {
                return ends * (i % 2 == side ? 42.0f : 31.0f) * (0.86f + 0.3f * Ink::SeededRandom(seed + side, i));
            };
            m_left.emplace_back(shift - half(0), y - 8 * (Ink::SeededRandom(seed + 5, i) - 0.5f));
            m_right.emplace_back(shift + half(1), y - 8 * (Ink::SeededRandom(seed + 6, i) - 0.5f));
            // The first core point moves up by 9 and the last one down by 9, which gives the vein
            // pointed ends.
            m_core.emplace_back(shift + 16 * (Ink::SeededRandom(seed + 4, i) - 0.6f), y + (i == 0         ? 9.0f
                                                                                           : i == m_parts ? -9.0f
                                                                                                          : 0.0f));
        }
    }

    // Fills each section between two rows with four triangles, brighter on the left than on the
    // right, and closes both ends with an extra one. The shadow goes in first so that it lies
    // beneath the facets. The mesh is moved out at the end, so call this once per Lode.
    Mesh Paint() {
        AddShadow();
        for (int i = 0; i < m_parts; ++i) {
            const auto at = static_cast<size_t>(i), next = at + 1;
            const auto chance = [&](int kind) { return Ink::SeededRandom(m_seed + 20 + kind, i); };
            if (i == 0) AddFacet(m_core[0], m_left[0], m_right[0], 0.9f);
            AddFacet(m_left[at], m_core[at], m_left[next], 0.66f + 0.34f * chance(0));
            AddFacet(m_core[at], m_core[next], m_left[next], 0.48f + 0.4f * chance(1));
            AddFacet(m_core[at], m_right[at], m_right[next], 0.3f + 0.36f * chance(2));
            AddFacet(m_core[at], m_right[next], m_core[next], 0.12f + 0.4f * chance(3));
            if (i + 1 == m_parts) AddFacet(m_left[next], m_right[next], m_core[next], 0.2f);
            AddChip(m_left[at], -1, 2 * i);
            AddChip(m_right[at], 1, 2 * i + 1);
        }
        return std::move(m_mesh);
    }

private:
    // Walks round the vein, down the right side and up the left, and pushes the points 5 units
    // outwards so that a dark rim shows behind the facets.
    void AddShadow() {
        Polyline outline{m_core.front()};
        outline.insert(outline.end(), m_right.begin(), m_right.end());
        outline.push_back(m_core.back());
        outline.insert(outline.end(), m_left.rbegin(), m_left.rend());
        for (glm::vec2& corner : outline) corner.x += corner.x > m_core.front().x ? 5.0f : -5.0f;
        outline.front().y += 5;
        m_mesh.Add(Ink::Shape(outline, Color::Bytes(20, 15, 15, 210), 3));
    }
    // Light 0.5 gives the middle shade from either branch, so there is no jump between them; 0.75
    // lies halfway to bright. The corners get different colours, so the order of a, b and c
    // decides where a facet is lighter, where it is darker and where a glint can sit.
    void AddFacet(glm::vec2 a, glm::vec2 b, glm::vec2 c, float light) {
        const Color shade = light > 0.5f ? Color::Mix(m_shades.middle, m_shades.bright, light * 2 - 1)
                                         : Color::Mix(m_shades.deep, m_shades.middle, light * 2);
        const bool shines = light > 0.4f && Ink::SeededRandom(m_seed + 50, static_cast<int>(a.x * 7 - b.y)) < 0.3f;
        const int first = m_mesh.Add(a, Color::Mix(shade, m_shades.bright, 0.2f));
        m_mesh.Add(b, shines ? m_shades.glint : shade);
        m_mesh.Add(c, Color::Mix(shade, m_shades.deep, 0.2f));
        m_mesh.Triangle(first, first + 1, first + 2);
    }
    // The number picks the random values, so it must differ for each chip of a vein; Paint passes
    // even numbers for the left and odd ones for the right.
    void AddChip(glm::vec2 beside, float side, int number) {
        if (Ink::SeededRandom(m_seed + 30, number) < 0.35f) return;
        const glm::vec2 place = beside + glm::vec2(side * (12 + 16 * Ink::SeededRandom(m_seed + 31, number)),
                                                   -14 * Ink::SeededRandom(m_seed + 32, number));
        m_mesh.Add(Rock::Nugget(place, 3.5f + 3.5f * Ink::SeededRandom(m_seed + 33, number), m_seed + number,
                                m_shades.bright, m_shades.middle, m_shades.deep));
    }

    int m_seed, m_parts = 0;
    const Shades& m_shades;
    Polyline m_left, m_right, m_core;
    Mesh m_mesh;
};

}  // namespace

// Each level lies 5 units deeper: 20 gives 108, 34 gives 38 and 99 gives -287. Levels outside 20
// to 99 are drawn at the nearest limit.
float OreBody::Depth(int level) {
    return 108 - 5 * static_cast<float>(std::clamp(level, 20, 99) - 20);
}

void OreBody::Paint() {
    const float top = Depth(from), bottom = Depth(to);
    // The shaft runs 10 units past the top of the vein, and the vein is added after it and hides
    // its end.
    m_mesh = Ink::Line({{0, Ground}, {0, top - 10}}, 14, Color::Bytes(30, 23, 22));
    m_mesh.Add(Ink::Line({{0, Ground}, {0, top - 10}}, 3, Color::Bytes(140, 104, 70)));
    // The seed comes from the range alone, so a city keeps the shape of its vein when it opens and
    // only the shades change.
    m_mesh.Add(Lode(top, bottom, 3 + from + 7 * to, isOpen ? Gold : Stone).Paint());
}

void OreBody::Draw(Painter& painter) {
    // The initial m_made has both levels 0, so the default range of 20 to 34 already differs and
    // the first Draw builds the mesh.
    const Made wanted{from, to, isOpen};
    if (wanted != m_made) {
        m_made = wanted;
        Paint();
    }
    const float top = Depth(from), bottom = Depth(to);
    if (isOpen) {
        // Adding top shifts the phase, so veins at different depths do not pulse in step.
        const float breath = 1 + 0.05f * std::sin(Time::RealIdleTime() * 1.5f + top);
        Ink::DrawLight(painter, {0, (top + bottom) / 2}, glm::vec2(130, (top - bottom) * 0.9f + 50) * breath,
                       Ink::Light);
    }
    painter.Draw(m_mesh, Tint());
}

void LampLight::Draw(Painter& painter) {
    constexpr float Winch = -580, Reach = 68;
    const float y = OreBody::Depth(level), half = size.x / 2;
    const Color light = Color::Bytes(255, 196, 110, 74);
    painter.Box({0, y + Reach / 2}, {size.x, Reach}, 0, light.WithAlpha(0), light);
    painter.Box({0, y - Reach / 2}, {size.x, Reach}, 0, light, light.WithAlpha(0));
    painter.Line({-half, y}, {half, y}, 2, 2, Color::Bytes(255, 226, 156, 150));
    for (const float side : {-1.0f, 1.0f})
        painter.Line({Winch + side * 24, Ground - 4}, {Winch - side * 3, Ground + 42}, 5, 4, Color::Bytes(92, 68, 48));
    painter.Ellipse({Winch, Ground + 36}, {9, 9}, Color::Bytes(168, 124, 80), Color::Bytes(104, 74, 48));
    // Rope and lantern are drawn from the winch as origin, so the small rotation swings them about
    // it.
    painter.Push({Winch, Ground + 36}, 1.2f * std::sin(Time::RealIdleTime() * 1.1f));
    // The rope ends 36 above the line of light and is therefore Ground - y long: 84 at level 20,
    // 154 at level 34. The lantern's place 30 below that end is 6 above the line.
    const float rope = Ground + 36 - (y + 36);
    painter.Line({0, 0}, {0, -rope}, 3, 3, Color::Bytes(176, 134, 88));
    Decor::DrawLantern(painter, {0, -rope - 30}, 18, true, 18);
    painter.Pop();
}

// Starts 60 below the lamp's line and darkens over 180 units. The lamp is read without a check, so
// it must be set before the first draw.
void Depths::Draw(Painter& painter) {
    const float y = OreBody::Depth(lamp->level) - 60, bottom = -size.y / 2;
    constexpr float Fading = 180;
    painter.Box({0, y - Fading / 2}, {size.x, Fading}, 0, Night.WithAlpha(0), Night.WithAlpha(0.5f));
    // Fills what is left below the fade, starting with the alpha at which the fade ends so that no
    // seam shows. At great depths the fade already reaches the lower edge and nothing is left.
    const float rest = y - Fading - bottom;
    if (rest > 0) painter.Box({0, bottom + rest / 2}, {size.x, rest}, 0, Night.WithAlpha(0.5f), Night.WithAlpha(0.6f));
}

void Town::Draw(Painter& painter) {
    const Color color = isGang ? Ink::Indigo : rank % 2 ? Ink::Jade : Ink::Red;
    // Ranks beyond 1 to 5 are drawn like the nearest of them. The wall grows from 11.5 units at a
    // scale of 7.4 to 15.1 at 8.4, or from about 85 to 127 after scaling.
    const float greatness = static_cast<float>(std::clamp(rank, 1, 5) - 1), wide = 11.5f + 0.9f * greatness;
    const auto house = [&](glm::vec2 foot, glm::vec2 extent, int storeys) {
        Building building;
        building.size = extent;
        building.color = color;
        building.storeys = storeys;
        painter.Push(foot);
        building.Paint(painter);
        painter.Pop();
    };
    const Color hollow = Color::Bytes(38, 30, 27);
    painter.Push({0, 0}, 0, glm::vec2(7.4f + 0.25f * greatness));
    // Side houses appear from rank 3 and a taller hall with two storeys from rank 4. They are
    // painted before the wall, which hides their feet.
    if (greatness >= 2) {
        house({-wide * 0.36f, 1.5f}, {4.4f, 3}, 1);
        house({wide * 0.36f, 1.5f}, {4.4f, 3}, 1);
    }
    Props::Wall(painter, wide, 2.4f, Color::Bytes(186, 172, 146));
    house({0, 2.3f}, {7.4f + 0.5f * greatness, greatness >= 3 ? 7.4f : 4.6f}, greatness >= 3 ? 2 : 1);
    painter.Box({0, 0.9f}, {2, 2.2f}, 0, hollow);
    painter.Ellipse({0, 1.9f}, {1, 0.75f}, hollow, hollow);
    painter.Pop();
}
