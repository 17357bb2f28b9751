/*
 * Paints a paved road that leads to a city gate, with heroes on both sides, and the gold-bordered
 * signs. ProjectGroundPoint turns ground coordinates into screen positions; the paving, the
 * borders, the grass and the heroes all go through it and so share one perspective. GateYard::Draw
 * builds the still scenery as meshes at its first call and keeps them. On top it draws the heroes,
 * the mark of light and the geese, unless the opacity that it carries from frame to frame has
 * dropped to 0.
 */
#include "login/accounts/scenery/GateYard.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include "app/scenes/Heroes.h"
#include "platform/field/Building.h"
#include "platform/scene/Time.h"

using namespace Countries;
using Ink::Polyline;

namespace {

constexpr auto Rgb = [](int r, int g, int b, int a = 255) { return Color::Bytes(r, g, b, a); };

// Projects a point on the ground to the screen. distance is 1 at the front edge.
glm::vec2 ProjectGroundPoint(float x, float distance) {
    // Dividing both coordinates by the distance gives the perspective. A point at x = 350 lies 266
    // below the horizon at distance 1, but at x = 175 and 133 below it at distance 2. The distance
    // must be above 0; large ones approach the horizon.
    return {x / distance, GateYard::HorizonY - 266 / distance};
}

Mesh PaintWall() {
    Mesh mesh = Ink::Gradient({{-940, 40}, {940, 40}, {940, -6}, {-940, -6}}, Rgb(176, 164, 146), Rgb(196, 180, 156));
    for (int i = -7; i < 60; ++i) {
        // The merlons are 16 wide with gaps of 12.4 and start between x = -937 and 938, which
        // matches the wall's ends at -940 and 940.
        const float x = -738 + 28.4f * static_cast<float>(i);
        mesh.Add(Ink::Gradient({{x, 50}, {x + 16, 50}, {x + 16, 38}, {x, 38}}, Rgb(168, 156, 138), Rgb(176, 164, 146)));
    }
    return mesh;
}

Mesh PaintGate() {
    constexpr Color StoneColor = Rgb(150, 140, 124), JointColor = Rgb(104, 96, 88);
    Mesh mesh = PaintWall();
    mesh.Add(Ink::Gradient({{-150, 76}, {150, 76}, {162, -10}, {-162, -10}}, StoneColor, Rgb(176, 160, 136)));
    for (int row = 1; row < 7; ++row) {
        // The gate's sides spread by 12 over a height of 86, which is about 1.7 for each row of
        // 12.3. The joints therefore follow the slanted edges.
        const float y = 76 - 12.3f * static_cast<float>(row), halfWidth = 151 + 1.7f * static_cast<float>(row);
        mesh.Add(Ink::Line({{-halfWidth, y}, {halfWidth, y}}, 1.1f, JointColor.WithAlpha(0.35f)));
        for (int i = 0; i < 12; ++i) {
            // Odd rows are shifted by about half a stone, so that upright joints don't line up.
            const float x = -140 + 25.5f * static_cast<float>(i) + (row % 2 ? 12.0f : 0.0f);
            mesh.Add(Ink::Line({{x, y}, {x, y - 12}}, 1, JointColor.WithAlpha(0.3f)));
        }
    }
    for (int i = 0; i < 11; ++i) {
        const float x = -150 + 28.6f * static_cast<float>(i);
        mesh.Add(Ink::Gradient({{x, 88}, {x + 15, 88}, {x + 15, 74}, {x, 74}}, Rgb(138, 128, 114), StoneColor));
    }
    Polyline archOutline{{-38, -10}};
    // Running from 180 to 0 degrees leads over the top from left to right and meets the two lower
    // corners at x = -38 and 38.
    for (const glm::vec2 point : Ink::EllipsePoints({0, 22}, {38, 34}, 12, 180, 0)) archOutline.push_back(point);
    archOutline.push_back({38, -10});
    Polyline frameOutline;
    // Scaling the arch gives a frame that is 38 * 0.16 = 6 wider on either side. It is drawn
    // first, so that the bright arch leaves just this border visible.
    for (const glm::vec2 point : archOutline) frameOutline.push_back(point * glm::vec2(1.16f, 1.1f));
    mesh.Add(Ink::Shape(frameOutline, JointColor));
    mesh.Add(Ink::Gradient(archOutline, Rgb(255, 214, 140), Rgb(255, 240, 200)));
    return mesh;
}

Mesh PaintGround() {
    const auto hillHeight = [](float x) {
        const float reductionBehindWall =
            40 * glm::smoothstep(400.0f, 600.0f, x);  // no hill that only fills the battlements
        return 18 + 30 * std::sin(x * 0.006f + 2.2f) + 16 * std::sin(x * 0.013f) + 4 * Ink::Wave(3, x * 0.02f) -
               reductionBehindWall;
    };
    Mesh mesh = Ink::PaintHillRange(hillHeight, 90, Rgb(110, 132, 128), Rgb(214, 190, 156));
    // Begins 10 above the horizon to cover the foot of the hills added before it.
    mesh.Add(Ink::FullScreenGradient(
        {{GateYard::HorizonY + 10, Rgb(222, 194, 152)}, {-140, Rgb(222, 194, 150)}, {-360, Rgb(176, 146, 106)}}));
    Ink::AddMist(mesh, {0, -150}, {620, 190}, Rgb(255, 232, 186, 170));
    constexpr int Rows = 15;
    constexpr float MaxDistance = 16, MinDistance = 0.66f, RoadHalfWidth = 180;
    // Shrinks the distance by a constant factor per row, from 16 at fraction 0 to 0.66 at fraction
    // 1. With 15 rows each one ends at about 0.81 of the distance at which it starts, so the rows
    // grow evenly towards the viewer.
    const auto distanceAt = [](float rowFraction) {
        return MaxDistance * std::pow(MinDistance / MaxDistance, rowFraction);
    };
    constexpr float LastRowFraction = 1 + 1.0f / Rows;  // a last row of stones that only tablets show
    for (int row = 0; row <= Rows; ++row) {             // paving stones
        // The far edge is a and the near edge is b. A row's b equals the next row's a, so the rows
        // join without a gap in the perspective.
        const float rowFraction = static_cast<float>(row) / Rows, a = distanceAt(rowFraction),
                    b = distanceAt(rowFraction + 1.0f / Rows);
        for (int i = 0; i < 4; ++i) {
            constexpr float StoneWidth = RoadHalfWidth / 2, JointWidth = 1.6f;
            // A stone takes 90 - 3.2 = 86.8 of its 90 units. The joints are measured on the ground
            // too and narrow with the distance.
            const float left = -RoadHalfWidth + StoneWidth * static_cast<float>(i) + JointWidth,
                        right = left + StoneWidth - 2 * JointWidth;
            const Color slabColor = Color::Mix(Rgb(246, 222, 178), Rgb(226, 198, 152), Ink::SeededRandom(row + 3, i));
            // Raising the near edge by 1 on the screen leaves a thin joint before the next row.
            const Polyline slabOutline{ProjectGroundPoint(left, a), ProjectGroundPoint(right, a),
                                       ProjectGroundPoint(right, b) + glm::vec2(0, 1),
                                       ProjectGroundPoint(left, b) + glm::vec2(0, 1)};
            // Far rows blend into the light colour: the first one takes it entirely, the last one
            // not at all.
            mesh.Add(Ink::Shape(slabOutline, Color::Mix(slabColor, Rgb(255, 236, 196), 1 - rowFraction)));
        }
    }
    // Relative widths of the border at its ends. It is 1 at the lower edge of a 16:9 screen.
    constexpr float MinLineWidth = 0.12f;
    // A width in perspective is linear in 1 / distance. This extends the line through 0.12 at
    // distance 16 and 1 at 0.66 to the end of the last row, at distance 0.53, where it gives about
    // 1.22.
    const float maxLineWidth = MinLineWidth + (1 - MinLineWidth) * (1 / distanceAt(LastRowFraction) - 1 / MaxDistance) /
                                                  (1 / MinDistance - 1 / MaxDistance);
    for (const float borderX : {-184.0f, 184.0f}) {
        mesh.Add(Ink::Line(
            {ProjectGroundPoint(borderX, MaxDistance), ProjectGroundPoint(borderX, distanceAt(LastRowFraction))}, 8,
            Rgb(150, 122, 88), MinLineWidth, maxLineWidth));
    }
    for (int i = 0; i < 70; ++i) {  // grass beside the road
        const float distance = 0.8f + 3.4f * Ink::SeededRandom(31, i),
                    horizontalSign = Ink::SeededRandom(32, i) < 0.5f ? -1.0f : 1.0f;
        // Starts at 230 from the middle, outside the borders at 184, so that no grass grows on the
        // road.
        const glm::vec2 basePoint =
            ProjectGroundPoint(horizontalSign * (230 + 620 * Ink::SeededRandom(33, i)), distance);
        for (const float leanDirection : {-1.0f, 0.0f, 1.0f}) {
            const glm::vec2 tip = basePoint + glm::vec2(5 * leanDirection, 13 - 3 * std::abs(leanDirection)) / distance;
            // The root keeps far blades visible: at distance 4 they are 1.1 wide, where a plain
            // division would give 0.55.
            mesh.Add(Ink::Line({basePoint, tip}, 2.2f / std::sqrt(distance), Rgb(122, 116, 74, 150), 1, 0.2f));
        }
    }
    return mesh;
}

struct HeroPosition {
    float x, distance;
    GatheredHero hero;
};
// Keep the order when adding a hero: Draw goes through the array from the start, and nearer heroes
// have to cover those behind. As an example of a place far out, x = 1500 at distance 2.1 lands at
// 714 on the screen.
constexpr HeroPosition HeroPositions[] = {
    // heroes, sorted from back to front; the outermost ones are only visible on long screens
    {-350, 5.2f, {"姜", Ink::Indigo, ShuColor}},  {350, 5.2f, {"郭", Ink::Indigo, WeiColor}},
    {-680, 4.7f, {"廖", Ink::Jade, ShuColor}},    {680, 4.7f, {"陆", Ink::Red, WuColor}},
    {-350, 3.7f, {"黄", Ink::Gold, ShuColor}},    {350, 3.7f, {"张", Ink::Gold, WeiColor}},
    {-680, 3.3f, {"周", Ink::Jade, ShuColor}},    {680, 3.3f, {"吕", Ink::Gold, WuColor}},
    {-350, 2.55f, {"诸", Ink::Red, ShuColor}},    {350, 2.55f, {"许", Ink::Gold, WeiColor}},
    {-650, 2.3f, {"庞", Ink::Indigo, ShuColor}},  {650, 2.3f, {"甘", Ink::Indigo, WuColor}},
    {-960, 2.15f, {"严", Ink::Jade, ShuColor}},   {960, 2.15f, {"黄", Ink::Gold, WuColor}},
    {-1500, 2.1f, {"马", Ink::Jade, ShuColor}},   {1500, 2.1f, {"程", Ink::Jade, WuColor}},
    {-350, 1.74f, {"赵", Ink::Red, ShuColor}},    {350, 1.74f, {"典", Ink::Gold, WeiColor}},
    {-640, 1.58f, {"马", Ink::Gold, ShuColor}},   {640, 1.58f, {"周", Ink::Jade, WuColor}},
    {-1110, 1.5f, {"魏", Ink::Indigo, ShuColor}}, {1110, 1.5f, {"太", Ink::Gold, WuColor}},
    {-350, 1.2f, {"关", Ink::Gold, ShuColor}},    {350, 1.2f, {"曹", Ink::Red, WeiColor}},
    {-910, 1.15f, {"王", Ink::Jade, ShuColor}},   {910, 1.15f, {"韩", Ink::Indigo, WuColor}},
    {-590, 1.1f, {"张", Ink::Gold, ShuColor}},    {590, 1.1f, {"孙", Ink::Red, WuColor}},
};

// A golden light on the road marks the free place, where the player's lord will stand.
void DrawPlayerMark(Painter& painter, float opacity, float time) {
    constexpr glm::vec2 MarkPosition(0, -186);
    static const Mesh lightBeam = [] {
        Mesh mesh;
        constexpr int Steps = 12;
        for (int i = 0; i <= Steps; ++i) {
            // Here x runs from -1 to 1, and intensity follows a half circle, 0 at both ends and 1
            // in the middle. It shapes the curved foot of the beam and also fades its sides.
            const float x = 2 * static_cast<float>(i) / Steps - 1, intensity = std::sqrt(std::max(0.0f, 1 - x * x));
            const glm::vec2 basePoint(x * 84, -24 * intensity);
            const int firstVertex = mesh.Add(basePoint, Rgb(255, 226, 140).WithAlpha(0.62f * intensity));
            // The upper vertex is fully transparent, so the beam fades out upwards, and x * 10
            // spreads it a little.
            mesh.Add(basePoint + glm::vec2(x * 10, 190), Rgb(255, 236, 180, 0));
            // Each step adds two vertices, so the previous pair has the indices firstVertex - 2
            // and firstVertex - 1. The first step has no previous pair to connect to.
            if (i > 0) mesh.AddQuad(firstVertex - 2, firstVertex, firstVertex + 1, firstVertex - 1);
        }
        return mesh;
    }();
    // The light pulses between 0.72 and 1 times the given opacity.
    painter.Push(MarkPosition, 0, glm::vec2(1), opacity * (0.86f + 0.14f * std::sin(time * 2.4f)));
    painter.Ellipse({0, 0}, {170, 52}, Rgb(255, 218, 120, 230), Rgb(255, 214, 120, 0));
    painter.Draw(lightBeam);
    painter.Ring({0, 0}, {86, 25}, 6, Rgb(196, 136, 40));
    painter.Ring({0, 0}, {85, 24.5f}, 3.4f, Rgb(255, 232, 160));
    painter.Pop();
}

void DrawGeese(Painter& painter, float time) {
    constexpr glm::vec2 GeesePositions[] = {{-470, 190}, {-436, 206}, {-404, 196},
                                            {-498, 172}, {-370, 184}, {-528, 152}};
    static const Mesh wings = Ink::Line(
        Ink::Curve(std::array{glm::vec2(-13, 3), glm::vec2(-6, 6), glm::vec2(0, 0), glm::vec2(6, 6), glm::vec2(13, 3)}),
        2.6f, Rgb(70, 64, 58), 0.3f, 0.3f);
    // The flock leaves beyond the right edge of the longest screen and comes back from beyond the left one.
    constexpr float MaxFlockOffset = 1400, FlightLoopLength = 1900;
    // Offsets above 1400 are drawn 1900 further left, so the flock jumps from 1400 to -500 and
    // then flies on to 0, where the loop starts again without a visible step.
    const float offset = std::fmod(time * 9, FlightLoopLength);
    for (const glm::vec2 goosePosition : GeesePositions) {
        // Adding the goose's x shifts its phase, so that the birds don't beat their wings in
        // unison.
        const float wingBeat = std::sin(time * 5 + goosePosition.x);
        // The vertical scale stays between 0.4 and 1.1; it must remain positive, or the wings
        // would turn upside down.
        painter.Push(
            goosePosition + glm::vec2(offset > MaxFlockOffset ? offset - FlightLoopLength : offset, 2 * wingBeat), 0,
            {1, 0.75f + 0.35f * wingBeat});
        painter.Draw(wings);
        painter.Pop();
    }
}

}  // namespace

void GateYard::Draw(Painter& painter) {
    static const Mesh sky =
        Ink::FullScreenGradient({{360, Rgb(248, 242, 228)}, {150, Rgb(249, 236, 212)}, {HorizonY, Rgb(248, 206, 164)}});
    static const Mesh ground = PaintGround(), gate = PaintGate();
    static const Mesh haze = [] {
        Mesh mesh;
        Ink::AddMist(mesh, {0, HorizonY - 6}, {700, 26}, Rgb(255, 234, 196, 190));
        return mesh;
    }();
    const double now = Time::RealNow();
    // The times are subtracted as doubles and only then narrowed, because a float of a large clock
    // value would lose the short step between two frames.
    const float time = Time::RealIdleAnimationTime(), elapsed = static_cast<float>(now - m_lastDrawTime);
    m_lastDrawTime = now;
    // A missing start panel counts as a visible one, so the heroes then depend on hidesHeroes
    // alone.
    const bool areHeroesVisible = !hidesHeroes && (!startPanel || startPanel->IsActive());
    // An elapsed time of 0.1 changes the opacity by 0.3. The clamp absorbs long pauses between
    // draws and ends at exactly 0, which the comparison below relies on.
    m_heroOpacity = std::clamp(m_heroOpacity + (areHeroesVisible ? elapsed : -elapsed) * 3, 0.0f, 1.0f);

    painter.Draw(sky);
    const glm::vec2 sunPosition(0, 56);
    Ink::DrawLight(painter, sunPosition, glm::vec2(460), Rgb(246, 140, 80, 130));
    painter.Ellipse(sunPosition, glm::vec2(168), Rgb(248, 152, 96), Rgb(232, 104, 64));
    painter.Draw(ground);
    // Stays open while the tower is painted, so the tower's offset is in the gate's units: 75
    // becomes 75 * 0.9 = 67.5 on the screen.
    painter.Push({0, HorizonY + 6}, 0, glm::vec2(0.9f));
    painter.Draw(gate);
    static Building gateTower;
    gateTower.size = {4.6f, 1.7f};
    gateTower.storeyCount = 1;
    gateTower.color = Ink::Red;
    painter.Push({0, 75}, 0, glm::vec2(60));  // covers the lower ends of the gaps between the merlons
    gateTower.Paint(painter);
    painter.Pop();
    painter.Pop();
    // Comes after the gate, to veil its foot and the line of the horizon.
    painter.Draw(haze);
    if (m_heroOpacity == 0) return;
    painter.Push({0, 0}, 0, glm::vec2(1), m_heroOpacity);
    for (const HeroPosition& position : HeroPositions) {
        // The size is divided by the distance like the ground, so the heroes fit the road. The
        // last argument grows with the distance and reaches its limit of 0.2 at distance 5.
        DrawHero(painter, ProjectGroundPoint(position.x, position.distance), 76 / position.distance, position.hero,
                 time, std::min(0.2f, 0.05f * (position.distance - 1)));
    }
    painter.Pop();
    DrawPlayerMark(painter, m_heroOpacity, time);
    DrawGeese(painter, time);
}

void GoldBorderedSign::Draw(Painter& painter) {
    constexpr Color ArrowColor = Rgb(250, 226, 168);
    if (hasNails) {
        for (const float relativeX : {-0.35f, 0.35f}) {
            // The nails sit 22 above the upper edge, for a sign 340 wide at x = -119 and 119. They
            // are painted after the cords and cover their upper ends.
            const glm::vec2 nailPosition(relativeX * size.x, size.y / 2 + 22);
            painter.Line(nailPosition, {nailPosition.x, size.y / 2}, 3.4f, 3.4f, Rgb(160, 36, 32));
            painter.Ellipse(nailPosition, glm::vec2(5.5f), Rgb(236, 196, 112), Rgb(140, 90, 36));
        }
        painter.Shadow({5, -8}, size, 6, 10, Ink::Black.Faded(0.5f));
    }
    if (isHighlighted) Ink::DrawGlow(painter, size, 8, 20, Rgb(255, 226, 140));
    // A box larger by 2 on each side and 3 lower shows as a dark rim, 5 deep below the sign and
    // hidden at its top.
    painter.Box({0, -3}, size + 4.0f, 7, Ink::Black.Faded(0.4f));
    painter.Box({0, 0}, size, 6, Rgb(52, 44, 39), Rgb(33, 28, 25));
    painter.Frame({0, 0}, size - 9.0f, 4, 1.4f, Ink::Gold);
    if (!hasArrow) return;
    const float x = size.x / 2 - 24;
    // The arrow points down; its centre is 24 from the right edge, so it keeps 16 clear of that
    // edge.
    painter.Fan(std::array{glm::vec2(x - 8, 5), glm::vec2(x + 8, 5), glm::vec2(x, -6)},
                std::array{ArrowColor, ArrowColor, ArrowColor});
}
