/*
 * Builds and draws scenery: blossoming trees, loose and falling petals, a meadow, flag cloths,
 * poles and slot rings. A PeachTree paints its meshes once in its constructor, where limbs sprout
 * twigs that fork and carry blossoms. Meadows and cloths are painted when first drawn and then
 * kept in static maps, while falling petals are computed from the time in each call. Variation
 * comes from seeded random numbers, so a different seed changes the picture.
 */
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
constexpr Color HemColor = Color::Bytes(228, 182, 92);

glm::vec2 DirectionOf(float degrees) {
    return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

// Builds a fan of 15 triangles around a darker centre. Every third outline point is a notch at 62%
// of the radius, which leaves five petals, and the modulo joins the last point to the first: i =
// 14 connects centerVertex + 15 with centerVertex + 1.
void AddBlossom(Mesh& mesh, glm::vec2 position, float radius, Color color, int seed) {
    constexpr int OutlinePoints = 15;  // points of the blossom's outline, three per petal
    const float startAngle = 360 * Ink::SeededRandom(seed, 1), flattening = 0.72f + 0.28f * Ink::SeededRandom(seed, 2);
    const int centerVertex = mesh.Add(position, Color::Mix(color, Color::Bytes(168, 30, 50), 0.5f));
    for (int i = 0; i < OutlinePoints; ++i) {
        const bool isNotch = i % 3 == 0;
        const glm::vec2 direction =
            DirectionOf(startAngle + 360.0f * static_cast<float>(i) / OutlinePoints) * glm::vec2(1, flattening);
        mesh.Add(position + direction * radius * (isNotch ? 0.62f : 1.0f),
                 isNotch ? Color::Mix(color, Color::Bytes(190, 60, 76), 0.4f) : color);
        mesh.AddTriangle(centerVertex, centerVertex + 1 + i, centerVertex + 1 + (i + 1) % OutlinePoints);
    }
}

void AddPetal(Mesh& mesh, glm::vec2 position, float radius, float degrees, Color color) {
    // The petal is a rhombus whose vertical extent is halved, so it looks shorter the steeper it
    // stands. Radius 4 gives 8 by 4 units at 0 degrees, but 2 by 4 at 90 degrees.
    const glm::vec2 lengthOffset = radius * DirectionOf(degrees) * glm::vec2(1, 0.5f),
                    widthOffset = glm::vec2(-lengthOffset.y, lengthOffset.x) * 0.5f;
    const int firstVertex = mesh.Add(position + lengthOffset, color);
    mesh.Add(position + widthOffset, color);
    mesh.Add(position - lengthOffset, color);
    mesh.Add(position - widthOffset, color);
    mesh.AddQuad(firstVertex, firstVertex + 1, firstVertex + 2, firstVertex + 3);
}

}  // namespace

// An empty isOccupied means that the tree may grow anywhere, and an empty rootOutline leaves out
// the roots. The order of limbs matters, since the blossoms of the whole tree share one running
// number for their random values.
PeachTree::PeachTree(const std::vector<Limb>& limbs, std::function<bool(glm::vec2)> isOccupied,
                     const Ink::Polyline& rootOutline)
    : m_isPositionOccupied(std::move(isOccupied)) {
    if (!rootOutline.empty()) m_woodMesh.Add(Ink::Gradient(Ink::Curve(rootOutline), Bark, Color::Bytes(60, 46, 42)));
    for (const Limb& limb : limbs) AddLimb(limb);
}

void PeachTree::AddLimb(const Limb& limb) {
    const Ink::Polyline path = Ink::Curve(limb.path);
    Ink::Polyline fullPath = limb.extension;
    fullPath.insert(fullPath.end(), limb.path.begin(), limb.path.end());
    fullPath = Ink::Curve(fullPath);
    const size_t pathStart = fullPath.size() - path.size();
    // Smoothing with the extension can alter the curve near the joint, so the end is overwritten
    // with the limb's own curve. The twigs below are placed on that curve and thus sit exactly on
    // the painted wood. This needs a full curve with at least as many points as the limb's own.
    std::copy(path.begin(), path.end(), fullPath.begin() + static_cast<std::ptrdiff_t>(pathStart));
    float extensionLength = 0;
    // The last segment counted leads to the first point of the limb itself.
    for (size_t i = 0; i < pathStart; ++i) extensionLength += glm::distance(fullPath[i], fullPath[i + 1]);
    const float taper = limb.endWidth / limb.startWidth;
    const Ink::Stroke bark{.width = limb.startWidth,
                           .wetFraction = 1,
                           .endWidthScale = taper,
                           .hasRoundStart = false,
                           .seed = limb.seed,
                           .extension = extensionLength};
    m_woodMesh.Add(Ink::Recolored(Ink::PaintStroke(fullPath, bark), Bark));
    // Moves the highlight up and to the left in proportion to the width, by (-2.4, 2.8) for a
    // width of 20. path stays as it is, so the twigs still start in the middle of the limb.
    for (glm::vec2& point : fullPath) point += glm::vec2(-0.12f, 0.14f) * limb.startWidth;
    const Ink::Stroke highlight{.width = limb.startWidth * 0.45f,
                                .wetFraction = 0.5f,
                                .startWidthScale = 0.5f,
                                .endWidthScale = std::max(0.4f, taper),
                                .seed = limb.seed,
                                .extension = extensionLength};
    m_woodMesh.Add(Ink::Recolored(Ink::PaintStroke(fullPath, highlight), LitBark));
    for (int i = 0; i < limb.twigCount; ++i) {
        // Spreads the twigs over the part after bareFraction, with the last one at the end: 0.4
        // and three twigs give 0.6, 0.8 and 1.
        const float fraction = limb.bareFraction +
                               (1 - limb.bareFraction) * static_cast<float>(i + 1) / static_cast<float>(limb.twigCount);
        // Counting from size - 2 keeps index + 1 inside the path even at fraction 1. The path
        // needs at least two points.
        const auto index = static_cast<size_t>(static_cast<float>(path.size() - 2) * fraction);
        const glm::vec2 direction = path[index + 1] - path[index > 0 ? index - 1 : 0];
        const float limbAngle = glm::degrees(std::atan2(direction.y, direction.x));
        // Twigs alternate between the two sides of the limb. The factor 40 keeps their seeds apart
        // from those of other limbs as long as a limb has no more than 40 twigs.
        AddTwig(path[index], limbAngle + (i % 2 ? 52.0f : -48.0f),
                limb.size * (62 + 40 * Ink::SeededRandom(limb.seed, i)), 7 * limb.size, 1, limb.seed * 40 + i,
                limb.size);
    }
}

// Paints a twig of three segments, each turned by up to 23 degrees, and calls itself for two
// thinner branches until depth is 0. Those last branches carry the dense blossoms at their ends.
void PeachTree::AddTwig(glm::vec2 from, float angle, float length, float width, int depth, int seed, float size) {
    Ink::Polyline path{from};
    float direction = angle;
    for (int i = 0; i < 3; ++i) {
        direction += 46 * (Ink::SeededRandom(seed, i) - 0.5f);
        path.push_back(path.back() + DirectionOf(direction) * length / 3.0f);
    }
    // Tests the two points where the branches or blossoms would start. If one is occupied, the
    // twig is dropped with everything that would grow on it, before any of it is painted.
    if (m_isPositionOccupied && (m_isPositionOccupied(path[2]) || m_isPositionOccupied(path[3]))) return;
    m_woodMesh.Add(Ink::Line(Ink::Curve(path), width, Color::Bytes(48, 36, 34), 1, 0.3f));
    if (depth == 0) {
        AddBlossoms(path[3], 25 * size, 12, 8.5f * size);
        AddBlossoms(path[2], 15 * size, 5, 7 * size);
        return;
    }
    // The branches turn to opposite sides, by 34 to 54 and 26 to 46 degrees. Their seeds differ
    // from each other, for example 16 and 17 for seed 5, so that they don't look alike.
    AddTwig(path[2], direction + 34 + 20 * Ink::SeededRandom(seed, 8), length * 0.66f, width * 0.55f, depth - 1,
            seed * 3 + 1, size);
    AddTwig(path[3], direction - 26 - 20 * Ink::SeededRandom(seed, 9), length * 0.62f, width * 0.5f, depth - 1,
            seed * 3 + 2, size);
    if (Ink::SeededRandom(seed, 10) < 0.7f) AddBlossoms(path[1], 17 * size, 6, 7.5f * size);
}

void PeachTree::AddBlossoms(glm::vec2 position, float radius, int count, float size) {
    if (m_isPositionOccupied && m_isPositionOccupied(position)) return;
    Ink::AddMist(m_hazeMesh, position, {46, 36}, Color::Bytes(244, 170, 168, 46));
    // m_blossomCount isn't reset, so no two clusters of the tree repeat the same arrangement.
    for (int i = 0; i < count; ++i, ++m_blossomCount) {
        // The exponent draws blossoms towards the middle: a random value of 0.5 lies at 62% of the
        // radius, where an even spread would need 71%.
        const float distance = radius * std::pow(Ink::SeededRandom(101, m_blossomCount), 0.7f);
        const glm::vec2 blossomPosition =
            position + distance * DirectionOf(360 * Ink::SeededRandom(102, m_blossomCount)) * glm::vec2(1.15f, 0.8f);
        // The limit keeps the index valid even if the random value is 1.
        const Color pink = Pinks[std::min<size_t>(4, static_cast<size_t>(Ink::SeededRandom(103, m_blossomCount) * 5))];
        const bool isBehind = Ink::SeededRandom(104, m_blossomCount) < 0.4f;
        AddBlossom(isBehind ? m_backBlossomMesh : m_frontBlossomMesh, blossomPosition,
                   size * (0.6f + 0.7f * Ink::SeededRandom(105, m_blossomCount)),
                   isBehind ? Color::Mix(pink, Color::Bytes(206, 112, 118), 0.4f) : pink, m_blossomCount);
    }
}

// The order puts the wood between the two layers of blossoms, so that branches seem to run through
// them.
void PeachTree::Draw(Painter& painter) const {
    for (const Mesh* mesh : {&m_hazeMesh, &m_backBlossomMesh, &m_woodMesh, &m_frontBlossomMesh}) painter.Draw(*mesh);
}

Mesh PaintPetals(int count, glm::vec2 areaMin, glm::vec2 areaMax, int seed, float size) {
    Mesh mesh;
    for (int i = 0; i < count; ++i) {
        // Uses the random sequences from seed to seed + 3, so calls with closer seeds would share
        // some of them.
        const glm::vec2 position =
            glm::mix(areaMin, areaMax, glm::vec2(Ink::SeededRandom(seed, i), Ink::SeededRandom(seed + 1, i)));
        AddPetal(mesh, position, size * (2.5f + 3 * Ink::SeededRandom(seed + 2, i)),
                 360 * Ink::SeededRandom(seed + 3, i), Pinks[static_cast<size_t>(i) % Pinks.size()]);
    }
    return mesh;
}

void DrawFallingPetals(Painter& painter, int count, int seed, float time) {
    Mesh mesh;
    for (int i = 0; i < count; ++i) {
        // A petal falls for about 11 to 20 seconds and starts at a random point of its cycle, so
        // the petals don't fall as a row.
        const float speed = 0.05f + 0.04f * Ink::SeededRandom(seed, i),
                    elapsedCycles = Ink::SeededRandom(seed + 1, i) + time * speed;
        // The fractional part restarts the fall without any stored state. At progress 0.5 a petal
        // is at y = 30, halfway from 380 to -320.
        const float progress = elapsedCycles - std::floor(elapsedCycles);
        const float xFraction =
            Ink::SeededRandom(seed + 2, i) + 0.12f * progress + 0.03f * Ink::Wave(seed + i, progress * 7);
        const glm::vec2 position(1340 * (xFraction - std::floor(xFraction)) - 670, 380 - 700 * progress);
        // Fades out during the last sixth of the fall, so the jump back to the top isn't seen;
        // progress 0.9 gives 0.6.
        const float opacity = std::min(1.0f, (1 - progress) * 6);
        AddPetal(mesh, position, 4 + 3 * Ink::SeededRandom(seed + 3, i), 360 * Ink::Wave(seed + 50 + i, progress * 5),
                 Pinks[1 + static_cast<size_t>(i) % 3].Faded(opacity));
    }
    painter.Draw(mesh);
}

// --- Meadow

namespace {

// A row of distant trees from the given x to the right, drawn as clouds of blossoms.
Mesh PaintOrchard(float baseY, int seed, float left = -650, int count = 13) {
    Mesh mesh;
    const Color trunkColor = Color::Bytes(96, 74, 68, 120);
    for (int i = 0; i < count; ++i) {
        // The trees stand 100 units apart with a random shift of up to 60, so neighbours keep at
        // least 40 units between them.
        const glm::vec2 basePoint(left + 100 * (static_cast<float>(i) + 0.6f * Ink::SeededRandom(seed, i)),
                                  baseY - 24 * Ink::SeededRandom(seed + 1, i));
        mesh.Add(Ink::Line({basePoint + glm::vec2(0, -26), basePoint + glm::vec2(4, 14)}, 6, trunkColor, 1, 0.5f));
        mesh.Add(Ink::Line({basePoint, basePoint + glm::vec2(18, 22)}, 3, trunkColor, 1, 0.4f));
        const float size = 0.8f + 0.5f * Ink::SeededRandom(seed + 2, i);
        Ink::AddMist(mesh, basePoint + glm::vec2(0, 22), glm::vec2(66, 30) * size, Color::Bytes(238, 158, 156, 210));
        Ink::AddMist(mesh, basePoint + glm::vec2(16, 32), glm::vec2(44, 22) * size, Color::Bytes(252, 208, 200, 210));
        Ink::AddMist(mesh, basePoint + glm::vec2(-26, 28), glm::vec2(34, 16) * size, Color::Bytes(246, 184, 178, 190));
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
    // An empty mesh marks a seed that hasn't been drawn yet; its meadow is then painted once and
    // kept.
    if (meadow.mesh.IsEmpty()) {
        meadow.hills.seed = seed;
        meadow.mesh =
            Ink::FullScreenGradient({{10, Color::Bytes(224, 214, 176, 0)}, {-360, Color::Bytes(196, 188, 138, 200)}});
        meadow.mesh.Add(PaintOrchard(20, seed + 40));
        Ink::AddMist(meadow.mesh, {0, -170}, {700, 130}, Color::Bytes(246, 196, 186, 130));
        meadow.mesh.Add(PaintPetals(110, {-640, -350}, {640, -222}, seed + 60));
        meadow.mesh.Add(PaintPetals(60, {-640, -150}, {640, -70}, seed + 70));
        // The part that only long phones and tablets show.
        constexpr glm::vec2 HalfScreen = Screen::MaxSize / 2.0f;
        for (const float side : {-1.0f, 1.0f}) {
            // Continues the spacing of the main row with two trees on each side, starting one step
            // after its end and two steps before its beginning.
            meadow.mesh.Add(PaintOrchard(20, seed + 42, side < 0 ? -850 : 650, 2));
            Ink::AddMist(meadow.mesh, {side * 880, -170}, {300, 130}, Color::Bytes(246, 196, 186, 130));
            // Both sides use the same seed, so their petals lie in mirrored places.
            meadow.mesh.Add(PaintPetals(26, {side * 640, -350}, {side * HalfScreen.x, -80}, seed + 80));
        }
        meadow.mesh.Add(PaintPetals(80, {-640, -HalfScreen.y}, {640, -360}, seed + 90));
    }
    // The hills come first, since the mesh holds translucent mist and the plants that stand on
    // them.
    meadow.hills.Draw(painter);
    painter.Draw(meadow.mesh);
}

// --- Flags

namespace {

Mesh PaintFlagCloth(glm::vec2 size, Color clothColor, int seed) {
    constexpr int Rows = 22, Columns = 10, TornStrips = 6;
    const float phase = 1.7f * static_cast<float>(seed);
    const auto pointAt = [&](float x, float t) {  // x along the cloth from the pole, t down from the upper edge
        // Each displacement is multiplied by x, so the cloth hangs straight at the pole and waves
        // more towards its free end, by up to 7 units sideways and 8 vertically.
        return glm::vec2(x * size.x * (1 - 0.05f * std::sin(t * Pi)) + 7 * x * std::sin(t * 5 + phase),
                         -t * size.y - 8 * x * std::sin(x * 2.4f + phase));
    };
    const auto colorAt = [&](float x, float t) {
        const float fold = 0.6f * std::sin(x * 6.4f + phase + t * 1.8f) * (0.3f + 0.7f * x);
        return Color::Mix(clothColor, fold > 0 ? Ink::Lightened(clothColor, 0.35f) : Ink::Darkened(clothColor, 0.6f),
                          std::abs(fold));
    };
    Mesh mesh;
    for (int i = 0; i < TornStrips; ++i) {  // the flag's free end is torn
        const float from = static_cast<float>(i) / TornStrips, to = static_cast<float>(i + 1) / TornStrips;
        // The strips start at 0.97 instead of 1 and are added before the cloth, which therefore
        // covers their base and leaves no gap.
        const glm::vec2 upperCorner = pointAt(0.97f, from), lowerCorner = pointAt(0.97f, to);
        const glm::vec2 tip = (upperCorner + lowerCorner) / 2.0f + glm::vec2(16 + 8 * Ink::SeededRandom(seed, i), -4);
        mesh.Add(Ink::Shape(Ink::Polyline{upperCorner, tip, lowerCorner},
                            std::array{colorAt(1, from), Ink::Darkened(clothColor, 0.25f), colorAt(1, to)}));
        mesh.Add(Ink::Line({upperCorner, tip, lowerCorner}, 2.2f, HemColor));
    }
    // Read after the strips were added, since their vertices come first and shift the indices of
    // the grid.
    const int firstVertex = static_cast<int>(mesh.points.size());
    for (int row = 0; row <= Rows; ++row) {
        for (int column = 0; column <= Columns; ++column) {
            const float x = static_cast<float>(column) / Columns, t = static_cast<float>(row) / Rows;
            mesh.Add(pointAt(x, t), colorAt(x, t));
            const int vertex = firstVertex + row * (Columns + 1) + column;
            // A row has Columns + 1 = 11 vertices, so vertex - 12 is the upper left neighbour and
            // vertex - 11 the upper one. The first row and column have no such neighbours.
            if (row && column) mesh.AddQuad(vertex - Columns - 2, vertex - Columns - 1, vertex, vertex - 1);
        }
    }
    for (const float t : {0.0f, 1.0f}) {
        Ink::Polyline edgePath;
        for (int i = 0; i <= 16; ++i) edgePath.push_back(pointAt(static_cast<float>(i) / 16, t));
        mesh.Add(Ink::Line(edgePath, 4.6f, HemColor));
    }
    return mesh;
}

}  // namespace

void DrawCloth(Painter& painter, glm::vec2 size, Color clothColor, int seed, Color tint) {
    static std::map<std::tuple<float, float, float, float, float, float, int>, Mesh> meshes;
    // Limits the variants of a size and colour to six for seeds from 0 up: 14 looks like 2. The
    // meshes are kept, so passing effects belong in tint, which isn't part of the key.
    seed %= 6;
    Mesh& mesh = meshes[{size.x, size.y, clothColor.r, clothColor.g, clothColor.b, clothColor.a, seed}];
    if (mesh.IsEmpty()) mesh = PaintFlagCloth(size, clothColor, seed);
    painter.Draw(mesh, tint);
}

void DrawPole(Painter& painter, glm::vec2 basePoint, float height, float width) {
    const glm::vec2 top = basePoint + glm::vec2(0, height), highlightOffset(-width * 0.2f, 0);
    painter.Ellipse(basePoint, {width * 4, width}, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
    painter.Line(basePoint, top, width, width * 0.8f, Color::Bytes(62, 42, 34));
    painter.Line(basePoint + highlightOffset, top + highlightOffset, width * 0.3f, width * 0.25f,
                 Color::Bytes(158, 116, 84, 190));
    // The tip has a fixed size and reaches 26 units above height, whatever the width of the pole.
    painter.Fan(
        std::array{top + glm::vec2(0, 26), top + glm::vec2(7, 6), top + glm::vec2(0, -4), top + glm::vec2(-7, 6)},
        std::array{Color::Bytes(255, 236, 180), Color::Bytes(206, 150, 62), Color::Bytes(180, 120, 44),
                   Color::Bytes(244, 206, 120)});
}

void DrawEmptySlot(Painter& painter, glm::vec2 position, glm::vec2 radii) {
    painter.Ellipse(position, radii * 1.9f, Color::Bytes(255, 206, 96, 230), Color::Bytes(255, 206, 96, 0));
    // The pale ring is drawn over this wider one, which stays visible as its dark outer edge.
    painter.Ring(position, radii + 1.0f, 5, Color::Bytes(188, 128, 40));
    painter.Ring(position, radii, 3, Color::Bytes(255, 234, 164));
}

}  // namespace Garden
