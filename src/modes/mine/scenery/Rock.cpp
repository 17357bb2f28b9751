/*
 * Paints rock and what lies in it: nuggets, resource heaps and mine timber for other scenery, and
 * two full backgrounds, the cross-section of the earth and the deep rock. Shapes get their
 * irregularity from seeds and indices instead of a running random state, so each part can be
 * painted by itself. Both backgrounds build their meshes at the first Draw and keep them, and both
 * use AddRockLayers, which takes the ground's height as a function. Within a mesh and within a
 * Draw, later shapes cover earlier ones, so the order of the calls matters.
 */
#include "modes/mine/scenery/Rock.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "platform/base/Numbers.h"
#include "platform/field/Building.h"
#include "platform/field/Props.h"
#include "platform/field/Tree.h"
#include "platform/scene/Time.h"
#include "platform/ui/Land.h"
#include "platform/ui/Screen.h"

using Ink::Polyline;

namespace {

// The main contents are laid out for the smallest screen; the larger limits serve to fill the
// margins that bigger screens show.
constexpr float EarthHalfWidth = Screen::MinSize.x / 2, EarthBottomY = -Screen::MinSize.y / 2;
constexpr float MaxEarthHalfWidth = Screen::MaxSize.x / 2,
                MinEarthBottomY = -Screen::MaxSize.y / 2;  // on the largest screen

// The richness must be 1 to 3, as it picks a line of the table; the columns are the rows of the
// heap from the floor up. Richness 3 gives 7 + 5 + 3 = 15 nuggets.
Mesh PaintGoldHeap(int richness, glm::vec2 floorCenter, float brightness, int seed) {
    constexpr int NuggetsPerRow[3][3] = {{4, 2, 0}, {5, 4, 2}, {7, 5, 3}};
    // Brightness 1 keeps the color, and 0 turns it into the brown of the surrounding rock.
    const auto dimmed = [&](Color color) { return Color::Mix(Color::Bytes(50, 38, 34), color, brightness); };
    const Color bright = dimmed(Color::Bytes(255, 228, 140)), middle = dimmed(Color::Bytes(226, 162, 56));
    const Color dark = dimmed(Color::Bytes(140, 84, 30));
    Mesh heap;
    // From the top row down, so that the lower rows overlap the upper ones.
    for (int row = 2; row >= 0; --row) {
        const int count = NuggetsPerRow[richness - 1][row];
        for (int i = 0; i < count; ++i) {
            // Centers the row: 4 nuggets lie at -1.5, -0.5, 0.5 and 1.5 steps.
            const float x = static_cast<float>(i) - 0.5f * static_cast<float>(count - 1);
            const glm::vec2 position(x * 19.5f + 4 * Ink::SeededRandom(seed + 9, i + row * 9),
                                     10 + 16 * static_cast<float>(row));
            heap.Add(Rock::PaintNugget(floorCenter + position, 13 + 5 * Ink::SeededRandom(seed + row, i),
                                       seed + i * 7 + row, bright, middle, dark));
        }
    }
    return heap;
}

Mesh PaintCrystals(int richness, glm::vec2 floorCenter, float brightness, int seed) {
    const auto dimmed = [&](Color color) { return Color::Mix(Color::Bytes(50, 38, 34), color, brightness); };
    const Color pale = dimmed(Color::Bytes(204, 248, 222)), middle = dimmed(Color::Bytes(86, 182, 150));
    const Color dark = dimmed(Color::Bytes(32, 92, 84));
    const int count = richness == 3 ? 9 : richness == 2 ? 7 : 4;
    const auto size = static_cast<float>(richness);
    Mesh heap;
    // The back row takes the even numbers and the front row the odd ones, so together they use
    // each place once. The front crystals come later, stand lower and are shorter, and so leave
    // the back ones visible.
    for (const bool isNear : {false, true}) {
        for (int i = isNear; i < count; i += 2) {
            // Runs from -1 at the left end to 1 at the right; 4 crystals stand at -1, -1/3, 1/3
            // and 1. The outer ones are lower and lean more. The count must be greater than 1 for
            // the division.
            const float across = static_cast<float>(i) / static_cast<float>(count - 1) * 2 - 1;
            const float height =
                (40 + 16 * size) * (1 - 0.5f * std::abs(across)) * (0.8f + 0.4f * Ink::SeededRandom(seed, i));
            heap.Add(Ink::PaintCrystal(floorCenter + glm::vec2(across * (14 + 13 * size), isNear ? -3 : 2),
                                       height * (isNear ? 0.66f : 1), 7.5f + size, across * 30, pale, middle, dark));
        }
    }
    return heap;
}

Mesh PaintSpring(int richness, glm::vec2 floorCenter, float brightness, int seed) {
    // The brown takes over the color's alpha, so dimming changes the shade but not the
    // transparency of the water.
    const auto dimmed = [&](Color color) {
        return Color::Mix(Color::Bytes(50, 38, 34).WithAlpha(color.a), color, brightness);
    };
    const float halfWidth = 36 + 13 * static_cast<float>(richness);
    const glm::vec2 top = floorCenter + glm::vec2(-halfWidth * 0.35f, 94 + 8 * static_cast<float>(richness));
    Mesh water;
    // One strand more than the richness, each a broad translucent band with a thin bright line on
    // it.
    for (int i = 0; i <= richness; ++i) {
        const float x = 7 * static_cast<float>(i);
        const auto waterfallPath = [&](float end) {
            return Ink::Curve(std::array{top + glm::vec2(x, 0), top + glm::vec2(x * 1.2f + 4, -40),
                                         glm::vec2(top.x + x * 1.3f + 3, floorCenter.y + end)});
        };
        water.Add(Ink::Line(waterfallPath(4), 9, dimmed(Color::Bytes(120, 172, 220, 150)), 0.4f, 1.1f));
        water.Add(Ink::Line(waterfallPath(7), 2.6f, dimmed(Color::Bytes(232, 245, 253, 220)), 0.3f, 1));
    }
    // Rim and pool come after the strands and cover their feet, so the water seems to fall in
    // behind the pool's front edge.
    const Color rimColor = Color::Bytes(38, 34, 42);
    water.Add(
        Ink::Shape(Rock::RoughOutline(floorCenter + glm::vec2(0, 3), {halfWidth + 5, 19}, 0.08f, seed + 1), rimColor));
    water.Add(Ink::RadialGradient(Rock::RoughOutline(floorCenter + glm::vec2(0, 4), {halfWidth, 15}, 0.06f, seed),
                                  floorCenter + glm::vec2(-halfWidth * 0.2f, 6), dimmed(Color::Bytes(186, 220, 246)),
                                  dimmed(Color::Bytes(56, 88, 152))));
    for (int i = 0; i < 4; ++i) {
        const auto step = static_cast<float>(i);
        water.Add(Ink::Line({floorCenter + glm::vec2(-halfWidth * 0.6f + 17 * step, 8 - 4 * step),
                             floorCenter + glm::vec2(-halfWidth * 0.2f + 20 * step, 8 - 4 * step)},
                            1.8f, Color::Bytes(240, 248, 255, 160), 0.2f, 0.2f));
    }
    return water;
}

}  // namespace

namespace Rock {

// Goes around an ellipse whose corners grow squarer with the power. With power 2 the exponent is 1
// and the shape stays an ellipse; with power 4 the point at 45 degrees moves from 0.71 to 0.84 of
// each radius. The roughness is relative to the radii.
Polyline RoughOutline(glm::vec2 middle, glm::vec2 radii, float roughness, int seed, int pointCount, float power) {
    constexpr float Turn = 2 * Pi, WaveCount = 12;
    // The power is taken of the absolute value and the sign restored afterwards, because a
    // negative base with a fractional exponent gives NaN.
    const auto roundCorner = [&](float x) { return std::copysign(std::pow(std::abs(x), 2 / power), x); };
    Polyline outline;
    for (int i = 0; i < pointCount; ++i) {
        // Stays below 1, so the first point is not repeated. Near 1 the blend below approaches
        // Wave(seed, 0), the value with which the outline starts.
        const float part = static_cast<float>(i) / static_cast<float>(pointCount);
        const glm::vec2 unitPoint(roundCorner(std::cos(Turn * part)), roundCorner(std::sin(Turn * part)));
        // blends two waves, so that the outline closes without a step
        const float wave =
            glm::mix(Ink::Wave(seed, part * WaveCount), Ink::Wave(seed, part * WaveCount - WaveCount), part);
        outline.push_back(middle + radii * unitPoint * (1 + roughness * wave));
    }
    return outline;
}

// Paints a dark base with a fan of seven facets around an off-center top. The radius must not be
// 0, or the direction of a facet could not be normalized.
Mesh PaintNugget(glm::vec2 position, float radius, int seed, Color bright, Color middle, Color dark) {
    constexpr int CornerCount = 7;
    Polyline outline;
    for (int i = 0; i < CornerCount; ++i) {
        // The random part is scaled to half a step between corners, which keeps them in order
        // around the stone.
        const float angle = 2 * Pi * (static_cast<float>(i) + 0.5f * Ink::SeededRandom(seed, i)) / CornerCount;
        const float reach = radius * (0.78f + 0.34f * Ink::SeededRandom(seed + 1, i));
        outline.push_back(position + reach * glm::vec2(1.1f * std::cos(angle), 0.88f * std::sin(angle)));
    }
    const glm::vec2 top = position + radius * glm::vec2(-0.16f + 0.2f * Ink::SeededRandom(seed, 20), 0.2f);
    Mesh stone = Ink::Shape(outline, dark);
    for (size_t i = 0; i < CornerCount; ++i) {  // a shade for each facet
        const glm::vec2 left = outline[i], right = outline[(i + 1) % CornerCount];
        // Compares the facet's outward direction with a unit vector to the upper left, where the
        // light comes from. A result of 1 gives the bright color, 0 the middle one and -1 the dark
        // one.
        const float facing = glm::dot(glm::normalize((left + right) / 2.0f - position), glm::vec2(-0.507f, 0.862f));
        const Color shade = facing > 0 ? Color::Mix(middle, bright, facing) : Color::Mix(middle, dark, -facing);
        // Each facet adds its own three vertices, since shared ones would blend the shades of
        // neighbors.
        const int first = stone.Add(top, Color::Mix(shade, bright, 0.12f));
        stone.Add(left, shade);
        stone.Add(right, shade);
        stone.AddTriangle(first, first + 1, first + 2);
    }
    return stone;
}

Mesh PaintResourceHeap(MineType type, glm::vec2 floorCenter, float brightness, int seed) {
    const int richness = GetRichness(type);
    // Springs are sorted out first, because the comparison below distinguishes only gold and
    // crystals. It relies on the order of the enum: gold types have to stand before Exp_Small.
    if (IsWaterSpring(type)) return PaintSpring(richness, floorCenter, brightness, seed);
    return type < MineType::Exp_Small ? PaintGoldHeap(richness, floorCenter, brightness, seed)
                                      : PaintCrystals(richness, floorCenter, brightness, seed);
}

// Here size.x is half the distance between the feet of the posts, and size.y the height of the
// beam. The posts lean inwards to 0.93 of that half width, and the beam reaches beyond them to
// 1.04.
void AddMineTimber(Mesh& mesh, glm::vec2 floorCenter, glm::vec2 size, Color wood) {
    const Color dark = Color::Mix(wood, Ink::Black, 0.45f);
    for (const float side : {-1.0f, 1.0f}) {
        mesh.Add(Ink::Line(
            {floorCenter + glm::vec2(side * size.x, -6), floorCenter + glm::vec2(side * size.x * 0.93f, size.y)}, 11,
            dark));
        // The lighter wood is narrower and shifted by 1 to the left, which leaves a broader dark
        // edge on the right.
        mesh.Add(Ink::Line({floorCenter + glm::vec2(side * size.x - 1, -6),
                            floorCenter + glm::vec2(side * size.x * 0.93f - 1, size.y)},
                           7, wood));
    }
    const float half = size.x * 1.04f;
    mesh.Add(Ink::Line({floorCenter + glm::vec2(-half, size.y), floorCenter + glm::vec2(half, size.y + 2)}, 13, dark));
    mesh.Add(
        Ink::Line({floorCenter + glm::vec2(-half, size.y + 1), floorCenter + glm::vec2(half, size.y + 3)}, 8, wood));
}

}  // namespace Rock

// --- Cross-section of the earth

namespace {

// Tunnels from the shaft to the rooms of this page, and out at both sides towards the neighbouring pages.
Mesh PaintTunnels() {
    constexpr Color FloorColor = Color::Bytes(60, 45, 39);
    Mesh mesh;
    // Tunnels that are dug together have no outlines where they meet.
    const auto addTunnels = [&](const std::vector<Polyline>& tunnels, float width) {
        // Each pass draws all tunnels before the next, narrower one begins: shadow, edge, floor,
        // for a width of 32 that is 44, 37 and 32. Thus the floors cover the outlines at the
        // junctions. With the loops swapped, a later tunnel's edge would cross an earlier floor.
        for (const auto& [edge, color] :
             {std::pair(12.0f, Color::Bytes(24, 18, 17, 90)), {5.0f, Rock::EdgeColor}, {0.0f, FloorColor}})
            for (const Polyline& points : tunnels) mesh.Add(Ink::Line(Ink::Curve(points), width + edge, color));
    };
    addTunnels(
        {{{-660, -70}, {-580, -40}, {-422, 12}, {-154, 26}, {0, 14}, {160, 16}, {432, 26}, {580, -40}, {660, -70}},
         {{-660, -70},
          {-576, -160},
          {-412, -228},
          {-144, -244},
          {5, -236},
          {150, -228},
          {426, -240},
          {578, -140},
          {660, -70}},
         // The parts that only long phones show.
         {{-650, -70}, {-740, -66}, {-880, -72}},
         {{650, -70}, {740, -66}, {880, -72}}},
        32);
    // The shaft has a call of its own, so its edges stay visible where it crosses the tunnels.
    addTunnels({{{0, 186}, {0, 100}, {1, -60}, {5, -240}}}, 44);
    // Starts with the color of the city's gateway and changes to that of the floor, to join the
    // gate and the shaft.
    mesh.Add(Ink::Gradient({{-23, 212}, {23, 212}, {23, 160}, {-23, 160}}, Color::Bytes(38, 30, 27), FloorColor, 0.5f));
    const Color rail = Color::Bytes(122, 90, 62), rung = Color::Bytes(138, 104, 72);
    for (const float x : {-11.0f, 11.0f}) mesh.Add(Ink::Line({{x, 210}, {x + 4, -258}}, 3.4f, rail));
    for (float y = 198; y > -254; y -= 21) mesh.Add(Ink::Line({{-11, y}, {13, y}}, 2.8f, rung));
    return mesh;
}

// Wavy layers of rock, with stones.
void AddRockLayers(Mesh& mesh, const std::function<float(float)>& surface) {
    for (int i = 0; i < 11; ++i) {
        Polyline layerLine, layerLight;
        const auto depth = static_cast<float>(i);
        for (float x = -EarthHalfWidth - 200; x <= MaxEarthHalfWidth + 30; x += 30) {
            const float wave = 9 * Ink::Wave(20 + i, (x + EarthHalfWidth) / 130);
            // The ground's shape fades with depth. Layer 0 runs 24 units below the surface, apart
            // from its wave, while for layer 10 the factor is 0 and the line lies around -452
            // whatever the surface is.
            layerLine.emplace_back(x, (surface(x) - 360) * (1 - 0.1f * depth) + 336 - 78.8f * depth - wave);
            layerLight.emplace_back(x, layerLine.back().y - 6);
        }
        mesh.Add(Ink::Line(layerLine, 2.5f + 3 * Ink::SeededRandom(9, i), Color::Bytes(28, 21, 19, 64)));
        mesh.Add(Ink::Recolored(
            Ink::PaintStroke(layerLight, {.width = 30, .wetFraction = 0.3f, .hasRoundStart = false, .seed = i + 3}),
            Color::Bytes(166, 124, 84, 24)));
    }
    const float top = surface(0) - 40;
    for (int i = 0; i < 70; ++i) {
        glm::vec2 position(-EarthHalfWidth + 2 * EarthHalfWidth * Ink::SeededRandom(41, i),
                           top + (EarthBottomY - top) * Ink::SeededRandom(42, i));
        // Stones from 46 on move to the side margins of larger screens: an x of 0 lands on the
        // edge of the smallest screen and an x of EarthHalfWidth on that of the largest.
        if (i >= 46)
            position.x = std::copysign(EarthHalfWidth, position.x) +
                         position.x * (MaxEarthHalfWidth - EarthHalfWidth) / EarthHalfWidth;
        // The last ten replace that position and fill the strip below the smallest screen, in
        // steps of 120 from -600 to 480.
        if (i >= 60)
            position = {120.0f * static_cast<float>(i - 65),
                        glm::mix(EarthBottomY, MinEarthBottomY, Ink::SeededRandom(42, i))};
        const float radius = 5 + 9 * Ink::SeededRandom(43, i);
        mesh.Add(Ink::Gradient(Rock::RoughOutline(position, {radius * 1.5f, radius * 0.8f}, 0.16f, i, 12),
                               Color::Bytes(132, 106, 84, 90), Color::Bytes(52, 40, 36, 110)));
    }
}

// A fossil dragon.
Mesh PaintFossil() {
    const Color bone = Color::Bytes(214, 186, 146, 58);
    const Polyline spine = Ink::Curve(
        Polyline{{-210, -308}, {-170, -258}, {-110, -240}, {-50, -274}, {0, -308}, {60, -292}, {88, -246}, {76, -212}});
    Mesh mesh;
    // The direction needs a neighbor on both sides, so the loop starts after the first point and
    // stops before the last.
    for (size_t i = 2; i + 1 < spine.size(); i += 2) {
        const float part = static_cast<float>(i) / static_cast<float>(spine.size());
        const glm::vec2 direction = glm::normalize(spine[i + 1] - spine[i - 1]), normal(-direction.y, direction.x);
        // Thickest in the middle of the body, with 9, and thinner towards tail and head.
        const float thickness = 3 + 6 * std::sin(Pi * (0.1f + 0.8f * part));
        mesh.Add(Ink::Line({spine[i] - direction * 3.2f, spine[i] + direction * 3.2f}, thickness, bone, 1, 0.8f));
        // Only every second vertebra carries ribs, and none near the ends. Within these limits the
        // sine for the rib length stays positive; it peaks at 26 in the middle.
        if (i % 4 != 0 || part < 0.16f || part > 0.86f) continue;
        const float ribLength = 26 * std::sin(Pi * (part - 0.1f) / 0.8f);
        for (const float side : {-1.0f, 1.0f}) {
            // The ribs bend against the direction of the spine, which runs from tail to head.
            const std::array rib{spine[i] + normal * side * 4.0f,
                                 spine[i] + normal * side * ribLength * 0.7f - direction * 3.0f,
                                 spine[i] + normal * side * ribLength - direction * 14.0f};
            mesh.Add(Ink::Line(Ink::Curve(rib), 3, bone, 1, 0.3f));
        }
    }
    const glm::vec2 headPosition = spine.back();
    // The points are given relative to the end of the spine, so the head moves along if the spine
    // is changed.
    const auto aroundHead = [&](Polyline points) {
        for (glm::vec2& point : points) point += headPosition;
        return Ink::Curve(points);
    };
    mesh.Add(Ink::Shape(
        aroundHead({{14, -6}, {18, 10}, {2, 20}, {-20, 14}, {-46, 10}, {-48, 2}, {-22, 0}, {-8, -8}, {14, -6}}), bone));
    mesh.Add(Ink::Line(aroundHead({{-2, -10}, {-24, -8}, {-42, -4}}), 5, bone, 1, 0.4f));
    for (const float x : {0.0f, 9.0f})
        mesh.Add(Ink::Line(aroundHead({{6 + x, 16}, {22 + x, 32}, {44 + x, 36}}), 4, bone, 1, 0.2f));
    mesh.Add(
        Ink::Shape(Ink::EllipsePoints(headPosition + glm::vec2(-6, 9), {4.5f, 3.5f}, 12), Color::Bytes(30, 24, 23)));
    return mesh;
}

void DrawHouse(Painter& painter, glm::vec2 floorCenter, glm::vec2 size, Color color, int storeys) {
    Building house;
    house.size = size;
    house.color = color;
    house.storeyCount = storeys;
    // Sizes are in tens of units: a house of 9.5 by 6.6 takes 95 by 66.
    painter.Push(floorCenter, 0, glm::vec2(10));
    house.Paint(painter);
    painter.Pop();
}

void DrawCity(Painter& painter) {
    constexpr glm::vec2 GatePosition{0, 208};
    const Color gatewayColor = Color::Bytes(38, 30, 27);
    // The wall's height of 2.6 becomes 24 units with this scale, so the houses, with floors at 231
    // to 233, stand at about its upper edge.
    painter.Push(GatePosition, 0, glm::vec2(9.2f));
    Props::DrawWall(painter, 27, 2.6f, Color::Bytes(186, 172, 146));
    painter.Pop();
    DrawHouse(painter, {0, 233}, {9.5f, 6.6f}, Ink::Red, 2);
    DrawHouse(painter, {-84, 231}, {6.4f, 4}, Ink::Jade, 1);
    DrawHouse(painter, {84, 231}, {6.4f, 4}, Ink::Jade, 1);
    painter.Box(GatePosition + glm::vec2(0, 7), {32, 18}, 0, gatewayColor);
    painter.Ellipse(GatePosition + glm::vec2(0, 15), {16, 8}, gatewayColor, gatewayColor);
}

}  // namespace

// With a city, the ground is levelled to 210 around the middle. The weight is 1 at x = 0, still
// 0.94 at 95, 0.37 at 190 and practically 0 at 380, so the plateau passes smoothly into the
// natural hills.
float EarthCrossSection::SurfaceY(float x) const {
    const float height = 192 - 8 * std::sin(x * 0.0075f + 5.3f) - 4 * Ink::Wave(4, (x + EarthHalfWidth) / 65);
    return hasCity ? glm::mix(height, 210.0f, std::exp(-std::pow(x / 190, 4.0f))) : height;
}

// Builds both meshes for the current hasCity. Draw calls it only while the earth is empty, so
// hasCity has to be set before the first Draw.
void EarthCrossSection::Paint() {
    struct Hill {
        float x;
        glm::vec2 size;
        int seed;
        float won;
    };
    // Both lists need the same number of hills, as the two branches must have the same array type.
    const std::array hills =
        hasCity
            ? std::array{Hill{320, {460, 100}, 3, 0.5f}, Hill{-310, {380, 58}, 5, 0.2f}, Hill{550, {300, 74}, 8, 0.2f}}
            : std::array{Hill{-380, {420, 74}, 5, 0.2f}, Hill{0, {520, 96}, 3, 0.5f}, Hill{370, {460, 110}, 12, 0.25f}};
    constexpr Color SkyColor = Color::Bytes(246, 239, 223), HorizonColor = Color::Bytes(236, 224, 200);
    constexpr float HorizonY = 170;
    m_skyAndHills = Ink::FullScreenGradient({{360, SkyColor}, {HorizonY, HorizonColor}});
    for (const Hill& hill : hills) {
        // Estimates the sky's color behind the peak from the hill's height: 100 of the 190 units
        // between horizon and upper end gives a mix of 0.53.
        const Color peakBackground = Color::Mix(HorizonColor, SkyColor, hill.size.y / (360 - HorizonY));
        m_skyAndHills.Add(Ink::Translated(
            Land::PaintOpaqueMountain(hill.size, hill.seed, hill.won, false, peakBackground, HorizonColor),
            {hill.x, HorizonY + 5}));
    }

    Polyline top;
    for (float x = -EarthHalfWidth - 212; x <= MaxEarthHalfWidth + 16; x += 16) top.emplace_back(x, SurfaceY(x));
    // One depth for each color below; the two arrays must stay equally long. The last two colors
    // are the same, so the rock no longer changes below 620.
    constexpr std::array LayerDepths{0.0f, 9.0f, 50.0f, 170.0f, 330.0f, 620.0f, 720.0f};
    constexpr std::array LayerColors{Color::Bytes(84, 96, 66), Color::Bytes(114, 86, 59), Color::Bytes(97, 70, 50),
                                     Color::Bytes(76, 55, 43), Color::Bytes(54, 41, 36),  Color::Bytes(30, 25, 24),
                                     Color::Bytes(30, 25, 24)};
    constexpr int count = LayerColors.size();
    for (size_t i = 0; i < top.size(); ++i) {
        for (size_t layer = 0; layer < LayerColors.size(); ++layer) {
            // Vertices are added column by column, so the same layer in the previous column is
            // count places back and the layer above is 1 back. Adding other vertices within these
            // loops would break the quads.
            const int vertex = m_earth.Add(top[i] - glm::vec2(0, LayerDepths[layer]), LayerColors[layer]);
            if (i > 0 && layer > 0) m_earth.AddQuad(vertex - count - 1, vertex - 1, vertex, vertex - count);
        }
    }
    AddRockLayers(m_earth, [this](float x) { return SurfaceY(x); });
    m_earth.Add(Ink::Line(top, 3.5f, Color::Bytes(52, 58, 44)));
    for (int i = 0; i < 200; ++i) {  // grass
        // The first 150 blades spread over the smallest screen; the other 50 are moved to the side
        // margins in the same way as the stones.
        const float any = -EarthHalfWidth + 2 * EarthHalfWidth * Ink::SeededRandom(51, i);
        const float x =
            i < 150 ? any
                    : std::copysign(EarthHalfWidth, any) + any * (MaxEarthHalfWidth - EarthHalfWidth) / EarthHalfWidth;
        const float bladeLean = 5 * (Ink::SeededRandom(53, i) - 0.5f);
        const glm::vec2 root(x, SurfaceY(x));
        m_earth.Add(Ink::Line({root, root + glm::vec2(bladeLean, 4 + 7 * Ink::SeededRandom(52, i))}, 2,
                              Color::Bytes(70, 84, 60), 1, 0.2f));
    }
    m_earth.Add(hasCity ? PaintTunnels() : PaintFossil());
}

void EarthCrossSection::Draw(Painter& painter) {
    // The earth is drawn last, after sky, city and trees, and hides whatever of them reaches below
    // the ground.
    if (m_earth.IsEmpty()) Paint();
    painter.Draw(m_skyAndHills);
    if (hasCity) {
        DrawCity(painter);
        for (const auto& [x, height] :
             {std::pair(-170.0f, 5.0f), {186.0f, 5.6f}, {228.0f, 3.6f}, {480.0f, 4.6f}, {-220.0f, 3.4f}}) {
            Tree tree;
            // The place serves as the seed, so each tree differs but keeps its look from frame to
            // frame.
            tree.seed = static_cast<int>(x);
            tree.height = height;
            painter.Push({x, SurfaceY(x)}, 0, glm::vec2(11));
            tree.Paint(painter);
            painter.Pop();
        }
    }
    painter.Draw(m_earth);
}

void DeepRock::Draw(Painter& painter) {
    if (m_mesh.IsEmpty()) {
        m_mesh = Ink::FullScreenGradient({{360, Color::Bytes(66, 48, 40)}, {-360, Color::Bytes(27, 22, 22)}});
        // A constant surface above the screen gives layers without hills, evenly spaced by 82.8
        // from 376 down to -452, apart from their waves.
        AddRockLayers(m_mesh, [](float) { return 400.0f; });
    }
    painter.Draw(m_mesh, Tint());
}
