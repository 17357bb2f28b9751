/*
 * Paints the props of scenes, from planks, stalls and food to coins, metal seals and cloth. Shapes
 * that don't change are built as meshes at their first use and kept in static variables or, where
 * size or colour varies, in static maps. The remaining parts are painted on each call, with
 * movement derived from the time that the caller passes. Parts are painted from back to front, so
 * the order of the calls decides what covers what. The maps have no lock, so drawing has to stay
 * on one thread.
 */
#include "platform/ui/Decor.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <map>
#include <tuple>

#include "platform/base/Numbers.h"
#include "platform/ui/Screen.h"

namespace Decor {

using Ink::Darkened, Ink::Lightened, Ink::Polyline;

// --- Wooden objects

namespace {

// Works with one coordinate across the grain and one along it, and swaps them at the end for a
// horizontal plank.
Mesh PaintGrain(glm::vec2 size, Color color, int seed, bool isUpright) {
    const float widthAcross = isUpright ? size.x : size.y, grainLength = isUpright ? size.y : size.x;
    // One line per 15 units and at least one, so the divisions below never meet a zero: a width of
    // 100 gives 7 lines.
    const int lineCount = static_cast<int>(widthAcross / 15) + 1;
    Mesh grain;
    for (int i = 0; i < lineCount; ++i) {
        const float lineFraction =
            (static_cast<float>(i) + 0.2f + 0.6f * Ink::SeededRandom(seed, i)) / static_cast<float>(lineCount);
        const float from = -0.46f + 0.25f * Ink::SeededRandom(seed + 1, i),
                    to = 0.46f - 0.25f * Ink::SeededRandom(seed + 2, i);
        Polyline path;
        for (int k = 0; k <= 10; ++k) {
            const float alongFraction = glm::mix(from, to, static_cast<float>(k) / 10);
            // The integer division i / 3 gives three neighbouring lines the same wave, so they
            // bend together.
            const glm::vec2 point(
                (lineFraction - 0.5f) * widthAcross * 0.9f + 3 * Ink::Wave(seed + 3 + i / 3, alongFraction * 3),
                alongFraction * grainLength);
            path.push_back(isUpright ? point : glm::vec2(point.y, point.x));
        }
        grain.Add(Ink::Line(path, 1.6f, color, 0.3f, 0.3f));
    }
    return grain;
}

}  // namespace

void DrawPlank(Painter& painter, glm::vec2 size, const WoodColors& woodColors, int seed, bool isVertical) {
    // The key holds all inputs of PaintGrain. Entries aren't removed, so each new combination,
    // such as each size of a growing plank, keeps another mesh.
    static std::map<std::tuple<float, float, float, float, float, float, int, bool>, Mesh> grainMeshes;
    const Color& color = woodColors.grain;
    // The subscript inserts an empty mesh for a new key, and IsEmpty then tells that it still has
    // to be painted.
    Mesh& grain = grainMeshes[{size.x, size.y, color.r, color.g, color.b, color.a, seed, isVertical}];
    if (grain.IsEmpty()) grain = PaintGrain(size, woodColors.grain, seed, isVertical);
    const float radius = std::min(12.0f, std::min(size.x, size.y) * 0.1f);
    // The same box shifted to the lower left remains visible as the thickness of the plank.
    painter.Box({-3, -4}, size, radius, woodColors.side);
    painter.Box({0, 0}, size, radius, woodColors.light, woodColors.dark);
    painter.Draw(grain);
}

void DrawHangingBoard(Painter& painter, glm::vec2 position, glm::vec2 size, float ceilingY) {
    for (const float side : {-0.36f, 0.36f}) {
        const glm::vec2 hook = position + glm::vec2(side * size.x, size.y / 2);
        // The cords are drawn before the Push below, so ceilingY is in the caller's coordinates,
        // like position.
        DrawCord(painter, hook, {hook.x, ceilingY});
    }
    painter.Push(position);
    painter.Shadow({4, -6}, size, 8, 10, Ink::Black.Faded(0.5f));
    DrawPlank(painter, size, Lacquer, 3);
    painter.Frame({0, 0}, size - 10.0f, 5, 1.4f, Ink::Gold.Faded(0.8f));
    painter.Pop();
}

void DrawCord(Painter& painter, glm::vec2 from, glm::vec2 to, float width, Color color) {
    // The highlight is shifted to the left whatever the cord's direction, so the round look suits
    // upright cords: at width 10 it is 5 wide and 2 from the centre.
    const glm::vec2 highlightOffset(-width * 0.2f, 0);
    painter.Line(from, to, width, width, Darkened(color, 0.25f));
    painter.Line(from + highlightOffset, to + highlightOffset, width * 0.5f, width * 0.5f, Lightened(color, 0.15f));
}

void DrawTable(Painter& painter, glm::vec2 position, glm::vec2 size, Color clothColor) {
    const float half = size.x / 2;
    painter.Ellipse(position - glm::vec2(0, size.y * 1.15f), size * glm::vec2(0.6f, 0.3f), Ink::Black.WithAlpha(0.3f),
                    Ink::Black.WithAlpha(0));
    for (const float side : {-0.86f, 0.86f}) {
        // The legs come before the cloth, which then hides their upper half.
        const glm::vec2 leg = position + glm::vec2(side * half, 0);
        painter.Line(leg, leg - glm::vec2(0, size.y * 1.1f), 9, 7, Color::Bytes(70, 44, 34));
    }
    // Here x counts half widths and y heights, from the middle of the front edge. For a table of
    // 200 x 100, (1, -0.55) is 100 to the right and 55 down.
    const auto pointAt = [&](float x, float y) { return position + glm::vec2(x * half, y * size.y); };
    const Color frontColor = Darkened(clothColor, 0.18f), lowerColor = Darkened(clothColor, 0.38f),
                farColor = Lightened(clothColor, 0.2f);
    painter.Fan(std::array{pointAt(-1, 0), pointAt(1, 0), pointAt(1, -0.55f), pointAt(-1, -0.55f)},
                std::array{frontColor, frontColor, lowerColor, lowerColor});
    painter.Fan(std::array{pointAt(-0.9f, 0.42f), pointAt(0.9f, 0.42f), pointAt(1, 0), pointAt(-1, 0)},
                std::array{farColor, farColor, clothColor, clothColor});
    // A light edge over the line where the front and the top of the cloth meet.
    painter.Line(pointAt(-1, 0), pointAt(1, 0), 2.5f, 2.5f, Lightened(clothColor, 0.4f));
}

// position is the middle of the front edge; the edge at the wall lies size.y above it. stripCount
// must be positive.
void DrawAwning(Painter& painter, glm::vec2 position, glm::vec2 size, int stripCount, float time, Color clothColor) {
    constexpr float MaxWidth = 1500;  // wider awnings narrow towards the wall by the same ratio as one of this width
    // At 416 x 62 the scale is 1 - 86.8 / 416 = 0.79. It stays positive as long as the height is
    // below the width, or MaxWidth if that is smaller, divided by 1.4.
    const float stripWidth = size.x / static_cast<float>(stripCount),
                wallScale = 1 - 1.4f * size.y / std::min(size.x, MaxWidth);
    for (int i = 0; i < stripCount; ++i) {
        // An odd stripCount gives both outer strips the cloth colour.
        const Color stripColor = i % 2 ? Color::Bytes(250, 240, 218) : clothColor;
        const Color lowerColor = Darkened(stripColor, 0.16f), dark = Darkened(stripColor, 0.26f);
        const float x = stripWidth * static_cast<float>(i) - size.x / 2, nextX = x + stripWidth;
        painter.Fan(
            std::array{position + glm::vec2(x * wallScale, size.y), position + glm::vec2(nextX * wallScale, size.y),
                       position + glm::vec2(nextX, 0), position + glm::vec2(x, 0)},
            std::array{stripColor, stripColor, lowerColor, lowerColor});
        std::array<glm::vec2, 9> hemPoints;
        std::array<Color, 9> colors;
        // The strip's index selects the wave, so the hems don't move in step.
        const float hemDepth = 0.3f * size.y + 1.5f * Ink::Wave(i, time * 0.7f);
        for (size_t k = 0; k < hemPoints.size(); ++k) {
            // The sag is 0 at both ends of the strip and 1 at the middle point, k = 4. There the
            // hem is deepest, 18.6 for a height of 62 before the movement is added.
            const float fraction = static_cast<float>(k) / (hemPoints.size() - 1), sag = std::sin(Pi * fraction);
            // The hem starts 0.5 above the strip's lower edge, so the two overlap without a seam.
            hemPoints[k] = position + glm::vec2(x + stripWidth * fraction, 0.5f - hemDepth * sag);
            colors[k] = Color::Mix(lowerColor, dark, sag);
        }
        painter.Fan(hemPoints, colors);
    }
}

// basePoint is where the gourd stands: the lower body has its centre at 0.3 and a radius of 0.3,
// so it ends at 0. The red cord lies at the waist, where the bodies overlap.
static void DrawGourd(Painter& painter, glm::vec2 basePoint, float size) {
    constexpr Color Light = Color::Bytes(236, 190, 136), Dark = Color::Bytes(172, 118, 62);
    const auto pointAt = [&](float x, float y) { return basePoint + size * glm::vec2(x, y); };
    painter.Ellipse(pointAt(0, 0.3f), glm::vec2(size * 0.3f), Light, Dark);
    painter.Ellipse(pointAt(0, 0.72f), glm::vec2(size * 0.2f), Light, Dark);
    painter.Line(pointAt(0, 0.88f), pointAt(0.05f, 1.06f), size * 0.1f, size * 0.08f, Color::Bytes(92, 62, 40));
    painter.Line(pointAt(-0.16f, 0.54f), pointAt(0.16f, 0.54f), size * 0.08f, size * 0.08f, Ink::Red);
}

static void DrawClothRoll(Painter& painter, glm::vec2 position, glm::vec2 size, Color color) {
    // The visible end is at the left, its centre 0.4 heights inside the edge. It is drawn after
    // the roll and covers it.
    const glm::vec2 endCenter = position - glm::vec2(size.x / 2 - size.y * 0.4f, 0);
    painter.Box(position, size, size.y * 0.46f, Lightened(color, 0.22f), Darkened(color, 0.35f));
    painter.Ellipse(endCenter, glm::vec2(0.34f, 0.46f) * size.y, Lightened(color, 0.45f), Lightened(color, 0.1f));
    painter.Ring(endCenter, glm::vec2(size.y * 0.2f), 1.6f, Darkened(color, 0.3f));
}

// The front of a merchant's counter: boards with a cloth over them.
static Mesh MakeCounter(Color clothColor) {
    constexpr Color HemColor = Color::Bytes(232, 190, 100), SeamColor = Color::Bytes(64, 40, 30, 120);
    constexpr float CounterHalfWidth = 184, CounterBottomY = -120;
    Mesh mesh;
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * 162;
        mesh.Add(Ink::Gradient({{x - 9, CounterBottomY},
                                {x + 9, CounterBottomY},
                                {x + 9, CounterBottomY - 38},
                                {x - 9, CounterBottomY - 38}},
                               Color::Bytes(98, 64, 44), Color::Bytes(60, 40, 30)));
    }
    // The top narrows from 184 to 158 on each side towards the back, so the counter is seen
    // slightly from above.
    mesh.Add(Ink::Gradient({{-158, 26}, {158, 26}, {CounterHalfWidth, -8}, {-CounterHalfWidth, -8}},
                           Color::Bytes(112, 74, 50), Color::Bytes(158, 110, 74)));
    mesh.Add(Ink::Gradient({{-CounterHalfWidth, -8},
                            {CounterHalfWidth, -8},
                            {CounterHalfWidth, CounterBottomY},
                            {-CounterHalfWidth, CounterBottomY}},
                           Color::Bytes(142, 98, 66), Color::Bytes(86, 56, 40)));
    mesh.Add(Ink::StraightLine({-CounterHalfWidth, -9}, {CounterHalfWidth, -9}, 3, Color::Bytes(196, 146, 104)));
    // Seams lie at -122.7, -61.4, -0.1, 61.2 and 122.5, which makes six boards. The limit stops
    // the loop before a sixth seam at 183.8, right at the edge.
    for (float x = -CounterHalfWidth + 61.3f; x < CounterHalfWidth - 20; x += 61.3f)
        mesh.Add(Ink::StraightLine({x, -14}, {x, CounterBottomY}, 1.4f, SeamColor));
    const Polyline drapeOutline{{-84, -8}, {-80, -74}, {0, -100}, {80, -74}, {84, -8}};
    // The shadow of the drape is the same outline, shifted and painted before the drape.
    mesh.Add(Ink::Translated(Ink::Shape(drapeOutline, Ink::Black.WithAlpha(0.28f)), {3, -5}));
    mesh.Add(Ink::Gradient(drapeOutline, Lightened(clothColor, 0.08f), Darkened(clothColor, 0.12f)));
    mesh.Add(Ink::Line(drapeOutline, 3, HemColor));
    mesh.Add(Ink::Line({{-72, -10}, {-69, -67}, {0, -88}, {69, -67}, {72, -10}}, 1.2f, HemColor.Faded(0.7f)));
    return mesh;
}

// All parts use the fixed units of the counter. Push applies position and scale, so one mesh per
// cloth colour serves stalls of different sizes.
void DrawStall(Painter& painter, glm::vec2 position, float scale, Color clothColor, float time) {
    static std::map<std::tuple<float, float, float>, Mesh> counterMeshes;
    Mesh& counter = counterMeshes[{clothColor.r, clothColor.g, clothColor.b}];
    if (counter.IsEmpty()) counter = MakeCounter(clothColor);
    constexpr float EavesY = 254;
    painter.Push(position, 0, glm::vec2(scale));
    painter.Ellipse({0, -158}, {250, 25}, Ink::Black.WithAlpha(0.5f), Ink::Black.WithAlpha(0));
    painter.Box({0, 117}, {320, 254}, 0, Color::Bytes(76, 58, 47), Color::Bytes(160, 134, 106));
    Ink::DrawLight(painter, {0, 112}, {190, 150}, Color::Bytes(255, 226, 168, 128));
    for (const float x : {-166.0f, 166.0f})
        painter.Box({x, 122}, {12, 264}, 0, Color::Bytes(140, 96, 66), Color::Bytes(84, 54, 38));
    // Two waves with different seeds and speeds move and turn the sign, so its sway doesn't look
    // mechanical.
    painter.Push({10, 100 + 1.5f * Ink::Wave(4, time * 0.5f)}, 1.2f * Ink::Wave(13, time * 0.4f));
    Ink::DrawDisc(painter, {.signColor = Ink::Jade}, 112, "商");
    painter.Pop();
    // The counter covers the lower end of the wall and posts painted so far; the goods come next,
    // since they stand on it.
    painter.Draw(counter);
    DrawJar(painter, {-138, 30}, 34);
    DrawGourd(painter, {-82, -3}, 62);
    DrawGourd(painter, {-50, -5}, 42);
    DrawClothRoll(painter, {99, 8}, {74, 23}, Ink::Indigo);
    DrawClothRoll(painter, {147, 8}, {74, 23}, Ink::Red);
    // This roll lies on the other two: its lower edge at 18.5 is just below their upper edge at
    // 19.5.
    DrawClothRoll(painter, {119, 30}, {66, 23}, Ink::Gold);
    // The shadow falls on the goods and the sign, so it follows them and precedes the awning.
    painter.Shadow({0, EavesY - 30}, {348, 34}, 8, 20, Ink::Black.WithAlpha(0.5f));
    DrawAwning(painter, {0, EavesY}, {416, 62}, 9, time, clothColor);
    // This beam covers the awning's upper edge, which lies 62 above the eaves, as the beam spans
    // 60 to 70.
    painter.Box({0, EavesY + 65}, {352, 10}, 4, Color::Bytes(124, 84, 58), Color::Bytes(76, 50, 36));
    painter.Pop();
}

// Returns a row of roof tiles between top - height and top, with the decorated ends of the tiles
// at the lower edge. The caller keeps the mesh.
Mesh PaintEaves(float left, float right, float top, float height, float size) {
    constexpr Color TileColor = Color::Bytes(84, 92, 90), Dark = Color::Bytes(46, 50, 50),
                    Highlight = Color::Bytes(136, 146, 138);
    const float edgeY = top - height, tileStep = 36 * size, halfTile = 11 * size;
    // A round tile of one row, whose upper end lies below the next row.
    const auto addTile = [&](Mesh& mesh, float x, float bottomY) {
        // Three vertices at the upper end and three at the lower form two quads with a common
        // middle column. Its lower vertex is bright and left of the centre, which makes the tile
        // look round and lit from the left.
        const int firstVertex = mesh.Add({x - halfTile, bottomY + height}, Dark);
        mesh.Add({x, bottomY + height}, Darkened(TileColor, 0.1f));
        mesh.Add({x + halfTile, bottomY + height}, Dark);
        mesh.Add({x - halfTile, bottomY}, Darkened(TileColor, 0.45f));
        mesh.Add({x - 3 * size, bottomY}, Highlight);
        mesh.Add({x + halfTile, bottomY}, Darkened(TileColor, 0.5f));
        mesh.AddQuad(firstVertex, firstVertex + 1, firstVertex + 4, firstVertex + 3);
        mesh.AddQuad(firstVertex + 1, firstVertex + 2, firstVertex + 5, firstVertex + 4);
    };
    const auto paintRowBackground = [&](float bottomY) {
        return Ink::Gradient({{left, bottomY + height}, {right, bottomY + height}, {right, bottomY}, {left, bottomY}},
                             Dark, TileColor);
    };
    Mesh mesh;
    // An exact comparison: more rows appear only if the caller passes this very value for top, as
    // a roof at the upper edge of the lowest screen does.
    if (top == Screen::MinSize.y / 2) {  // more rows, up to the edge of a higher screen
        for (float bottomY = top; bottomY < Screen::MaxSize.y / 2; bottomY += height) {
            mesh.Add(paintRowBackground(bottomY));
            // Runs one step past the right end so that no gap remains there. Between 0 and 100 at
            // size 1, tiles lie at 18, 54, 90 and 126, so callers must expect an overhang.
            for (float x = left + tileStep / 2; x < right + tileStep; x += tileStep) addTile(mesh, x, bottomY);
        }
    }
    mesh.Add(paintRowBackground(edgeY));
    for (float x = left + tileStep / 2; x < right + tileStep; x += tileStep) {
        // A leaf-shaped drip tile between two rows of round tiles.
        const glm::vec2 dripTileCenter(x + tileStep / 2, edgeY);
        // Offsets from the middle between two round tiles, for size 1.
        Polyline dripTileOutline{{-13, 5}, {13, 5}, {10, -6}, {0, -14}, {-10, -6}};
        for (glm::vec2& point : dripTileOutline) point = dripTileCenter + size * point;
        mesh.Add(Ink::Shape(dripTileOutline, Darkened(TileColor, 0.15f)));
        addTile(mesh, x, edgeY);
        // Discs from large to small, each leaving a ring of the one before. The largest, 13, is a
        // little wider than the tile's half width of 11.
        for (const auto& [radius, color] :
             {std::pair(13.0f, Dark), {11.0f, TileColor}, {8.0f, Darkened(TileColor, 0.35f)}, {4.0f, Highlight}})
            mesh.Add(Ink::Shape(Ink::EllipsePoints({x, edgeY}, glm::vec2(radius * size), 16), color));
    }
    return mesh;
}

// --- Small decorations, such as lanterns and coins

void DrawLantern(Painter& painter, glm::vec2 position, float radius, bool isLit, float cordLength) {
    const glm::vec2 up(0, radius);
    // The light comes first, so that it shines from behind the lantern.
    if (isLit) Ink::DrawLight(painter, position, glm::vec2(radius * 4.4f), Color::Bytes(255, 150, 70, 150));
    if (cordLength > 0)
        painter.Line(position + up, position + up + glm::vec2(0, cordLength), 2, 2, Color::Bytes(60, 40, 34));
    painter.Ellipse(position, {radius, radius * 1.12f}, isLit ? Color::Bytes(255, 196, 110) : Color::Bytes(120, 44, 40),
                    isLit ? Color::Bytes(206, 52, 36) : Color::Bytes(84, 30, 30));
    // Narrow rings look like the ribs of a round body: 0.02 is almost a straight line, 0.55 gives
    // one rib on either side.
    for (const float ribScale : {0.02f, 0.55f})
        painter.Ring(position, {radius * ribScale, radius * 1.1f}, 1.2f, Color::Bytes(120, 24, 20, 120));
    const Color brassColor = isLit ? Ink::Gold : Darkened(Ink::Gold, 0.4f);
    // up points along y alone, so the negative factor puts a cap below the lantern and the
    // positive one above it.
    for (const float side : {-1.08f, 1.08f})
        painter.Box(position + up * side, {radius * 0.9f, radius * 0.22f}, 2, brassColor);
    painter.Line(position - up * 1.2f, position - up * 2.0f, 3, 7, Color::Bytes(196, 50, 40));
}

void DrawJar(Painter& painter, glm::vec2 position, float radius) {
    // The jar has radius 1 and is scaled while drawing, so one mesh serves all sizes.
    static const Mesh jar = [] {
        constexpr glm::vec2 bodyOutline[] = {{-0.4f, 0.8f},    {-0.86f, 0.4f}, {-0.9f, -0.2f},
                                             {-0.56f, -0.94f}, {0, -1.02f},    {0.56f, -0.94f},
                                             {0.9f, -0.2f},    {0.86f, 0.4f},  {0.4f, 0.8f}};
        constexpr glm::vec2 clothOutline[] = {{-0.46f, 0.66f}, {-0.44f, 0.98f}, {0, 1.12f}, {0.44f, 0.98f},
                                              {0.46f, 0.66f},  {0.2f, 0.74f},   {0, 0.64f}, {-0.2f, 0.74f}};
        Mesh mesh = Ink::RadialGradient(Ink::Curve(bodyOutline), {-0.3f, 0.2f}, Color::Bytes(168, 112, 78),
                                        Color::Bytes(66, 38, 30), 0.03f);
        mesh.Add(Ink::Shape(Ink::Curve(clothOutline), Color::Bytes(190, 46, 38), 0.03f));
        return mesh;
    }();
    painter.Ellipse(position - glm::vec2(0, radius * 0.95f), glm::vec2(1.1f, 0.34f) * radius,
                    Ink::Black.WithAlpha(0.5f), Ink::Black.WithAlpha(0));
    painter.Push(position, 0, glm::vec2(radius));
    painter.Draw(jar);
    painter.Pop();
    const glm::vec2 labelPosition = position - glm::vec2(0, radius * 0.1f);
    // Turned by 45 degrees, the square label stands on its corner. Pop comes before the text, so
    // the character stays upright.
    painter.Push(labelPosition, 45);
    painter.Box({0, 0}, glm::vec2(radius * 0.86f), 2, Color::Bytes(206, 56, 44), Color::Bytes(176, 40, 34));
    painter.Pop();
    painter.Text(labelPosition, "酒", radius * 0.66f, Color::Bytes(255, 226, 170));
}

void DrawPeach(Painter& painter, glm::vec2 position, float radius) {
    static const Mesh peach = [] {
        constexpr glm::vec2 halfOutline[] = {{0, 0.62f},      {0.42f, 0.82f}, {0.9f, 0.42f},
                                             {0.78f, -0.28f}, {0.3f, -0.76f}, {0.04f, -1}};
        Polyline outline = Ink::Curve(halfOutline);
        // Mirrors the right half from its last point back to the second. The first point lies on
        // the axis and is left out, as it would occur twice. The index falls from the old end, so
        // points added here aren't mirrored again.
        for (size_t i = outline.size() - 1; i > 0; --i) outline.emplace_back(-outline[i].x, outline[i].y);
        Mesh mesh =
            Ink::RadialGradient(outline, {-0.3f, 0.25f}, Color::Bytes(255, 222, 200), Color::Bytes(220, 96, 88), 0.05f);
        for (const float side : {-1.0f, 1.0f}) {
            const Polyline leafOutline{{0, 0.58f}, {side * 0.3f, 0.9f}, {side * 0.85f, 0.98f}, {side * 0.5f, 0.62f}};
            mesh.Add(Ink::Shape(leafOutline, side < 0 ? Color::Bytes(86, 140, 104) : Color::Bytes(58, 112, 84), 0.04f));
        }
        return mesh;
    }();
    painter.Push(position, 0, glm::vec2(radius));
    painter.Draw(peach);
    // The crease is drawn inside the Push, so its coordinates and widths are fractions of the
    // radius too.
    painter.Line({0.02f, 0.56f}, {0.06f, -0.7f}, 0.07f, 0.02f, Color::Bytes(160, 44, 44, 150));
    painter.Pop();
}

void DrawSteam(Painter& painter, glm::vec2 position, float height, float time) {
    static const Mesh wisps = [] {  // wisps of steam, 100 units high
        Mesh mesh;
        for (int i = 0; i < 3; ++i) {
            Polyline path;
            for (int k = 0; k <= 5; ++k) {
                const auto level = static_cast<float>(k);
                // The wisps start around x = -15, 0 and 15, and their six points rise in steps of
                // 20. Different wave seeds give each its own shape.
                path.emplace_back(15 * static_cast<float>(i - 1) + 13 * Ink::Wave(i + 2, level * 0.8f), level * 20);
            }
            Mesh wisp = Ink::Line(Ink::Curve(path), 11, Color::Bytes(255, 252, 244), 0.5f, 1.3f);
            // Lets the steam vanish towards the top: the factor is 0.75 at the bottom, 0.45 at y =
            // 40 and 0 at 100. The clamp is for vertices outside this range.
            for (size_t n = 0; n < wisp.points.size(); ++n)
                wisp.colors[n].a *= 0.75f * std::clamp(1 - wisp.points[n].y / 100, 0.0f, 1.0f);
            mesh.Add(wisp);
        }
        return mesh;
    }();
    // The same wave turns and widens the steam, so both movements belong together. Dividing the
    // height by 100 undoes the size of the mesh.
    const float sway = Ink::Wave(7, time * 0.6f);
    painter.Push(position, 7 * sway,
                 glm::vec2(1 + 0.12f * sway, 1.05f + 0.1f * Ink::Wave(8, time * 0.8f)) * height / 100.0f);
    painter.Draw(wisps);
    painter.Pop();
}

void DrawFlame(Painter& painter, glm::vec2 wick, float height, float time) {
    // Height belongs to the stored outline, height to the caller: 72 gives a scale of 2.
    constexpr float Height = 36;
    static const Mesh flame = [] {
        constexpr glm::vec2 outerOutline[] = {{0, Height}, {9, 14}, {6, 2}, {0, -1}, {-6, 2}, {-9, 13}},
                            innerOutline[] = {{0, 22}, {4.5f, 9}, {0, 1}, {-4.5f, 9}};
        Mesh mesh = Ink::Shape(Ink::Curve(outerOutline), Color::Bytes(255, 186, 66), 1.5f);
        mesh.Add(Ink::Shape(Ink::Curve(innerOutline), Color::Bytes(255, 248, 214), 1.5f));
        return mesh;
    }();
    const float flicker = Ink::Wave(4, time * 3), scale = height / Height;
    // The wick is at the origin of the outline, so the flame leans and stretches from there while
    // its foot stays in place.
    painter.Push(wick, 4 * flicker, {scale, scale * (1 + 0.1f * flicker)});
    painter.Draw(flame);
    painter.Pop();
}

void DrawSteamer(Painter& painter, glm::vec2 position, float radius, float time) {
    constexpr Color BambooColor = Color::Bytes(206, 160, 98);
    static const Mesh bun = [] {
        Polyline outline;
        for (int i = 0; i <= 40; ++i) {
            // The angle runs from -27 to 207 degrees, a little more than half an ellipse. The two
            // points added after the loop form the flat base.
            const float angle = Pi * (1.3f * static_cast<float>(i) / 40 - 0.15f);
            outline.emplace_back(std::cos(angle) * 1.02f, std::sin(angle) * 0.82f - 0.1f);
        }
        outline.insert(outline.end(), {{-0.7f, -0.62f}, {0.7f, -0.62f}});
        Mesh mesh = Ink::RadialGradient(outline, {-0.2f, 0.3f}, Color::Bytes(255, 252, 242),
                                        Color::Bytes(226, 198, 158), 0.05f);
        for (int i = 0; i < 7; ++i) {  // folds of the bun, which meet at its top
            // Seven folds from -0.78 to 0.78. Their points are a hundred times as large as those
            // of the outline, and the factor 0.01 brings them to its scale.
            const float side = -0.78f + 0.26f * static_cast<float>(i);
            const Polyline fold{{0.02f * side, 66}, {side * 45, 50}, {side * 100, 12}};
            mesh.Add(Ink::Translated(Ink::Line(Ink::Curve(fold), 7, Color::Bytes(176, 136, 92, 150), 1, 0.15f), {0, 0},
                                     0.01f));
        }
        return mesh;
    }();
    const auto pointBelow = [&](float y) { return position - glm::vec2(0, radius * y); };
    Ink::DrawLight(painter, position, glm::vec2(radius * 2.1f), Color::Bytes(255, 200, 84));
    // The steamer is built from below: bottom, wall, bands, rim, then the dark inside. Bottom,
    // wall and rim share the half width 1.05, and the wall from 0.21 to 0.63 joins the centres of
    // both ellipses.
    painter.Ellipse(pointBelow(0.62f), glm::vec2(1.05f, 0.3f) * radius, Darkened(BambooColor, 0.45f),
                    Darkened(BambooColor, 0.45f));
    painter.Box(pointBelow(0.42f), glm::vec2(2.1f, 0.42f) * radius, 0, Lightened(BambooColor, 0.12f),
                Darkened(BambooColor, 0.25f));
    for (const float y : {0.3f, 0.58f})
        painter.Box(pointBelow(y), glm::vec2(2.1f, 0.05f) * radius, 0, Darkened(BambooColor, 0.5f).Faded(0.6f));
    painter.Ellipse(pointBelow(0.2f), glm::vec2(1.05f, 0.3f) * radius, Lightened(BambooColor, 0.25f),
                    Lightened(BambooColor, 0.1f));
    painter.Ellipse(pointBelow(0.2f), glm::vec2(0.92f, 0.23f) * radius, Darkened(BambooColor, 0.5f),
                    Darkened(BambooColor, 0.35f));
    // The bun follows the inside of the steamer, so it seems to sit in it.
    painter.Push(position + glm::vec2(0, radius * 0.22f), 0, glm::vec2(radius * 0.84f));
    painter.Draw(bun);
    painter.Pop();
    // The steam starts at 0.9 radii, just above the bun, whose top is at about 0.83.
    DrawSteam(painter, position + glm::vec2(0, radius * 0.9f), radius * 1.2f, time);
}

void DrawCoin(Painter& painter, glm::vec2 position, float radius) {
    // Half as high as wide, as a coin seen at an angle. The darker ellipse below gives it
    // thickness, and the hole is flattened as well.
    const glm::vec2 radii(radius, radius * 0.5f);
    const Color edgeColor = Darkened(Ink::Gold, 0.5f);
    painter.Ellipse(position - glm::vec2(0, radius * 0.22f), radii, edgeColor, edgeColor);
    painter.Ellipse(position, radii, Color::Bytes(248, 206, 104), Color::Bytes(212, 158, 56));
    painter.Box(position, glm::vec2(0.42f, 0.34f) * radius, 0, edgeColor);
}

void DrawCoins(Painter& painter, glm::vec2 position, int count) {
    struct Coin {
        glm::vec2 position;
        float distanceFromBaseCenter;  // distance from the centre of the heap's base; coins close to it appear first
    };
    static const std::vector<Coin> heap = [] {
        std::vector<Coin> coins;
        // Rows of 11, 9, 7, 5, 3 and 1 coins make 36. Columns are counted from the middle: row 2
        // runs from -3 to 3.
        for (int row = 0; row < 6; ++row) {
            for (int i = 0; i < 11 - 2 * row; ++i) {
                const auto column = static_cast<float>(i - 5 + row), level = static_cast<float>(row);
                // No row has more than 20 coins, so each coin has its own index and thus its own
                // random shift.
                const int coinIndex = i + 20 * row;
                coins.push_back({{column * 12 + 4 * Ink::SeededRandom(4, coinIndex) - 2,
                                  level * 9 + 3 * Ink::SeededRandom(5, coinIndex)},
                                 std::abs(column) + level * 1.9f});
            }
        }
        // Any first part of this list is a small heap. The base gets its middle coin and both
        // neighbours (0, 1, 1), then one goes on top (1.9) before the base widens (2, 2). A higher
        // count keeps the coins already there in place.
        std::ranges::stable_sort(coins, {}, &Coin::distanceFromBaseCenter);
        return coins;
    }();
    // A negative count shows nothing, and more than 36 show the full heap. This is a copy, because
    // the order of the heap must survive the sorting below.
    std::vector<Coin> visibleCoins(heap.begin(), heap.begin() + std::clamp(count, 0, static_cast<int>(heap.size())));
    // Grows with the heap: ten coins give 42. Four coins or fewer have no shadow.
    const float shadowRadius = 20 + 2.2f * static_cast<float>(visibleCoins.size());
    if (visibleCoins.size() > 4)
        painter.Ellipse(position - glm::vec2(0, 6), glm::vec2(1, 0.28f) * shadowRadius, Ink::Black.WithAlpha(0.4f),
                        Ink::Black.WithAlpha(0));
    // Sorted again for painting: lower coins first, so that higher ones cover them.
    std::ranges::stable_sort(visibleCoins, {}, [](const Coin& coin) { return coin.position.y; });
    for (const Coin& coin : visibleCoins) DrawCoin(painter, position + coin.position, 12);
}

// --- Square metal seals

namespace {

// Seal and mould are laid out in these units and scaled to the requested width, so a seal covers
// the hollow of a mould drawn with the same width.
constexpr float SealWidth = 200, HalfWidth = SealWidth / 2, CornerRadius = 15;

const Mesh& KnobMesh() {
    static const Mesh knob = [] {
        constexpr glm::vec2 outline[] = {{-52, -4}, {-48, 16}, {-26, 30}, {0, 34}, {26, 30}, {48, 16}, {52, -4}};
        Mesh mesh = Ink::Gradient(Ink::Curve(outline), Color::Bytes(255, 228, 150), Color::Bytes(184, 130, 46));
        // The highlight follows the upper curve and omits the two lowest points, which the seal's
        // face covers later.
        mesh.Add(Ink::Line(Ink::Curve(std::array{outline[1], outline[2], outline[3], outline[4], outline[5]}), 2,
                           Color::Bytes(255, 246, 206, 170)));
        return mesh;
    }();
    return knob;
}

// Reflections on the metal of a seal.
const Mesh& SheenMesh() {
    static const Mesh sheen = [] {
        // none has the colour of light, so the edges fade without a change of hue.
        constexpr Color light = Color::Bytes(255, 250, 220, 66), none = light.WithAlpha(0);
        Mesh mesh;
        // A diagonal band from the left edge to the upper one. Each end has three vertices,
        // transparent, light and transparent, so the two quads fade towards both sides.
        const int firstVertex = mesh.Add({-HalfWidth + 6, 8}, none);
        mesh.Add({-HalfWidth + 6, -40}, light);
        mesh.Add({-HalfWidth + 6, -52}, none);
        mesh.Add({8, HalfWidth - 6}, none);
        mesh.Add({40, HalfWidth - 6}, light);
        mesh.Add({52, HalfWidth - 6}, none);
        mesh.AddQuad(firstVertex, firstVertex + 1, firstVertex + 4, firstVertex + 3);
        mesh.AddQuad(firstVertex + 1, firstVertex + 2, firstVertex + 5, firstVertex + 4);
        return mesh;
    }();
    return sheen;
}

}  // namespace

// Draws around the origin. A wear of 0 leaves the metal bright; higher values darken it and weaken
// its sheen, which is gone at 1.
void DrawOfficeSeal(Painter& painter, float width, bool isLit, float wear) {
    const auto metalColor = [wear](int r, int g, int b, int a = 255) {
        return Darkened(Color::Bytes(r, g, b, a), wear);
    };
    painter.Push({0, 0}, 0, glm::vec2(width / SealWidth));
    if (isLit) Ink::DrawLight(painter, {0, 0}, glm::vec2(SealWidth), Color::Bytes(255, 206, 110, 160));
    for (const auto& [x, degrees, color] :
         {std::tuple(-13.0f, 7.0f, Ink::Red), {13.0f, -8.0f, Ink::Darkened(Ink::Red, 0.2f)}}) {
        // Both strips turn about their lower ends, in opposite directions. These ends lie 18 above
        // the seal's edge, where the knob painted later hides them.
        painter.Push({x, HalfWidth + 18}, degrees);
        painter.Box({0, 31}, {16, 62}, 3, Ink::Lightened(color, 0.12f), color);
        painter.Pop();
    }
    // Shifted to the lower right, this box remains visible as the side of the seal.
    painter.Box({9, -11}, glm::vec2(SealWidth), CornerRadius, Color::Bytes(112, 72, 26), Color::Bytes(78, 48, 18));
    painter.Push({0, HalfWidth});
    // The colours of the shared mesh are fixed, so wear is applied as a grey tint.
    painter.Draw(KnobMesh(), Darkened(Color{}, wear));
    painter.Ellipse({0, 15}, {13, 9}, Color::Bytes(96, 58, 22), Color::Bytes(150, 98, 36));
    painter.Pop();
    painter.Box({0, 0}, glm::vec2(SealWidth), CornerRadius, metalColor(250, 212, 124), metalColor(200, 146, 56));
    painter.Draw(SheenMesh(), Color{}.Faded(1 - wear));
    painter.Frame({0, 0}, glm::vec2(SealWidth - 2), CornerRadius - 1, 2, metalColor(255, 240, 190, 150));
    // The light frame lies 2 below the dark one, which makes the line look engraved.
    painter.Frame({0, -2}, glm::vec2(SealWidth - 30), 8, 3, metalColor(255, 236, 176, 170));
    painter.Frame({0, 0}, glm::vec2(SealWidth - 30), 8, 3.4f, metalColor(122, 78, 26));
    painter.Pop();
}

void DrawSealMould(Painter& painter, float width) {
    painter.Push({0, 0}, 0, glm::vec2(width / SealWidth));
    painter.Box({0, -0.5f}, {SealWidth + 4, SealWidth + 5}, CornerRadius + 1, Color::Bytes(118, 102, 88, 130),
                Color::Bytes(150, 128, 104, 150));
    painter.Box({0, 0}, glm::vec2(SealWidth), CornerRadius, Color::Bytes(10, 8, 8), Color::Bytes(32, 27, 24));
    painter.Frame({0, 0}, glm::vec2(SealWidth - 34), 8, 2.4f, Color::Bytes(84, 73, 64));
    painter.Pop();
}

// --- Background for rewards

static Mesh PaintClothMesh() {
    const Color clothColor = Color::Bytes(58, 72, 118);
    constexpr glm::vec2 controlPoints[] = {{0, 200},   {70, 120},  {206, 36},   {232, 0},    {190, -44},
                                           {84, -118}, {0, -186},  {-84, -118}, {-190, -44}, {-232, 0},
                                           {-206, 36}, {-70, 120}, {0, 200}};
    Polyline outline = Ink::Curve(controlPoints);
    // The control points end where they begin, so the curve's last point repeats its first and is
    // removed before the outline is filled.
    outline.pop_back();
    std::vector<Color> colors;
    for (const glm::vec2 point : outline) {
        // Light comes from the upper left: the left corner at x = -232 gets 0.83, the right one
        // 0.17. Each outline point needs exactly one colour, in the same order.
        const float brightness = std::clamp(0.5f + point.y / 360 - point.x / 700, 0.0f, 1.0f);
        colors.push_back(Color::Mix(Darkened(clothColor, 0.35f), Lightened(clothColor, 0.16f), brightness));
    }
    Mesh mesh = Ink::Shape(outline, colors, 1.5f);
    const auto addFold = [&](const Polyline& path) {
        mesh.Add(Ink::Line(Ink::Curve(path), 9, Darkened(clothColor, 0.5f).Faded(0.65f), 1, 0.1f));
    };
    for (const float side : {-1.0f, 1.0f}) {
        addFold({{side * 214, 4}, {side * 150, 22}, {side * 96, 60}});
        addFold({{side * 210, -6}, {side * 150, -34}, {side * 110, -70}});
    }
    // Unlike the pairs above, these two folds aren't mirrored.
    addFold({{0, 184}, {-14, 130}, {-40, 104}});
    addFold({{0, -170}, {12, -126}, {40, -100}});
    Polyline hemLine;
    // The hem is the outline shrunk towards the origin, so 200 becomes 188. Its first point is
    // repeated to close the line.
    for (const glm::vec2 point : outline) hemLine.push_back(point * 0.94f);
    hemLine.push_back(hemLine.front());
    mesh.Add(Ink::Line(hemLine, 2, Ink::Gold.Faded(0.7f)));
    return mesh;
}

void DrawCloth(Painter& painter, glm::vec2 size) {
    static const Mesh cloth = PaintClothMesh();
    // 464 x 386 is the extent of the control points, -232 to 232 and -186 to 200. The cloth is
    // stretched to the given size, separately in both directions.
    painter.Push({0, 0}, 0, size / glm::vec2(464, 386));
    painter.Ellipse({0, -150}, {230, 40}, Ink::Black.WithAlpha(0.5f), Ink::Black.WithAlpha(0));
    painter.Draw(cloth);
    painter.Pop();
}

}  // namespace Decor
