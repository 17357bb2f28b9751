/*
 * Paints the night backdrop by the river, the goal lanterns over it and the fund's tower in front
 * of the moon. Helper functions turn shapes into meshes, which the Draw methods keep in static
 * variables and reuse, so that a frame only adds what depends on time, state or text. RiverNight
 * and FundTower take RiverBankY as it is, whereas GoalLantern subtracts its widget's centre from
 * it. DrawGlow and Draw of a lantern share the same centre and the same state, but only Draw
 * applies the swing.
 */
#include "city/activities/scenery/LanternStreet.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Shapes.h"

namespace {

// The houses stand on this line, the water begins at it and the reflections start just below it,
// so it can be changed in this one place.
constexpr float RiverBankY = -268;  // y of the river's far bank on the screen

// Corners go round from the lower left, and the colour runs from bottomColor up to topColor.
Mesh PaintBox(float left, float right, float bottom, float top, Color topColor, Color bottomColor) {
    return Ink::Gradient({{left, bottom}, {right, bottom}, {right, top}, {left, top}}, topColor, bottomColor);
}

// Houses on the far bank, with lights in their windows.
void AddHouses(Mesh& mesh) {
    constexpr Color WallColor = Color::Bytes(34, 30, 48), RoofColor = Color::Bytes(24, 22, 38);
    // These give the same result for the same house number, which lets the loops below pass over a
    // house twice and find it at the same size.
    const auto houseWidth = [](int i) { return 60 + 70 * Ink::SeededRandom(21, i); };
    const auto gapAfterHouse = [](int i) { return 4 + 12 * Ink::SeededRandom(25, i); };
    constexpr float MaxX = Screen::MaxSize.x / 2;
    int i = 0;
    float x = -660;
    // Finds the first house beyond the left edge by walking back from house 0, with negative
    // numbers. The next loop walks forward over the same widths and gaps, so a wider MaxX adds
    // houses at the ends and leaves the others where they are.
    while (x > -MaxX) {
        --i;
        x -= houseWidth(i) + gapAfterHouse(i);
    }
    for (; x < MaxX; ++i) {
        const float width = houseWidth(i), wallTopY = RiverBankY + 20 + 16 * Ink::SeededRandom(22, i);
        const float ridgeY = wallTopY + 15 + 10 * Ink::SeededRandom(23, i);
        mesh.Add(PaintBox(x + 8, x + width - 8, RiverBankY, wallTopY, WallColor, WallColor));
        // The outline starts at the left eave, which hangs 14 past the wall, and ends with a ridge
        // between 22 and 78 percent of the width.
        mesh.Add(Ink::Gradient({{x - 6, wallTopY + 3},
                                {x + 4, wallTopY - 2},
                                {x + width - 4, wallTopY - 2},
                                {x + width + 6, wallTopY + 3},
                                {x + width * 0.78f, ridgeY},
                                {x + width * 0.22f, ridgeY}},
                               RoofColor, RoofColor));
        for (int windowIndex = 0; windowIndex < 3; ++windowIndex) {
            // Leaves some windows dark. On a house 100 wide the three possible places are 28, 50
            // and 72 from its left side.
            if (Ink::SeededRandom(24 + windowIndex, i) < 0.4f) continue;
            const float windowX = x + width * (0.28f + 0.22f * static_cast<float>(windowIndex));
            mesh.Add(PaintBox(windowX - 4, windowX + 4, RiverBankY + 5, RiverBankY + 15, Color::Bytes(255, 206, 120),
                              Color::Bytes(236, 140, 62)));
        }
        x += width + gapAfterHouse(i);
    }
}

// The reflection of a light on the river: thin, flickering strokes.
void DrawReflection(Painter& painter, float x, float topY, glm::vec2 halfLengthRange, Color color, int seed) {
    // topY is the height of the first stroke in the painter's current coordinates, so a caller
    // inside a widget has to convert it. halfLengthRange.x is the base of the half length and y
    // scales the random part on top of it, so the second number isn't an upper limit.
    const float now = Time::RealIdleAnimationTime();
    constexpr int StrokeCount = 10;
    for (int i = 0; i < StrokeCount; ++i) {
        const float y = topY - 9.5f * static_cast<float>(i),
                    halfLength = halfLengthRange.x + halfLengthRange.y * Ink::SeededRandom(seed, i);
        // The random shift is fixed for a stroke, and the wave moves it around that place. Adding
        // i to the wave's seed keeps the strokes from moving as one block.
        const float strokeX = x + 24 * (Ink::SeededRandom(seed + 4, i) - 0.5f) + 5 * Ink::Wave(seed + i, now * 0.7f);
        const Color strokeColor = color.Faded(0.5f * (1 - static_cast<float>(i) / StrokeCount));
        painter.Line({strokeX - halfLength, y}, {strokeX, y}, 0, 5, strokeColor);
        painter.Line({strokeX, y}, {strokeX + halfLength, y}, 5, 0, strokeColor);
    }
}

constexpr float LanternHalfWidth = 66, LanternHalfHeight = 104;
constexpr float RopeY = 190;          // y on the screen of the rope that the lanterns hang from
// Follows from the widget's height of 560 and a lower edge at -360. In the widget the rope is
// therefore at 190 + 80 = 270 and the river bank at -188. Moving the widget without changing this
// would shift both against the backdrop.
constexpr float WidgetCenterY = -80;  // y of a lantern widget's centre on the screen
// The centre is at y = 126: the paper ends at 230, and the cap, hook and cord fill the 40 up to
// the rope.
constexpr glm::vec2 LanternCenter{0, RopeY - WidgetCenterY - 28 - LanternHalfHeight - 12};

// The first three colours go from the rim to the heart of the paper, the last two from the top to
// the bottom of the metal parts. The table below sets them by position.
struct LanternColors {
    Color edgeColor, sideColor, coreColor, metalColor, darkMetalColor;
};
const LanternColors& GetLanternColors(GoalLantern::State state) {
    constexpr Color edge = Color::Bytes(150, 26, 22), side = Color::Bytes(214, 62, 36);
    constexpr Color gold = Color::Bytes(240, 190, 92), bronze = Color::Bytes(140, 88, 30);
    // The entries follow the order of the states: unlit, claimable, claimed. The state is used as
    // an index without a check, so each value needs its entry.
    static constexpr std::array<LanternColors, 3> colorsByState{
        LanternColors{Color::Bytes(58, 40, 46), Color::Bytes(86, 60, 62), Color::Bytes(104, 76, 74),
                      Color::Bytes(122, 98, 78), Color::Bytes(66, 50, 46)},
        LanternColors{Color::Bytes(214, 96, 40), Color::Bytes(250, 188, 88), Color::Bytes(255, 238, 176), gold, bronze},
        LanternColors{edge, side, Color::Bytes(250, 164, 82), gold, bronze}};
    return colorsByState[static_cast<size_t>(state)];
}

Mesh PaintLantern(GoalLantern::State state) {
    const LanternColors& colors = GetLanternColors(state);
    constexpr int Columns = 20, Rows = 18;
    constexpr float QuarterTurn = Pi / 2;
    // t runs from 0 at the top to 1 at the bottom. The body is 66 to each side in the middle and
    // about 51.5 at the ends. Since the angle stays within 0.12 and 0.88 of a half turn, the sine
    // is above 0 and can take a fractional power.
    const auto halfWidthAt = [](float t) {
        return LanternHalfWidth * (0.6f + 0.4f * std::pow(std::sin(2 * QuarterTurn * (0.12f + 0.76f * t)), 0.8f));
    };
    Mesh mesh;
    for (int row = 0; row <= Rows; ++row) {
        const float t = static_cast<float>(row) / Rows;
        for (int i = 0; i <= Columns; ++i) {
            const float unitX = -1 + 2 * static_cast<float>(i) / Columns;
            // Measured from a point just below the middle. At the side of that height the distance
            // is 1, so the colour is 0.76 of the way from sideColor to edgeColor; the corners
            // would pass 1 and are held there.
            const float distanceFromCore = std::hypot(unitX, (t - 0.52f) * 1.7f);
            const Color color =
                distanceFromCore < 0.62f
                    ? Color::Mix(colors.coreColor, colors.sideColor, distanceFromCore / 0.62f)
                    : Color::Mix(colors.sideColor, colors.edgeColor, std::min(1.0f, (distanceFromCore - 0.62f) * 2));
            // The sine sets the columns closer together towards the sides, which makes the flat
            // grid look round.
            const int vertex =
                mesh.Add({halfWidthAt(t) * std::sin(unitX * QuarterTurn), LanternHalfHeight * (1 - 2 * t)}, color);
            // Joins the vertex to its left, upper and upper left neighbours, so the first row and
            // column are skipped. The offsets count back over a row of Columns + 1 vertices and
            // hold only while nothing else is added to the mesh inside these loops.
            if (row && i) mesh.AddQuad(vertex - Columns - 2, vertex - Columns - 1, vertex, vertex - 1);
        }
    }
    for (int i = -3; i <= 3; ++i) {  // ribs of the lantern
        const bool isOuterRib = std::abs(i) == 3;
        Ink::Polyline ribPath;
        for (int row = 0; row <= Rows; ++row) {
            const float t = static_cast<float>(row) / Rows;
            // Same formula as for the paper, at steps of 30 degrees, so the ribs follow its bulge
            // and the two outer ones trace its outline.
            ribPath.emplace_back(halfWidthAt(t) * std::sin(static_cast<float>(i) / 3 * QuarterTurn),
                                 LanternHalfHeight * (1 - 2 * t));
        }
        mesh.Add(Ink::Line(ribPath, isOuterRib ? 2.4f : 1.4f, colors.edgeColor.Faded(isOuterRib ? 1.0f : 0.5f)));
    }
    // Each cap reaches 2 into the paper to hide the seam.
    for (const float y : {LanternHalfHeight + 5, -LanternHalfHeight - 5})
        mesh.Add(PaintBox(-42, 42, y - 7, y + 7, colors.metalColor, colors.darkMetalColor));
    mesh.Add(PaintBox(-3, 3, LanternHalfHeight + 12, LanternHalfHeight + 20, colors.metalColor, colors.darkMetalColor));
    return mesh;
}

const Mesh& LanternMesh(GoalLantern::State state) {
    // The first call builds all three meshes, and later calls only look one up. The order has to
    // match the enum.
    static const std::array<Mesh, 3> lanternMeshes{PaintLantern(GoalLantern::State::NotReached),
                                                   PaintLantern(GoalLantern::State::Claimable),
                                                   PaintLantern(GoalLantern::State::Claimed)};
    return lanternMeshes[static_cast<size_t>(state)];
}

// Splits a text into columns, from right to left. A number takes the room of one character.
using TextColumns = std::vector<std::vector<std::string>>;
TextColumns SplitIntoColumns(const std::string& text) {
    constexpr size_t MaxColumnLength = 8;
    TextColumns columns(1);
    bool wasAscii = false;
    for (const char32_t character : Text::Characters(text)) {
        // Only these two wide marks break a column, and they aren't drawn themselves. An ASCII
        // comma stays in its run.
        if (character == U'：' || character == U'，') {
            columns.emplace_back();
            wasAscii = false;
            continue;
        }
        const bool isAscii = character < 128;
        // Starts a new cell unless this character continues an ASCII run. 登录30天 gives four cells:
        // 登, 录, 30 and 天.
        if (!isAscii || !wasAscii) columns.back().emplace_back();
        Text::Append(columns.back().back(), character);
        wasAscii = isAscii;
    }
    if (columns.size() == 1 &&
        columns[0].size() > MaxColumnLength) {  // splits a long line into two columns of equal length
        // Rounds up, so 11 cells become 6 and 5. A text that a mark has already split isn't
        // divided again, however long its columns are.
        const auto splitPosition = columns[0].begin() + static_cast<long>((columns[0].size() + 1) / 2);
        columns.emplace_back(splitPosition, columns[0].end());
        columns[0].erase(splitPosition, columns[0].end());
    }
    return columns;
}

void DrawTextColumns(Painter& painter, const TextColumns& columns, glm::vec2 center, Color color) {
    constexpr float CharacterSpacing = 1.14f, ColumnSpacing = 1.32f;
    // Starting at 1 keeps the division below defined when there is no cell at all.
    size_t maxColumnLength = 1;
    for (const auto& column : columns) maxColumnLength = std::max(maxColumnLength, column.size());
    // Shrinks the font so that the longest column stays about 186 high: 27 up to 6 cells, about
    // 23.3 for 7.
    const float fontHeight = std::min(27.0f, 186 / CharacterSpacing / static_cast<float>(maxColumnLength));
    // The first column is the rightmost. Two columns at size 27 lie 17.82 to the right and left of
    // the centre.
    float x = center.x + ColumnSpacing * fontHeight * static_cast<float>(columns.size() - 1) / 2;
    for (const auto& column : columns) {
        float y = center.y + CharacterSpacing * fontHeight * static_cast<float>(maxColumnLength - 1) / 2;
        for (const std::string& characters : column) {
            const float width = Painter::Measure(characters, fontHeight).x,
                        maxWidth = fontHeight * (columns.size() == 1 ? 3.4f : 1.3f);
            // A wide number gets a smaller font down to 13, below which it may run past maxWidth.
            // The step to the next cell doesn't change, so columns stay level with each other.
            painter.Text({x, y}, characters,
                         width > maxWidth ? std::max(13.0f, fontHeight * maxWidth / width) : fontHeight, color);
            y -= CharacterSpacing * fontHeight;
        }
        x -= ColumnSpacing * fontHeight;
    }
}

}  // namespace

void RiverNight::Draw(Painter& painter) {
    // Later parts cover earlier ones, so the sky has to come first and the houses after the hills.
    // The mesh is made on the first draw for the largest screen and doesn't depend on the current
    // size.
    static const Mesh riverTown = [] {
        Mesh mesh = Ink::FullScreenGradient({{360, Color::Bytes(26, 30, 54)}, {RiverBankY, Color::Bytes(92, 66, 78)}});
        const Color hillColor = Color::Bytes(50, 46, 70);
        mesh.Add(Ink::PaintHillRange([](float x) { return -130 + 22 * Ink::Wave(12, x / 260); }, 180, hillColor,
                                     hillColor.WithAlpha(0)));
        AddHouses(mesh);
        mesh.Add(Ink::FullScreenGradient({{RiverBankY, Color::Bytes(60, 48, 66)}, {-360, Color::Bytes(24, 24, 42)}}));
        return mesh;
    }();
    painter.Draw(riverTown);
}

void GoalLantern::DrawGlow(Painter& painter, float strength) const {
    if (state == State::NotReached) return;
    const bool isReady = state == State::Claimable;
    // Changes the size of a claimable lantern's light between 84 and 100 percent; a claimed one
    // glows steadily.
    const float pulse = 0.92f + 0.08f * std::sin(Time::RealIdleAnimationTime() * 3);
    const Color color = isReady ? Color::Bytes(255, 204, 110, 210) : Color::Bytes(255, 120, 60, 130);
    Ink::DrawLight(painter, LanternCenter, isReady ? glm::vec2(210, 230) * pulse : glm::vec2(150, 170),
                   color.Faded(strength));
}

void GoalLantern::Draw(Painter& painter) {
    constexpr float ropeY = RopeY - WidgetCenterY;
    if (state != State::NotReached) {
        // Drawn at -196 in the widget. The seed is the text's length in bytes, so lanterns whose
        // texts are equally long flicker alike.
        DrawReflection(painter, 0, RiverBankY - WidgetCenterY - 8, {16, 40},
                       state == State::Claimable ? Color::Bytes(255, 210, 120) : Color::Bytes(236, 96, 50),
                       static_cast<int>(text.size()));
    }
    constexpr Color RopeColor = Color::Bytes(40, 28, 30);
    painter.Line({-size.x / 2 - 7, ropeY}, {0, ropeY - 5}, 4, 4, RopeColor);
    painter.Line({0, ropeY - 5}, {size.x / 2 + 7, ropeY}, 4, 4, RopeColor);
    // Carries the rope on past the right edge of the screen, since no further lantern would
    // continue it.
    if (isLast) painter.Line({size.x / 2 + 7, ropeY}, {Screen::MaxSize.x, ropeY}, 4, 4, RopeColor);
    // Ends at 248, inside the hook that reaches up to 250. The cord is drawn outside the swing and
    // keeps still.
    painter.Line(LanternCenter + glm::vec2(0, LanternHalfHeight + 18), {0, ropeY - 5}, 2, 2, RopeColor);
    const float swingDegrees = 0.6f * Ink::Wave(static_cast<int>(text.size()), Time::RealIdleAnimationTime() * 0.4f);
    // Turns about the point on the rope, then moves 144 down to the lantern's centre. Mesh and
    // text are both built around that centre, and each Push needs its Pop below.
    painter.Push({0, ropeY}, swingDegrees);
    painter.Push({0, LanternCenter.y - ropeY});
    painter.Draw(LanternMesh(state));
    const TextColumns columns = SplitIntoColumns(text);
    if (state == State::Claimed) {
        constexpr std::array<glm::vec2, 6> OutlineOffsets{glm::vec2(-2, 0), {2, 0},        {0, 2},
                                                          {0, -2},          {1.4f, -1.4f}, {-1.4f, -1.4f}};
        // The copies lie up to 2 away on six sides and make a dark rim once the light text is
        // drawn over them.
        for (const glm::vec2 outlineOffset : OutlineOffsets)
            DrawTextColumns(painter, columns, outlineOffset, Color::Bytes(112, 16, 14));
    }
    constexpr std::array<Color, 3> TextColors{Color::Bytes(232, 214, 196), Color::Bytes(84, 14, 10),
                                              Color::Bytes(255, 246, 214)};
    DrawTextColumns(painter, columns, {0, 0}, TextColors[static_cast<size_t>(state)]);
    painter.Pop();
    painter.Pop();
}

// --- Tower of the growth fund

namespace {

// Shared by the tower's mesh and the gems in Draw, which have to agree on where a floor is.
constexpr float StoreyHeight = 46;

Mesh PaintTower() {
    constexpr Color RoofColor = Color::Bytes(36, 34, 54), WallColor = Color::Bytes(70, 40, 44),
                    RoofEdgeColor = Color::Bytes(206, 152, 74);
    Mesh mesh = Ink::Gradient({{-150, -8}, {150, -8}, {132, 14}, {-132, 14}}, Color::Bytes(92, 82, 92),
                              Color::Bytes(46, 42, 58));
    for (int i = 0; i < FundTower::FloorCount; ++i) {
        const auto level = static_cast<float>(i);
        // A storey's wall is 28 high and its roof starts at 26, so the two overlap. towerHalfWidth
        // goes from 92 on the lowest floor to 40 on the eleventh.
        const float floorY = 12 + StoreyHeight * level, towerHalfWidth = 92 - 5.2f * level;
        // The lamps are brightest at the bottom; the highest floor has 0.3 of the bright colour.
        const Color lampColor = Color::Mix(Color::Bytes(120, 60, 44), Color::Bytes(255, 196, 104), 1 - 0.07f * level);
        mesh.Add(
            PaintBox(-towerHalfWidth, towerHalfWidth, floorY, floorY + 28, WallColor, Ink::Darkened(WallColor, 0.3f)));
        const int windowCount = i < 6 ? 5 : 3;
        // Splits the wall evenly and fills 68 percent of each share with a window: on the lowest
        // floor 184 / 5 = 36.8, of which about 25 is lit.
        const float windowWidth = 2 * towerHalfWidth / static_cast<float>(windowCount);
        for (int windowIndex = 0; windowIndex < windowCount; ++windowIndex) {
            const float x = -towerHalfWidth + windowWidth * (static_cast<float>(windowIndex) + 0.5f);
            mesh.Add(PaintBox(x - windowWidth * 0.34f, x + windowWidth * 0.34f, floorY + 3, floorY + 24, lampColor,
                              Ink::Darkened(lampColor, 0.25f)));
        }
        mesh.Add(Ink::PaintRoof({0, floorY + 26}, towerHalfWidth + 34, 24, RoofColor, RoofEdgeColor));
    }
    // Comes to 518, where a twelfth floor would begin.
    const float spireBaseY = 12 + StoreyHeight * FundTower::FloorCount;
    mesh.Add(Ink::Gradient({{-5, spireBaseY}, {5, spireBaseY}, {2, spireBaseY + 34}, {-2, spireBaseY + 34}},
                           RoofEdgeColor, Ink::Darkened(RoofEdgeColor, 0.4f)));
    return mesh;
}

// A cut gemstone of radius 1.
const Mesh& GemstoneMesh() {
    static const Mesh gemstone = [] {
        constexpr Color white = Color::Bytes(226, 248, 240), lightJade = Color::Bytes(152, 214, 200);
        constexpr Color mediumJade = Color::Bytes(70, 150, 134), darkJade = Color::Bytes(28, 92, 88);
        // Counted from the left corner over the top to the right corner, with the lower tip as
        // number 4. The facets below refer to these numbers.
        const Ink::Polyline outline{{-1, 0.28f}, {-0.52f, 0.86f}, {0.52f, 0.86f}, {1, 0.28f}, {0, -1}};
        const glm::vec2 top(0, 0.86f), left(-0.36f, 0.28f), right(0.36f, 0.28f);
        Mesh mesh = Ink::Shape(outline, mediumJade, 0.05f);
        // Adds three new vertices for every facet, because a shared one could hold just one colour
        // and would blur the cuts.
        const auto addFacet = [&](glm::vec2 a, glm::vec2 b, glm::vec2 c, Color colorA, Color colorB, Color colorC) {
            const int firstVertex = mesh.Add(a, colorA);
            mesh.Add(b, colorB);
            mesh.Add(c, colorC);
            mesh.AddTriangle(firstVertex, firstVertex + 1, firstVertex + 2);
        };
        addFacet(outline[0], outline[1], left, lightJade, white, lightJade);
        addFacet(outline[1], top, left, white, lightJade, lightJade);
        addFacet(top, right, left, lightJade, mediumJade, lightJade);
        addFacet(top, outline[2], right, lightJade, mediumJade, mediumJade);
        addFacet(outline[2], outline[3], right, lightJade, mediumJade, darkJade);
        addFacet(outline[0], left, outline[4], mediumJade, lightJade, darkJade);
        addFacet(left, right, outline[4], white, mediumJade, mediumJade);
        addFacet(right, outline[3], outline[4], darkJade, darkJade, darkJade);
        return mesh;
    }();
    return gemstone;
}

}  // namespace

void FundTower::Draw(Painter& painter) {
    static const Mesh towerMesh = PaintTower();
    // These are screen positions, so the widget's centre has to be the centre of the screen.
    constexpr glm::vec2 MoonPosition{368, 66}, TowerBase{368, -276};
    Ink::DrawLight(painter, MoonPosition, {380, 380}, Color::Bytes(255, 236, 190, 120));
    painter.Ellipse(MoonPosition, {196, 196}, Color::Bytes(255, 246, 214), Color::Bytes(246, 226, 176));
    DrawReflection(painter, MoonPosition.x, RiverBankY - 12, {40, 70}, Color::Bytes(255, 236, 190), 31);
    painter.Push(TowerBase);
    painter.Draw(towerMesh);
    painter.Pop();
    const float now = Time::RealIdleAnimationTime();
    for (int i = 0; i < FloorCount; ++i) {
        // Grows from 7.5 on the lowest floor to 13 on the highest. The gem mesh has radius 1, so
        // this is also its scale.
        const float radius = 7.5f + 0.55f * static_cast<float>(i);
        const glm::vec2 gemPosition = TowerBase + glm::vec2(0, 26 + StoreyHeight * static_cast<float>(i));
        // The delay of 0.6 per floor makes the light wander upwards; it never falls below half.
        const float gemBrightness = 0.75f + 0.25f * std::sin(now * 2 - static_cast<float>(i) * 0.6f);
        Ink::DrawLight(painter, gemPosition, glm::vec2(radius * 2.4f),
                       Color::Bytes(150, 255, 226, 190).Faded(gemBrightness));
        painter.Push(gemPosition, 0, glm::vec2(radius));
        painter.Draw(GemstoneMesh());
        painter.Pop();
    }
}
