/*
 * Turns outlines, paths and a few measurements into pictures. Functions that return a Mesh either
 * hand a Polyline to Shape or PaintStroke, or add vertices row by row and join them by index;
 * there, the order of the Add calls is part of the result. The animated functions keep no state
 * between frames: a frame follows from the seed and the time passed in. Large backgrounds are laid
 * out for Screen::MaxSize, while DrawWallGradient asks for the size of the current screen.
 */
#include "platform/ui/Shapes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "platform/base/Numbers.h"
#include "platform/ui/Screen.h"

namespace Ink {

// A full turn omits the last point, which would coincide with the first. An open arc includes both
// ends: 4 steps from 0 to 180 give 5 points, 45 degrees apart. steps must be positive.
Polyline EllipsePoints(glm::vec2 center, glm::vec2 radii, int steps, float startAngle, float endAngle) {
    Polyline points;
    const bool isClosed = endAngle - startAngle >= 359.9f;
    for (int i = 0; i < steps + (isClosed ? 0 : 1); ++i) {
        const float angle =
            glm::radians(glm::mix(startAngle, endAngle, static_cast<float>(i) / static_cast<float>(steps)));
        points.push_back(center + radii * glm::vec2(std::cos(angle), std::sin(angle)));
    }
    return points;
}

// Scales before moving: with scale 2 and offset (5, 0), the point (10, 0) lands at (25, 0).
Mesh Translated(Mesh mesh, glm::vec2 offset, float scale) {
    for (glm::vec2& point : mesh.points) point = point * scale + offset;
    return mesh;
}

Mesh Recolored(Mesh mesh, Color color) {
    for (Color& shade : mesh.colors) shade = color.Faded(shade.a);
    return mesh;
}

Mesh Gradient(const Polyline& outline, Color topColor, Color bottomColor, float softEdge) {
    float top = -1e9f, bottom = 1e9f;
    for (const glm::vec2 point : outline) {
        top = std::max(top, point.y);
        bottom = std::min(bottom, point.y);
    }
    // Between heights 0 and 100, a point at 25 gets a quarter of topColor. The limit of 0.001
    // avoids a division by zero for a flat outline, which gets bottomColor.
    std::vector<Color> colors;
    for (const glm::vec2 point : outline)
        colors.push_back(Color::Mix(bottomColor, topColor, (point.y - bottom) / std::max(top - bottom, 0.001f)));
    return Shape(outline, colors, softEdge);
}

Mesh Line(const Polyline& path, float width, Color color, float startScale, float endScale) {
    return Recolored(
        PaintStroke(path, {.width = width, .wetFraction = 1, .startWidthScale = startScale, .endWidthScale = endScale}),
        color);
}

Mesh StraightLine(glm::vec2 from, glm::vec2 to, float width, Color color) {
    // sideOffset is perpendicular to the line and half its width long: from (0, 0) to (10, 0) with
    // width 4, it is (0, 2). Ends that coincide give no offset instead of a division by zero.
    const glm::vec2 difference = to - from, sideOffset = glm::vec2(-difference.y, difference.x) *
                                                         (width / 2 / std::max(glm::length(difference), 0.001f));
    return Shape(Polyline{from + sideOffset, to + sideOffset, to - sideOffset, from - sideOffset}, color);
}

// A line of wood grain: widest in the middle, thin at both ends.
Mesh WoodGrainLine(const Polyline& path, float width, Color color) {
    // Three vertices per path point, transparent, opaque and transparent, let the line fade
    // upwards and downwards. The offset is vertical, so the path should run mainly sideways.
    Mesh mesh;
    for (size_t i = 0; i < path.size(); ++i) {
        const bool isEnd = i == 0 || i + 1 == path.size();
        const glm::vec2 halfWidth(0, isEnd ? 0.2f : 0.5f + width / 2);
        const int firstVertex = mesh.Add(path[i] + halfWidth, color.Faded(0));
        mesh.Add(path[i], color);
        mesh.Add(path[i] - halfWidth, color.Faded(0));
        if (i == 0) continue;
        mesh.AddQuad(firstVertex - 3, firstVertex, firstVertex + 1, firstVertex - 2);
        mesh.AddQuad(firstVertex - 2, firstVertex + 1, firstVertex + 2, firstVertex - 1);
    }
    return mesh;
}

Mesh FullScreenGradient(std::initializer_list<std::pair<float, Color>> colorStops) {
    constexpr glm::vec2 HalfScreen = Screen::MaxSize / 2.0f;
    constexpr float StandardTop = Screen::MinSize.y / 2;
    Mesh mesh;
    const auto addStop = [&](float height, Color color) {
        const int firstVertex = mesh.Add({-HalfScreen.x, height}, color);
        mesh.Add({HalfScreen.x, height}, color);
        if (firstVertex) mesh.AddQuad(firstVertex - 2, firstVertex - 1, firstVertex + 1, firstVertex);
    };
    for (const auto& [height, color] : colorStops) {
        // A stop at 360 is preceded by a copy at 480, and one at -360 is followed by a copy at
        // -480. This order matters, as each row is joined to the one added just before. The
        // comparison is exact: a stop at 359 isn't extended.
        if (height == StandardTop) addStop(HalfScreen.y, color);
        addStop(height, color);
        if (height == -StandardTop) addStop(-HalfScreen.y, color);
    }
    return mesh;
}

void DrawWallGradient(Painter& painter, glm::vec2 center, glm::vec2 size, Color topColor, Color bottomColor) {
    constexpr glm::vec2 StandardHalf = Screen::MinSize / 2.0f;
    const glm::vec2 halfScreen = Screen::HalfSize();
    if (size.x == Screen::Full) size.x = 2 * halfScreen.x;
    const float top = center.y + size.y / 2, bottom = center.y - size.y / 2;
    // The parts that only tablets show. They reach below the wall's own edge, which is soft if it lies between two
    // pixels. If they shine through, they end there.
    const auto overlap = [](Color color) { return color.a < 1 ? 0.0f : 2.0f; };
    // Fills the gap between a wall that reaches 360 and the top of a higher screen. With an opaque
    // wall up to 360 and a screen up to 480, start is 358, and the strip is 122 high with its
    // centre at 419.
    if (top >= StandardHalf.y && top < halfScreen.y) {
        const float start = top - overlap(topColor);
        painter.Box({center.x, (start + halfScreen.y) / 2}, {size.x, halfScreen.y - start}, 0, topColor);
    }
    if (bottom <= -StandardHalf.y && bottom > -halfScreen.y) {
        const float start = bottom + overlap(bottomColor);
        painter.Box({center.x, (start - halfScreen.y) / 2}, {size.x, halfScreen.y + start}, 0, bottomColor);
    }
    // Comes last, so that the wall covers the two units by which the strips reach into it.
    painter.Box(center, size, 0, topColor, bottomColor);
}

Mesh PaintHillRange(const std::function<float(float)>& ridgeHeight, float depth, Color topColor, Color footColor) {
    constexpr int Columns = 126;
    constexpr std::array Rows{0.0f, 0.16f, 0.42f, 0.72f, 1.0f};  // relative heights of the colour steps
    constexpr float HalfWidth = Screen::MaxSize.x / 2, SoftEdge = 1.2f;
    Mesh mesh;
    const auto joinRows = [&](int vertex, int column) {
        // A column has 7 vertices: a transparent one above the ridge, the five of Rows and the
        // bottom one. The same row of the previous column is therefore 7 vertices back. The
        // vertices of a column must be added from top to bottom.
        const int previousVertex = vertex - static_cast<int>(Rows.size()) - 2;
        if (column > 0) mesh.AddQuad(previousVertex - 1, vertex - 1, vertex, previousVertex);
    };
    for (int column = 0; column <= Columns; ++column) {
        const float x = HalfWidth * (2 * static_cast<float>(column) / Columns - 1), ridgeY = ridgeHeight(x);
        mesh.Add({x, ridgeY + SoftEdge}, topColor.WithAlpha(0));
        for (const float row : Rows) {
            joinRows(mesh.Add({x, ridgeY - row * depth}, Color::Mix(topColor, footColor, row)), column);
        }
        const float bottomY = ridgeY - depth;
        // The last of Rows already ends at bottomY, so this vertex adds height only where the
        // slope passes below -360: a foot at -400 continues to -480. Elsewhere the quad is flat.
        joinRows(mesh.Add({x, bottomY < -Screen::MinSize.y / 2 ? -Screen::MaxSize.y / 2 : bottomY}, footColor), column);
    }
    return mesh;
}

// Surrounds a centre vertex with five shrunken copies of the outline and a transparent ring for
// the soft edge. Straight lines from origin to the outline must stay inside the shape, or the
// triangles overlap.
Mesh RadialGradient(const Polyline& outline, glm::vec2 origin, Color centerColor, Color edgeColor, float softEdge) {
    constexpr int RingCount = 5;
    const int count = static_cast<int>(outline.size());
    Mesh mesh;
    const int center = mesh.Add(origin, centerColor);
    const auto addPoint = [&](int i, glm::vec2 position, Color color, int ring) {
        // The last vertex of a ring connects back to its first: with 4 points, ring 1 has the
        // vertices 1 to 4, and 4 is followed by 4 + 1 - 4 = 1.
        const int vertex = mesh.Add(position, color), nextVertex = i + 1 < count ? vertex + 1 : vertex + 1 - count;
        if (ring == 1) {
            mesh.AddTriangle(center, vertex, nextVertex);
        } else {
            mesh.AddQuad(vertex, nextVertex, nextVertex - count, vertex - count);
        }
    };
    for (int ring = 1; ring <= RingCount; ++ring) {
        const float fraction = static_cast<float>(ring) / RingCount;
        const Color color = Color::Mix(centerColor, edgeColor, glm::smoothstep(0.0f, 1.0f, fraction));
        for (int i = 0; i < count; ++i)
            addPoint(i, glm::mix(origin, outline[static_cast<size_t>(i)], fraction), color, ring);
    }
    for (int i = 0; i < count; ++i) {
        const glm::vec2 point = outline[static_cast<size_t>(i)];
        // No outline point may lie on origin, as a vector without length can't be normalized.
        addPoint(i, point + glm::normalize(point - origin) * softEdge, edgeColor.WithAlpha(0), RingCount + 1);
    }
    return mesh;
}

void AddMist(Mesh& mesh, glm::vec2 position, glm::vec2 radii, Color color) {
    constexpr int Steps = 24, RingCount = 4;
    const int centerVertex = mesh.Add(position, color);
    for (int ring = 1; ring <= RingCount; ++ring) {
        // The curve is level in the centre and at the rim, so neither stands out. The opacity of
        // the four rings is about 0.84, 0.5, 0.16 and 0.
        const float fraction = static_cast<float>(ring) / RingCount,
                    opacity = (1 - fraction) * (1 - fraction) * (1 + 2 * fraction);
        for (int i = 0; i < Steps; ++i) {
            const float angle = 2 * Pi * static_cast<float>(i) / Steps;
            const int vertex = mesh.Add(position + radii * fraction * glm::vec2(std::cos(angle), std::sin(angle)),
                                        color.Faded(opacity));
            const int nextVertex = i + 1 < Steps ? vertex + 1 : vertex + 1 - Steps;
            if (ring == 1) {
                mesh.AddTriangle(centerVertex, vertex, nextVertex);
            } else {
                mesh.AddQuad(vertex, nextVertex, nextVertex - Steps, vertex - Steps);
            }
        }
    }
}

Mesh PaintRoof(glm::vec2 eavesCenter, float halfWidth, float height, Color tileColor, Color edgeColor) {
    constexpr int Steps = 8;
    const auto roofPoint = [&](float t, float side) {  // t from 0 at the eaves to 1 at the ridge
        // The second term lifts the tips of the eaves: the height is 0.34 of the total at t = 0,
        // about 0.19 at t = 0.25 and 0.84 at the ridge.
        const float rise = 0.84f * std::pow(t, 1.5f) + 0.34f * std::pow(1 - t, 5.0f);
        return eavesCenter + glm::vec2(side * halfWidth * (1 - 0.36f * t), height * rise);
    };
    Polyline outline;
    for (int i = 0; i <= Steps; ++i) outline.push_back(roofPoint(static_cast<float>(i) / Steps, -1));
    for (int i = Steps; i >= 0; --i) outline.push_back(roofPoint(static_cast<float>(i) / Steps, 1));
    // These points close the outline along the lower edge. They must go from right to left,
    // because the outline has just come down the right side.
    const glm::vec2 right = eavesCenter + glm::vec2(halfWidth * 0.74f, 0),
                    left = eavesCenter - glm::vec2(halfWidth * 0.74f, 0);
    outline.insert(outline.end(), {right, left});
    Mesh roof = Gradient(outline, Lightened(tileColor, 0.12f), tileColor);
    roof.Add(Line({roofPoint(0, -1), left, right, roofPoint(0, 1)}, 3, edgeColor));
    return roof;
}

Mesh PaintCrystal(glm::vec2 basePoint, float height, float halfWidth, float degrees, Color lightColor,
                  Color middleColor, Color darkColor) {
    const float angle = glm::radians(degrees);
    // Turns a point around basePoint, clockwise for positive angles: at 90 degrees, a point above
    // the base ends up to its right.
    const auto pointAt = [&](float x, float y) {
        return basePoint +
               glm::vec2(x * std::cos(angle) + y * std::sin(angle), y * std::cos(angle) - x * std::sin(angle));
    };
    const glm::vec2 tip = pointAt(-halfWidth * 0.1f, height);
    Mesh stone = Shape(Polyline{pointAt(-halfWidth, 0), pointAt(0, 0), tip, pointAt(-halfWidth, height * 0.8f)},
                       std::vector<Color>{darkColor, middleColor, lightColor, middleColor});
    stone.Add(Shape(Polyline{pointAt(0, 0), pointAt(halfWidth, 0), pointAt(halfWidth, height * 0.74f), tip},
                    std::vector<Color>{darkColor, darkColor, darkColor, middleColor}));
    return stone;
}

namespace {

// A flame one unit high and wide, with the centre of its lower end at the origin.
const Mesh& FlameMesh(bool isInnerFlame) {
    static const auto makeFlame = [](Color tip, Color root) {
        constexpr glm::vec2 outline[] = {{0, 0}, {0.42f, 0.04f},  {0.5f, 0.24f},  {0.36f, 0.46f}, {0.2f, 0.7f},
                                         {0, 1}, {-0.12f, 0.72f}, {-0.34f, 0.5f}, {-0.5f, 0.26f}, {-0.4f, 0.05f}};
        return Gradient(Curve(outline), tip, root, 0.02f);
    };
    // Both meshes are built at the first call and kept, so a frame only places and scales them.
    static const Mesh outer = makeFlame(Color::Bytes(196, 52, 30, 216), Color::Bytes(240, 132, 44));
    static const Mesh core = makeFlame(Color::Bytes(240, 132, 44), Color::Bytes(255, 216, 128));
    return isInnerFlame ? core : outer;
}

}  // namespace

void DrawFire(Painter& painter, glm::vec2 basePoint, float height, int seed, float time) {
    const auto drawFlame = [&](int i, float offsetX, float width, float flameHeight, bool isInnerFlame) {
        const float flicker = Wave(seed + i, time * (isInnerFlame ? 3.4f : 2.6f));
        painter.Push(basePoint + glm::vec2(offsetX, 0), -5 - 7 * flicker, {width, flameHeight * (1 + 0.13f * flicker)});
        painter.Draw(FlameMesh(isInnerFlame));
        painter.Pop();
    };
    for (int i = 0; i < 5; ++i) {
        const float side = (static_cast<float>(i) - 2) / 2;
        const float relativeHeight = (1 - 0.45f * std::abs(side)) * (0.8f + 0.3f * SeededRandom(seed, i));
        drawFlame(i, side * height * 0.26f, height * 0.4f, height * relativeHeight, false);
    }
    // Drawn after the outer flames to lie on top of them. The index i + 5 continues their
    // numbering, so the waves get different seeds.
    for (int i = 0; i < 3; ++i) {
        const float side = static_cast<float>(i) - 1;
        const float relativeHeight = (0.5f + 0.2f * SeededRandom(seed + 5, i)) * (1 - 0.3f * std::abs(side));
        drawFlame(i + 5, side * height * 0.18f, height * 0.26f, height * relativeHeight, true);
    }
}

void DrawSparks(Painter& painter, glm::vec2 center, glm::vec2 size, int count, Color coreColor, Color glowColor,
                int seed, float time) {
    for (int i = 0; i < count; ++i) {
        // Only the fractional part of the cycles counts: at 2.3, a spark is 0.3 of the way up.
        const float elapsedCycles = SeededRandom(seed, i) + time * (0.03f + 0.07f * SeededRandom(seed + 1, i)),
                    progress = elapsedCycles - std::floor(elapsedCycles);
        const float xFraction = SeededRandom(seed + 2, i) - 0.5f + 0.04f * Wave(seed + i, progress * 4);
        // Fades in over the first eighth of the way and out over the last quarter: 0.4 at progress
        // 0.05 and again at 0.9. The jump back to the bottom thus stays invisible.
        const float opacity = std::min({1.0f, progress * 8, (1 - progress) * 4});
        painter.Ellipse(center + size * glm::vec2(xFraction, progress - 0.5f),
                        glm::vec2(1.4f + 2.1f * SeededRandom(seed + 3, i)), coreColor.Faded(opacity),
                        glowColor.Faded(opacity * 0.3f));
    }
}

void DrawNameBoard(Painter& painter, glm::vec2 position, std::string_view text, float size) {
    // The board follows the measured text: for size 40, it is 32 units wider than the text and 58
    // high.
    const glm::vec2 boardSize(Painter::Measure(text, size).x + size * 0.8f, size * 1.45f);
    painter.Box(position - glm::vec2(0, size * 0.07f), boardSize + 2.0f, size * 0.16f, Black.Faded(0.5f));
    painter.Box(position, boardSize, size * 0.15f, Color::Bytes(52, 44, 39), Color::Bytes(33, 28, 25));
    painter.Frame(position, boardSize - size * 0.17f, size * 0.1f, std::max(1.0f, size * 0.045f), Gold);
    painter.Text(position, text, size, Color::Bytes(250, 226, 168));
}

}  // namespace Ink
