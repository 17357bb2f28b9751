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

Polyline Oval(glm::vec2 middle, glm::vec2 radii, int steps, float from, float to) {
    Polyline way;
    const bool isWhole = to - from >= 359.9f;
    for (int i = 0; i < steps + (isWhole ? 0 : 1); ++i) {
        const float angle = glm::radians(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps)));
        way.push_back(middle + radii * glm::vec2(std::cos(angle), std::sin(angle)));
    }
    return way;
}

Mesh Moved(Mesh mesh, glm::vec2 by, float scale) {
    for (glm::vec2& point : mesh.points) point = point * scale + by;
    return mesh;
}

Mesh Tinted(Mesh mesh, Color color) {
    for (Color& shade : mesh.colors) shade = color.Faded(shade.a);
    return mesh;
}

Mesh Gradient(const Polyline& outline, Color above, Color below, float soft) {
    float top = -1e9f, bottom = 1e9f;
    for (const glm::vec2 point : outline) {
        top = std::max(top, point.y);
        bottom = std::min(bottom, point.y);
    }
    std::vector<Color> colors;
    for (const glm::vec2 point : outline)
        colors.push_back(Color::Mix(below, above, (point.y - bottom) / std::max(top - bottom, 0.001f)));
    return Shape(outline, colors, soft);
}

Mesh Line(const Polyline& way, float width, Color color, float from, float to) {
    return Tinted(Paint(way, {.width = width, .wet = 1, .from = from, .to = to}), color);
}

Mesh Straight(glm::vec2 from, glm::vec2 to, float width, Color color) {
    const glm::vec2 way = to - from, side = glm::vec2(-way.y, way.x) * (width / 2 / std::max(glm::length(way), 0.001f));
    return Shape(Polyline{from + side, to + side, to - side, from - side}, color);
}

// A line of wood grain: widest in the middle, thin at both ends.
Mesh Grain(const Polyline& way, float width, Color color) {
    Mesh mesh;
    for (size_t i = 0; i < way.size(); ++i) {
        const bool isEnd = i == 0 || i + 1 == way.size();
        const glm::vec2 up(0, isEnd ? 0.2f : 0.5f + width / 2);
        const int here = mesh.Add(way[i] + up, color.Faded(0));
        mesh.Add(way[i], color);
        mesh.Add(way[i] - up, color.Faded(0));
        if (i == 0) continue;
        mesh.Quad(here - 3, here, here + 1, here - 2);
        mesh.Quad(here - 2, here + 1, here + 2, here - 1);
    }
    return mesh;
}

Mesh Bands(std::initializer_list<std::pair<float, Color>> bands) {
    constexpr glm::vec2 Half = Screen::Largest / 2.0f;
    constexpr float Edge = Screen::Smallest.y / 2;
    Mesh mesh;
    const auto add = [&](float height, Color color) {
        const int here = mesh.Add({-Half.x, height}, color);
        mesh.Add({Half.x, height}, color);
        if (here) mesh.Quad(here - 2, here - 1, here + 1, here);
    };
    for (const auto& [height, color] : bands) {
        if (height == Edge) add(Half.y, color);
        add(height, color);
        if (height == -Edge) add(-Half.y, color);
    }
    return mesh;
}

void DrawWall(Painter& painter, glm::vec2 middle, glm::vec2 size, Color above, Color below) {
    constexpr glm::vec2 Shared = Screen::Smallest / 2.0f;
    const glm::vec2 edge = Screen::Half();
    if (size.x == Screen::Full) size.x = 2 * edge.x;
    const float top = middle.y + size.y / 2, bottom = middle.y - size.y / 2;
    // The parts that only tablets show. They reach below the wall's own edge, which is soft if it lies between two
    // pixels. If they shine through, they end there.
    const auto overlap = [](Color color) { return color.a < 1 ? 0.0f : 2.0f; };
    if (top >= Shared.y && top < edge.y) {
        const float from = top - overlap(above);
        painter.Box({middle.x, (from + edge.y) / 2}, {size.x, edge.y - from}, 0, above);
    }
    if (bottom <= -Shared.y && bottom > -edge.y) {
        const float from = bottom + overlap(below);
        painter.Box({middle.x, (from - edge.y) / 2}, {size.x, edge.y + from}, 0, below);
    }
    painter.Box(middle, size, 0, above, below);
}

Mesh Range(const std::function<float(float)>& ridge, float depth, Color above, Color foot) {
    constexpr int Columns = 126;
    constexpr std::array Rows{0.0f, 0.16f, 0.42f, 0.72f, 1.0f};  // relative heights of the colour steps
    constexpr float HalfWidth = Screen::Largest.x / 2, Soft = 1.2f;
    Mesh mesh;
    const auto join = [&](int here, int column) {
        const int before = here - static_cast<int>(Rows.size()) - 2;
        if (column > 0) mesh.Quad(before - 1, here - 1, here, before);
    };
    for (int column = 0; column <= Columns; ++column) {
        const float x = HalfWidth * (2 * static_cast<float>(column) / Columns - 1), high = ridge(x);
        mesh.Add({x, high + Soft}, above.WithAlpha(0));
        for (const float row : Rows) {
            join(mesh.Add({x, high - row * depth}, Color::Mix(above, foot, row)), column);
        }
        const float low = high - depth;
        join(mesh.Add({x, low < -Screen::Smallest.y / 2 ? -Screen::Largest.y / 2 : low}, foot), column);
    }
    return mesh;
}

Mesh Bulge(const Polyline& outline, glm::vec2 from, Color middle, Color edge, float soft) {
    constexpr int Rings = 5;
    const int count = static_cast<int>(outline.size());
    Mesh mesh;
    const int center = mesh.Add(from, middle);
    const auto add = [&](int i, glm::vec2 place, Color color, int ring) {
        const int here = mesh.Add(place, color), next = i + 1 < count ? here + 1 : here + 1 - count;
        if (ring == 1) {
            mesh.Triangle(center, here, next);
        } else {
            mesh.Quad(here, next, next - count, here - count);
        }
    };
    for (int ring = 1; ring <= Rings; ++ring) {
        const float part = static_cast<float>(ring) / Rings;
        const Color color = Color::Mix(middle, edge, glm::smoothstep(0.0f, 1.0f, part));
        for (int i = 0; i < count; ++i) add(i, glm::mix(from, outline[static_cast<size_t>(i)], part), color, ring);
    }
    for (int i = 0; i < count; ++i) {
        const glm::vec2 corner = outline[static_cast<size_t>(i)];
        add(i, corner + glm::normalize(corner - from) * soft, edge.WithAlpha(0), Rings + 1);
    }
    return mesh;
}

void AddMist(Mesh& mesh, glm::vec2 place, glm::vec2 radii, Color color) {
    constexpr int Steps = 24, Rings = 4;
    const int middle = mesh.Add(place, color);
    for (int ring = 1; ring <= Rings; ++ring) {
        const float part = static_cast<float>(ring) / Rings, left = (1 - part) * (1 - part) * (1 + 2 * part);
        for (int i = 0; i < Steps; ++i) {
            const float angle = 2 * Pi * static_cast<float>(i) / Steps;
            const int here =
                mesh.Add(place + radii * part * glm::vec2(std::cos(angle), std::sin(angle)), color.Faded(left));
            const int next = i + 1 < Steps ? here + 1 : here + 1 - Steps;
            if (ring == 1) {
                mesh.Triangle(middle, here, next);
            } else {
                mesh.Quad(here, next, next - Steps, here - Steps);
            }
        }
    }
}

Mesh Roof(glm::vec2 eaves, float half, float height, Color tiles, Color edge) {
    constexpr int Steps = 8;
    const auto slope = [&](float t, float side) {  // t from 0 at the eaves to 1 at the ridge
        const float rise = 0.84f * std::pow(t, 1.5f) + 0.34f * std::pow(1 - t, 5.0f);
        return eaves + glm::vec2(side * half * (1 - 0.36f * t), height * rise);
    };
    Polyline outline;
    for (int i = 0; i <= Steps; ++i) outline.push_back(slope(static_cast<float>(i) / Steps, -1));
    for (int i = Steps; i >= 0; --i) outline.push_back(slope(static_cast<float>(i) / Steps, 1));
    const glm::vec2 right = eaves + glm::vec2(half * 0.74f, 0), left = eaves - glm::vec2(half * 0.74f, 0);
    outline.insert(outline.end(), {right, left});
    Mesh roof = Gradient(outline, Lighter(tiles, 0.12f), tiles);
    roof.Add(Line({slope(0, -1), left, right, slope(0, 1)}, 3, edge));
    return roof;
}

Mesh Crystal(glm::vec2 foot, float height, float half, float degrees, Color pale, Color middle, Color deep) {
    const float lean = glm::radians(degrees);
    const auto at = [&](float x, float y) {
        return foot + glm::vec2(x * std::cos(lean) + y * std::sin(lean), y * std::cos(lean) - x * std::sin(lean));
    };
    const glm::vec2 tip = at(-half * 0.1f, height);
    Mesh stone = Shape(Polyline{at(-half, 0), at(0, 0), tip, at(-half, height * 0.8f)},
                       std::vector<Color>{deep, middle, pale, middle});
    stone.Add(Shape(Polyline{at(0, 0), at(half, 0), at(half, height * 0.74f), tip},
                    std::vector<Color>{deep, deep, deep, middle}));
    return stone;
}

namespace {

// A flame one unit high and wide, with the centre of its lower end at the origin.
const Mesh& Tongue(bool isCore) {
    static const auto make = [](Color tip, Color root) {
        constexpr glm::vec2 shape[] = {{0, 0}, {0.42f, 0.04f},  {0.5f, 0.24f},  {0.36f, 0.46f}, {0.2f, 0.7f},
                                       {0, 1}, {-0.12f, 0.72f}, {-0.34f, 0.5f}, {-0.5f, 0.26f}, {-0.4f, 0.05f}};
        return Gradient(Curve(shape), tip, root, 0.02f);
    };
    static const Mesh outer = make(Color::Bytes(196, 52, 30, 216), Color::Bytes(240, 132, 44));
    static const Mesh core = make(Color::Bytes(240, 132, 44), Color::Bytes(255, 216, 128));
    return isCore ? core : outer;
}

}  // namespace

void DrawFire(Painter& painter, glm::vec2 foot, float height, int seed, float time) {
    const auto draw = [&](int i, float aside, float width, float high, bool isCore) {
        const float flicker = Wave(seed + i, time * (isCore ? 3.4f : 2.6f));
        painter.Push(foot + glm::vec2(aside, 0), -5 - 7 * flicker, {width, high * (1 + 0.13f * flicker)});
        painter.Draw(Tongue(isCore));
        painter.Pop();
    };
    for (int i = 0; i < 5; ++i) {
        const float side = (static_cast<float>(i) - 2) / 2;
        const float high = (1 - 0.45f * std::abs(side)) * (0.8f + 0.3f * SeededRandom(seed, i));
        draw(i, side * height * 0.26f, height * 0.4f, height * high, false);
    }
    for (int i = 0; i < 3; ++i) {
        const float side = static_cast<float>(i) - 1;
        const float high = (0.5f + 0.2f * SeededRandom(seed + 5, i)) * (1 - 0.3f * std::abs(side));
        draw(i + 5, side * height * 0.18f, height * 0.26f, height * high, true);
    }
}

void DrawSparks(Painter& painter, glm::vec2 middle, glm::vec2 size, int count, Color core, Color shine, int seed,
                float time) {
    for (int i = 0; i < count; ++i) {
        const float way = SeededRandom(seed, i) + time * (0.03f + 0.07f * SeededRandom(seed + 1, i)),
                    part = way - std::floor(way);
        const float aside = SeededRandom(seed + 2, i) - 0.5f + 0.04f * Wave(seed + i, part * 4);
        const float shown = std::min({1.0f, part * 8, (1 - part) * 4});
        painter.Ellipse(middle + size * glm::vec2(aside, part - 0.5f),
                        glm::vec2(1.4f + 2.1f * SeededRandom(seed + 3, i)), core.Faded(shown),
                        shine.Faded(shown * 0.3f));
    }
}

void DrawBoard(Painter& painter, glm::vec2 place, std::string_view text, float size) {
    const glm::vec2 box(Painter::Measure(text, size).x + size * 0.8f, size * 1.45f);
    painter.Box(place - glm::vec2(0, size * 0.07f), box + 2.0f, size * 0.16f, Black.Faded(0.5f));
    painter.Box(place, box, size * 0.15f, Color::Bytes(52, 44, 39), Color::Bytes(33, 28, 25));
    painter.Frame(place, box - size * 0.17f, size * 0.1f, std::max(1.0f, size * 0.045f), Gold);
    painter.Text(place, text, size, Color::Bytes(250, 226, 168));
}

}  // namespace Ink
