#include "platform/ui/Garden.h"
#include "platform/base/Numbers.h"
#include "platform/ui/Screen.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <map>
#include <tuple>

#include "platform/ui/Land.h"

namespace Garden {

namespace {

constexpr std::array Pinks{Color::Bytes(222, 98, 108), Color::Bytes(236, 138, 140), Color::Bytes(246, 174, 170),
                           Color::Bytes(253, 210, 202), Color::Bytes(255, 236, 228)};
constexpr Color Bark = Color::Bytes(52, 39, 36), LitBark = Color::Bytes(138, 106, 88, 130);
constexpr Color Hem = Color::Bytes(228, 182, 92);

glm::vec2 Toward(float degrees) {
    return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

void AddBlossom(Mesh& mesh, glm::vec2 place, float radius, Color color, int seed) {
    constexpr int Corners = 15;  // points of the blossom's outline, three per petal
    const float turn = 360 * Ink::SeededRandom(seed, 1), flat = 0.72f + 0.28f * Ink::SeededRandom(seed, 2);
    const int middle = mesh.Add(place, Color::Mix(color, Color::Bytes(168, 30, 50), 0.5f));
    for (int i = 0; i < Corners; ++i) {
        const bool isNotch = i % 3 == 0;
        const glm::vec2 way = Toward(turn + 360.0f * static_cast<float>(i) / Corners) * glm::vec2(1, flat);
        mesh.Add(place + way * radius * (isNotch ? 0.62f : 1.0f),
                 isNotch ? Color::Mix(color, Color::Bytes(190, 60, 76), 0.4f) : color);
        mesh.Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % Corners);
    }
}

void AddPetal(Mesh& mesh, glm::vec2 place, float radius, float degrees, Color color) {
    const glm::vec2 along = radius * Toward(degrees) * glm::vec2(1, 0.5f), aside = glm::vec2(-along.y, along.x) * 0.5f;
    const int first = mesh.Add(place + along, color);
    mesh.Add(place + aside, color);
    mesh.Add(place - along, color);
    mesh.Add(place - aside, color);
    mesh.Quad(first, first + 1, first + 2, first + 3);
}

}  // namespace

PeachTree::PeachTree(const std::vector<Limb>& limbs, std::function<bool(glm::vec2)> isTaken, const Ink::Polyline& roots)
    : m_isTaken(std::move(isTaken)) {
    if (!roots.empty()) m_wood.Add(Ink::Gradient(Ink::Curve(roots), Bark, Color::Bytes(60, 46, 42)));
    for (const Limb& limb : limbs) Grow(limb);
}

void PeachTree::Grow(const Limb& limb) {
    const Ink::Polyline way = Ink::Curve(limb.way);
    Ink::Polyline whole = limb.before;
    whole.insert(whole.end(), limb.way.begin(), limb.way.end());
    whole = Ink::Curve(whole);
    const size_t start = whole.size() - way.size();
    std::copy(way.begin(), way.end(), whole.begin() + static_cast<std::ptrdiff_t>(start));
    float before = 0;
    for (size_t i = 0; i < start; ++i) before += glm::distance(whole[i], whole[i + 1]);
    const float thin = limb.to / limb.from;
    const Ink::Stroke bark{
        .width = limb.from, .wet = 1, .to = thin, .isRound = false, .seed = limb.seed, .before = before};
    m_wood.Add(Ink::Tinted(Ink::Paint(whole, bark), Bark));
    for (glm::vec2& point : whole) point += glm::vec2(-0.12f, 0.14f) * limb.from;
    const Ink::Stroke light{.width = limb.from * 0.45f,
                            .wet = 0.5f,
                            .from = 0.5f,
                            .to = std::max(0.4f, thin),
                            .seed = limb.seed,
                            .before = before};
    m_wood.Add(Ink::Tinted(Ink::Paint(whole, light), LitBark));
    for (int i = 0; i < limb.twigs; ++i) {
        const float part = limb.first + (1 - limb.first) * static_cast<float>(i + 1) / static_cast<float>(limb.twigs);
        const auto at = static_cast<size_t>(static_cast<float>(way.size() - 2) * part);
        const glm::vec2 ahead = way[at + 1] - way[at > 0 ? at - 1 : 0];
        const float along = glm::degrees(std::atan2(ahead.y, ahead.x));
        Twig(way[at], along + (i % 2 ? 52.0f : -48.0f), limb.size * (62 + 40 * Ink::SeededRandom(limb.seed, i)),
             7 * limb.size, 1, limb.seed * 40 + i, limb.size);
    }
}

void PeachTree::Twig(glm::vec2 from, float angle, float length, float width, int depth, int seed, float size) {
    Ink::Polyline way{from};
    float bent = angle;
    for (int i = 0; i < 3; ++i) {
        bent += 46 * (Ink::SeededRandom(seed, i) - 0.5f);
        way.push_back(way.back() + Toward(bent) * length / 3.0f);
    }
    if (m_isTaken && (m_isTaken(way[2]) || m_isTaken(way[3]))) return;
    m_wood.Add(Ink::Line(Ink::Curve(way), width, Color::Bytes(48, 36, 34), 1, 0.3f));
    if (depth == 0) {
        Blossoms(way[3], 25 * size, 12, 8.5f * size);
        Blossoms(way[2], 15 * size, 5, 7 * size);
        return;
    }
    Twig(way[2], bent + 34 + 20 * Ink::SeededRandom(seed, 8), length * 0.66f, width * 0.55f, depth - 1, seed * 3 + 1,
         size);
    Twig(way[3], bent - 26 - 20 * Ink::SeededRandom(seed, 9), length * 0.62f, width * 0.5f, depth - 1, seed * 3 + 2,
         size);
    if (Ink::SeededRandom(seed, 10) < 0.7f) Blossoms(way[1], 17 * size, 6, 7.5f * size);
}

void PeachTree::Blossoms(glm::vec2 place, float reach, int count, float size) {
    if (m_isTaken && m_isTaken(place)) return;
    Ink::AddMist(m_haze, place, {46, 36}, Color::Bytes(244, 170, 168, 46));
    for (int i = 0; i < count; ++i, ++m_count) {
        const float away = reach * std::pow(Ink::SeededRandom(101, m_count), 0.7f);
        const glm::vec2 at = place + away * Toward(360 * Ink::SeededRandom(102, m_count)) * glm::vec2(1.15f, 0.8f);
        const Color pink = Pinks[std::min<size_t>(4, static_cast<size_t>(Ink::SeededRandom(103, m_count) * 5))];
        const bool isBehind = Ink::SeededRandom(104, m_count) < 0.4f;
        AddBlossom(isBehind ? m_back : m_front, at, size * (0.6f + 0.7f * Ink::SeededRandom(105, m_count)),
                   isBehind ? Color::Mix(pink, Color::Bytes(206, 112, 118), 0.4f) : pink, m_count);
    }
}

void PeachTree::Draw(Painter& painter) const {
    for (const Mesh* mesh : {&m_haze, &m_back, &m_wood, &m_front}) painter.Draw(*mesh);
}

Mesh Petals(int count, glm::vec2 low, glm::vec2 high, int seed, float size) {
    Mesh mesh;
    for (int i = 0; i < count; ++i) {
        const glm::vec2 place =
            glm::mix(low, high, glm::vec2(Ink::SeededRandom(seed, i), Ink::SeededRandom(seed + 1, i)));
        AddPetal(mesh, place, size * (2.5f + 3 * Ink::SeededRandom(seed + 2, i)), 360 * Ink::SeededRandom(seed + 3, i),
                 Pinks[static_cast<size_t>(i) % Pinks.size()]);
    }
    return mesh;
}

void DrawFallingPetals(Painter& painter, int count, int seed, float time) {
    Mesh mesh;
    for (int i = 0; i < count; ++i) {
        const float speed = 0.05f + 0.04f * Ink::SeededRandom(seed, i),
                    gone = Ink::SeededRandom(seed + 1, i) + time * speed;
        const float part = gone - std::floor(gone);
        const float aside = Ink::SeededRandom(seed + 2, i) + 0.12f * part + 0.03f * Ink::Wave(seed + i, part * 7);
        const glm::vec2 place(1340 * (aside - std::floor(aside)) - 670, 380 - 700 * part);
        const float shown = std::min(1.0f, (1 - part) * 6);
        AddPetal(mesh, place, 4 + 3 * Ink::SeededRandom(seed + 3, i), 360 * Ink::Wave(seed + 50 + i, part * 5),
                 Pinks[1 + static_cast<size_t>(i) % 3].Faded(shown));
    }
    painter.Draw(mesh);
}

// --- Meadow

namespace {

// A row of distant trees from the given x to the right, drawn as clouds of blossoms.
Mesh Orchard(float line, int seed, float left = -650, int count = 13) {
    Mesh mesh;
    const Color trunk = Color::Bytes(96, 74, 68, 120);
    for (int i = 0; i < count; ++i) {
        const glm::vec2 foot(left + 100 * (static_cast<float>(i) + 0.6f * Ink::SeededRandom(seed, i)),
                             line - 24 * Ink::SeededRandom(seed + 1, i));
        mesh.Add(Ink::Line({foot + glm::vec2(0, -26), foot + glm::vec2(4, 14)}, 6, trunk, 1, 0.5f));
        mesh.Add(Ink::Line({foot, foot + glm::vec2(18, 22)}, 3, trunk, 1, 0.4f));
        const float size = 0.8f + 0.5f * Ink::SeededRandom(seed + 2, i);
        Ink::AddMist(mesh, foot + glm::vec2(0, 22), glm::vec2(66, 30) * size, Color::Bytes(238, 158, 156, 210));
        Ink::AddMist(mesh, foot + glm::vec2(16, 32), glm::vec2(44, 22) * size, Color::Bytes(252, 208, 200, 210));
        Ink::AddMist(mesh, foot + glm::vec2(-26, 28), glm::vec2(34, 16) * size, Color::Bytes(246, 184, 178, 190));
    }
    return mesh;
}

struct Meadow {
    Land hills;
    Mesh mesh;
};

}  // namespace

void DrawMeadow(Painter& painter, int seed) {
    static std::map<int, Meadow> meadows;
    Meadow& meadow = meadows[seed];
    if (meadow.mesh.IsEmpty()) {
        meadow.hills.seed = seed;
        meadow.mesh = Ink::Bands({{10, Color::Bytes(224, 214, 176, 0)}, {-360, Color::Bytes(196, 188, 138, 200)}});
        meadow.mesh.Add(Orchard(20, seed + 40));
        Ink::AddMist(meadow.mesh, {0, -170}, {700, 130}, Color::Bytes(246, 196, 186, 130));
        meadow.mesh.Add(Petals(110, {-640, -350}, {640, -222}, seed + 60));
        meadow.mesh.Add(Petals(60, {-640, -150}, {640, -70}, seed + 70));
        // The part that only long phones and tablets show.
        constexpr glm::vec2 Edge = Screen::Largest / 2.0f;
        for (const float side : {-1.0f, 1.0f}) {
            meadow.mesh.Add(Orchard(20, seed + 42, side < 0 ? -850 : 650, 2));
            Ink::AddMist(meadow.mesh, {side * 880, -170}, {300, 130}, Color::Bytes(246, 196, 186, 130));
            meadow.mesh.Add(Petals(26, {side * 640, -350}, {side * Edge.x, -80}, seed + 80));
        }
        meadow.mesh.Add(Petals(80, {-640, -Edge.y}, {640, -360}, seed + 90));
    }
    meadow.hills.Draw(painter);
    painter.Draw(meadow.mesh);
}

// --- Flags

namespace {

Mesh Cloth(glm::vec2 size, Color cloth, int seed) {
    constexpr int Rows = 22, Columns = 10, Tongues = 6;
    const float phase = 1.7f * static_cast<float>(seed);
    const auto at = [&](float x, float t) {  // x along the cloth from the pole, t down from the upper edge
        return glm::vec2(x * size.x * (1 - 0.05f * std::sin(t * Pi)) + 7 * x * std::sin(t * 5 + phase),
                         -t * size.y - 8 * x * std::sin(x * 2.4f + phase));
    };
    const auto shade = [&](float x, float t) {
        const float fold = 0.6f * std::sin(x * 6.4f + phase + t * 1.8f) * (0.3f + 0.7f * x);
        return Color::Mix(cloth, fold > 0 ? Ink::Lighter(cloth, 0.35f) : Ink::Darker(cloth, 0.6f), std::abs(fold));
    };
    Mesh mesh;
    for (int i = 0; i < Tongues; ++i) {  // the flag's free end is torn
        const float from = static_cast<float>(i) / Tongues, to = static_cast<float>(i + 1) / Tongues;
        const glm::vec2 high = at(0.97f, from), low = at(0.97f, to);
        const glm::vec2 tip = (high + low) / 2.0f + glm::vec2(16 + 8 * Ink::SeededRandom(seed, i), -4);
        mesh.Add(Ink::Shape(Ink::Polyline{high, tip, low},
                            std::array{shade(1, from), Ink::Darker(cloth, 0.25f), shade(1, to)}));
        mesh.Add(Ink::Line({high, tip, low}, 2.2f, Hem));
    }
    const int first = static_cast<int>(mesh.points.size());
    for (int row = 0; row <= Rows; ++row) {
        for (int column = 0; column <= Columns; ++column) {
            const float x = static_cast<float>(column) / Columns, t = static_cast<float>(row) / Rows;
            mesh.Add(at(x, t), shade(x, t));
            const int here = first + row * (Columns + 1) + column;
            if (row && column) mesh.Quad(here - Columns - 2, here - Columns - 1, here, here - 1);
        }
    }
    for (const float t : {0.0f, 1.0f}) {
        Ink::Polyline edge;
        for (int i = 0; i <= 16; ++i) edge.push_back(at(static_cast<float>(i) / 16, t));
        mesh.Add(Ink::Line(edge, 4.6f, Hem));
    }
    return mesh;
}

}  // namespace

void DrawCloth(Painter& painter, glm::vec2 size, Color cloth, int seed, Color tint) {
    static std::map<std::tuple<float, float, float, float, float, float, int>, Mesh> made;
    seed %= 6;
    Mesh& mesh = made[{size.x, size.y, cloth.r, cloth.g, cloth.b, cloth.a, seed}];
    if (mesh.IsEmpty()) mesh = Cloth(size, cloth, seed);
    painter.Draw(mesh, tint);
}

void DrawPole(Painter& painter, glm::vec2 foot, float height, float width) {
    const glm::vec2 top = foot + glm::vec2(0, height), lit(-width * 0.2f, 0);
    painter.Ellipse(foot, {width * 4, width}, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
    painter.Line(foot, top, width, width * 0.8f, Color::Bytes(62, 42, 34));
    painter.Line(foot + lit, top + lit, width * 0.3f, width * 0.25f, Color::Bytes(158, 116, 84, 190));
    painter.Fan(
        std::array{top + glm::vec2(0, 26), top + glm::vec2(7, 6), top + glm::vec2(0, -4), top + glm::vec2(-7, 6)},
        std::array{Color::Bytes(255, 236, 180), Color::Bytes(206, 150, 62), Color::Bytes(180, 120, 44),
                   Color::Bytes(244, 206, 120)});
}

void DrawFreePlace(Painter& painter, glm::vec2 place, glm::vec2 radii) {
    painter.Ellipse(place, radii * 1.9f, Color::Bytes(255, 206, 96, 230), Color::Bytes(255, 206, 96, 0));
    painter.Ring(place, radii + 1.0f, 5, Color::Bytes(188, 128, 40));
    painter.Ring(place, radii, 3, Color::Bytes(255, 234, 164));
}

}  // namespace Garden
