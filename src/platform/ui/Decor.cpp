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

using Ink::Darker, Ink::Lighter, Ink::Polyline;

// --- Wooden objects

namespace {

Mesh Grain(glm::vec2 size, Color color, int seed, bool isUpright) {
    const float across = isUpright ? size.x : size.y, along = isUpright ? size.y : size.x;
    const int lines = static_cast<int>(across / 15) + 1;
    Mesh grain;
    for (int i = 0; i < lines; ++i) {
        const float place =
            (static_cast<float>(i) + 0.2f + 0.6f * Ink::SeededRandom(seed, i)) / static_cast<float>(lines);
        const float from = -0.46f + 0.25f * Ink::SeededRandom(seed + 1, i),
                    to = 0.46f - 0.25f * Ink::SeededRandom(seed + 2, i);
        Polyline way;
        for (int k = 0; k <= 10; ++k) {
            const float part = glm::mix(from, to, static_cast<float>(k) / 10);
            const glm::vec2 point((place - 0.5f) * across * 0.9f + 3 * Ink::Wave(seed + 3 + i / 3, part * 3),
                                  part * along);
            way.push_back(isUpright ? point : glm::vec2(point.y, point.x));
        }
        grain.Add(Ink::Line(way, 1.6f, color, 0.3f, 0.3f));
    }
    return grain;
}

}  // namespace

void DrawPlank(Painter& painter, glm::vec2 size, const Timber& timber, int seed, bool isUpright) {
    static std::map<std::tuple<float, float, float, float, float, float, int, bool>, Mesh> grains;
    const Color& color = timber.grain;
    Mesh& grain = grains[{size.x, size.y, color.r, color.g, color.b, color.a, seed, isUpright}];
    if (grain.IsEmpty()) grain = Grain(size, timber.grain, seed, isUpright);
    const float radius = std::min(12.0f, std::min(size.x, size.y) * 0.1f);
    painter.Box({-3, -4}, size, radius, timber.side);
    painter.Box({0, 0}, size, radius, timber.light, timber.dark);
    painter.Draw(grain);
}

void DrawHangingBoard(Painter& painter, glm::vec2 place, glm::vec2 size, float ceiling) {
    for (const float side : {-0.36f, 0.36f}) {
        const glm::vec2 hook = place + glm::vec2(side * size.x, size.y / 2);
        DrawCord(painter, hook, {hook.x, ceiling});
    }
    painter.Push(place);
    painter.Shadow({4, -6}, size, 8, 10, Ink::Black.Faded(0.5f));
    DrawPlank(painter, size, Lacquer, 3);
    painter.Frame({0, 0}, size - 10.0f, 5, 1.4f, Ink::Gold.Faded(0.8f));
    painter.Pop();
}

void DrawCord(Painter& painter, glm::vec2 from, glm::vec2 to, float width, Color color) {
    const glm::vec2 lit(-width * 0.2f, 0);
    painter.Line(from, to, width, width, Darker(color, 0.25f));
    painter.Line(from + lit, to + lit, width * 0.5f, width * 0.5f, Lighter(color, 0.15f));
}

void DrawTable(Painter& painter, glm::vec2 place, glm::vec2 size, Color cloth) {
    const float half = size.x / 2;
    painter.Ellipse(place - glm::vec2(0, size.y * 1.15f), size * glm::vec2(0.6f, 0.3f), Ink::Black.WithAlpha(0.3f),
                    Ink::Black.WithAlpha(0));
    for (const float side : {-0.86f, 0.86f}) {
        const glm::vec2 leg = place + glm::vec2(side * half, 0);
        painter.Line(leg, leg - glm::vec2(0, size.y * 1.1f), 9, 7, Color::Bytes(70, 44, 34));
    }
    const auto at = [&](float x, float y) { return place + glm::vec2(x * half, y * size.y); };
    const Color front = Darker(cloth, 0.18f), low = Darker(cloth, 0.38f), far = Lighter(cloth, 0.2f);
    painter.Fan(std::array{at(-1, 0), at(1, 0), at(1, -0.55f), at(-1, -0.55f)}, std::array{front, front, low, low});
    painter.Fan(std::array{at(-0.9f, 0.42f), at(0.9f, 0.42f), at(1, 0), at(-1, 0)}, std::array{far, far, cloth, cloth});
    painter.Line(at(-1, 0), at(1, 0), 2.5f, 2.5f, Lighter(cloth, 0.4f));
}

void DrawAwning(Painter& painter, glm::vec2 place, glm::vec2 size, int strips, float time, Color own) {
    constexpr float Widest = 1500;  // wider awnings narrow towards the wall by the same ratio as one of this width
    const float width = size.x / static_cast<float>(strips), far = 1 - 1.4f * size.y / std::min(size.x, Widest);
    for (int i = 0; i < strips; ++i) {
        const Color cloth = i % 2 ? Color::Bytes(250, 240, 218) : own;
        const Color low = Darker(cloth, 0.16f), deep = Darker(cloth, 0.26f);
        const float x = width * static_cast<float>(i) - size.x / 2, next = x + width;
        painter.Fan(std::array{place + glm::vec2(x * far, size.y), place + glm::vec2(next * far, size.y),
                               place + glm::vec2(next, 0), place + glm::vec2(x, 0)},
                    std::array{cloth, cloth, low, low});
        std::array<glm::vec2, 9> hem;
        std::array<Color, 9> colors;
        const float depth = 0.3f * size.y + 1.5f * Ink::Wave(i, time * 0.7f);
        for (size_t k = 0; k < hem.size(); ++k) {
            const float part = static_cast<float>(k) / (hem.size() - 1), hang = std::sin(Pi * part);
            hem[k] = place + glm::vec2(x + width * part, 0.5f - depth * hang);
            colors[k] = Color::Mix(low, deep, hang);
        }
        painter.Fan(hem, colors);
    }
}

static void DrawGourd(Painter& painter, glm::vec2 foot, float size) {
    constexpr Color Light = Color::Bytes(236, 190, 136), Deep = Color::Bytes(172, 118, 62);
    const auto at = [&](float x, float y) { return foot + size * glm::vec2(x, y); };
    painter.Ellipse(at(0, 0.3f), glm::vec2(size * 0.3f), Light, Deep);
    painter.Ellipse(at(0, 0.72f), glm::vec2(size * 0.2f), Light, Deep);
    painter.Line(at(0, 0.88f), at(0.05f, 1.06f), size * 0.1f, size * 0.08f, Color::Bytes(92, 62, 40));
    painter.Line(at(-0.16f, 0.54f), at(0.16f, 0.54f), size * 0.08f, size * 0.08f, Ink::Red);
}

static void DrawClothRoll(Painter& painter, glm::vec2 place, glm::vec2 size, Color color) {
    const glm::vec2 end = place - glm::vec2(size.x / 2 - size.y * 0.4f, 0);
    painter.Box(place, size, size.y * 0.46f, Lighter(color, 0.22f), Darker(color, 0.35f));
    painter.Ellipse(end, glm::vec2(0.34f, 0.46f) * size.y, Lighter(color, 0.45f), Lighter(color, 0.1f));
    painter.Ring(end, glm::vec2(size.y * 0.2f), 1.6f, Darker(color, 0.3f));
}

// The front of a merchant's counter: boards with a cloth over them.
static Mesh MakeCounter(Color cloth) {
    constexpr Color Hem = Color::Bytes(232, 190, 100), Seam = Color::Bytes(64, 40, 30, 120);
    constexpr float Half = 184, Low = -120;
    Mesh mesh;
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * 162;
        mesh.Add(Ink::Gradient({{x - 9, Low}, {x + 9, Low}, {x + 9, Low - 38}, {x - 9, Low - 38}},
                               Color::Bytes(98, 64, 44), Color::Bytes(60, 40, 30)));
    }
    mesh.Add(Ink::Gradient({{-158, 26}, {158, 26}, {Half, -8}, {-Half, -8}}, Color::Bytes(112, 74, 50),
                           Color::Bytes(158, 110, 74)));
    mesh.Add(Ink::Gradient({{-Half, -8}, {Half, -8}, {Half, Low}, {-Half, Low}}, Color::Bytes(142, 98, 66),
                           Color::Bytes(86, 56, 40)));
    mesh.Add(Ink::Straight({-Half, -9}, {Half, -9}, 3, Color::Bytes(196, 146, 104)));
    for (float x = -Half + 61.3f; x < Half - 20; x += 61.3f) mesh.Add(Ink::Straight({x, -14}, {x, Low}, 1.4f, Seam));
    const Polyline drape{{-84, -8}, {-80, -74}, {0, -100}, {80, -74}, {84, -8}};
    mesh.Add(Ink::Moved(Ink::Shape(drape, Ink::Black.WithAlpha(0.28f)), {3, -5}));
    mesh.Add(Ink::Gradient(drape, Lighter(cloth, 0.08f), Darker(cloth, 0.12f)));
    mesh.Add(Ink::Line(drape, 3, Hem));
    mesh.Add(Ink::Line({{-72, -10}, {-69, -67}, {0, -88}, {69, -67}, {72, -10}}, 1.2f, Hem.Faded(0.7f)));
    return mesh;
}

void DrawStall(Painter& painter, glm::vec2 place, float scale, Color cloth, float time) {
    static std::map<std::tuple<float, float, float>, Mesh> counters;
    Mesh& counter = counters[{cloth.r, cloth.g, cloth.b}];
    if (counter.IsEmpty()) counter = MakeCounter(cloth);
    constexpr float Eaves = 254;
    painter.Push(place, 0, glm::vec2(scale));
    painter.Ellipse({0, -158}, {250, 25}, Ink::Black.WithAlpha(0.5f), Ink::Black.WithAlpha(0));
    painter.Box({0, 117}, {320, 254}, 0, Color::Bytes(76, 58, 47), Color::Bytes(160, 134, 106));
    Ink::DrawLight(painter, {0, 112}, {190, 150}, Color::Bytes(255, 226, 168, 128));
    for (const float x : {-166.0f, 166.0f})
        painter.Box({x, 122}, {12, 264}, 0, Color::Bytes(140, 96, 66), Color::Bytes(84, 54, 38));
    painter.Push({10, 100 + 1.5f * Ink::Wave(4, time * 0.5f)}, 1.2f * Ink::Wave(13, time * 0.4f));
    Ink::DrawDisc(painter, {.sign = Ink::Jade}, 112, "商");
    painter.Pop();
    painter.Draw(counter);
    DrawJar(painter, {-138, 30}, 34);
    DrawGourd(painter, {-82, -3}, 62);
    DrawGourd(painter, {-50, -5}, 42);
    DrawClothRoll(painter, {99, 8}, {74, 23}, Ink::Indigo);
    DrawClothRoll(painter, {147, 8}, {74, 23}, Ink::Red);
    DrawClothRoll(painter, {119, 30}, {66, 23}, Ink::Gold);
    painter.Shadow({0, Eaves - 30}, {348, 34}, 8, 20, Ink::Black.WithAlpha(0.5f));
    DrawAwning(painter, {0, Eaves}, {416, 62}, 9, time, cloth);
    painter.Box({0, Eaves + 65}, {352, 10}, 4, Color::Bytes(124, 84, 58), Color::Bytes(76, 50, 36));
    painter.Pop();
}

Mesh Eaves(float left, float right, float top, float height, float size) {
    constexpr Color Tile = Color::Bytes(84, 92, 90), Dark = Color::Bytes(46, 50, 50), Lit = Color::Bytes(136, 146, 138);
    const float edge = top - height, step = 36 * size, half = 11 * size;
    // A round tile of one row, whose upper end lies below the next row.
    const auto add = [&](Mesh& mesh, float x, float low) {
        const int first = mesh.Add({x - half, low + height}, Dark);
        mesh.Add({x, low + height}, Darker(Tile, 0.1f));
        mesh.Add({x + half, low + height}, Dark);
        mesh.Add({x - half, low}, Darker(Tile, 0.45f));
        mesh.Add({x - 3 * size, low}, Lit);
        mesh.Add({x + half, low}, Darker(Tile, 0.5f));
        mesh.Quad(first, first + 1, first + 4, first + 3);
        mesh.Quad(first + 1, first + 2, first + 5, first + 4);
    };
    const auto ground = [&](float low) {
        return Ink::Gradient({{left, low + height}, {right, low + height}, {right, low}, {left, low}}, Dark, Tile);
    };
    Mesh mesh;
    if (top == Screen::Smallest.y / 2) {  // more rows, up to the edge of a higher screen
        for (float low = top; low < Screen::Largest.y / 2; low += height) {
            mesh.Add(ground(low));
            for (float x = left + step / 2; x < right + step; x += step) add(mesh, x, low);
        }
    }
    mesh.Add(ground(edge));
    for (float x = left + step / 2; x < right + step; x += step) {
        // A leaf-shaped drip tile between two rows of round tiles.
        const glm::vec2 drop(x + step / 2, edge);
        Polyline leaf{{-13, 5}, {13, 5}, {10, -6}, {0, -14}, {-10, -6}};
        for (glm::vec2& corner : leaf) corner = drop + size * corner;
        mesh.Add(Ink::Shape(leaf, Darker(Tile, 0.15f)));
        add(mesh, x, edge);
        for (const auto& [radius, color] :
             {std::pair(13.0f, Dark), {11.0f, Tile}, {8.0f, Darker(Tile, 0.35f)}, {4.0f, Lit}})
            mesh.Add(Ink::Shape(Ink::Oval({x, edge}, glm::vec2(radius * size), 16), color));
    }
    return mesh;
}

// --- Small decorations, such as lanterns and coins

void DrawLantern(Painter& painter, glm::vec2 place, float radius, bool isLit, float cord) {
    const glm::vec2 up(0, radius);
    if (isLit) Ink::DrawLight(painter, place, glm::vec2(radius * 4.4f), Color::Bytes(255, 150, 70, 150));
    if (cord > 0) painter.Line(place + up, place + up + glm::vec2(0, cord), 2, 2, Color::Bytes(60, 40, 34));
    painter.Ellipse(place, {radius, radius * 1.12f}, isLit ? Color::Bytes(255, 196, 110) : Color::Bytes(120, 44, 40),
                    isLit ? Color::Bytes(206, 52, 36) : Color::Bytes(84, 30, 30));
    for (const float rib : {0.02f, 0.55f})
        painter.Ring(place, {radius * rib, radius * 1.1f}, 1.2f, Color::Bytes(120, 24, 20, 120));
    const Color brass = isLit ? Ink::Gold : Darker(Ink::Gold, 0.4f);
    for (const float side : {-1.08f, 1.08f}) painter.Box(place + up * side, {radius * 0.9f, radius * 0.22f}, 2, brass);
    painter.Line(place - up * 1.2f, place - up * 2.0f, 3, 7, Color::Bytes(196, 50, 40));
}

void DrawJar(Painter& painter, glm::vec2 place, float radius) {
    static const Mesh jar = [] {
        constexpr glm::vec2 body[] = {{-0.4f, 0.8f},   {-0.86f, 0.4f}, {-0.9f, -0.2f}, {-0.56f, -0.94f}, {0, -1.02f},
                                      {0.56f, -0.94f}, {0.9f, -0.2f},  {0.86f, 0.4f},  {0.4f, 0.8f}};
        constexpr glm::vec2 cloth[] = {{-0.46f, 0.66f}, {-0.44f, 0.98f}, {0, 1.12f}, {0.44f, 0.98f},
                                       {0.46f, 0.66f},  {0.2f, 0.74f},   {0, 0.64f}, {-0.2f, 0.74f}};
        Mesh mesh =
            Ink::Bulge(Ink::Curve(body), {-0.3f, 0.2f}, Color::Bytes(168, 112, 78), Color::Bytes(66, 38, 30), 0.03f);
        mesh.Add(Ink::Shape(Ink::Curve(cloth), Color::Bytes(190, 46, 38), 0.03f));
        return mesh;
    }();
    painter.Ellipse(place - glm::vec2(0, radius * 0.95f), glm::vec2(1.1f, 0.34f) * radius, Ink::Black.WithAlpha(0.5f),
                    Ink::Black.WithAlpha(0));
    painter.Push(place, 0, glm::vec2(radius));
    painter.Draw(jar);
    painter.Pop();
    const glm::vec2 label = place - glm::vec2(0, radius * 0.1f);
    painter.Push(label, 45);
    painter.Box({0, 0}, glm::vec2(radius * 0.86f), 2, Color::Bytes(206, 56, 44), Color::Bytes(176, 40, 34));
    painter.Pop();
    painter.Text(label, "酒", radius * 0.66f, Color::Bytes(255, 226, 170));
}

void DrawPeach(Painter& painter, glm::vec2 place, float radius) {
    static const Mesh peach = [] {
        constexpr glm::vec2 half[] = {{0, 0.62f},      {0.42f, 0.82f}, {0.9f, 0.42f},
                                      {0.78f, -0.28f}, {0.3f, -0.76f}, {0.04f, -1}};
        Polyline line = Ink::Curve(half);
        for (size_t i = line.size() - 1; i > 0; --i) line.emplace_back(-line[i].x, line[i].y);
        Mesh mesh = Ink::Bulge(line, {-0.3f, 0.25f}, Color::Bytes(255, 222, 200), Color::Bytes(220, 96, 88), 0.05f);
        for (const float side : {-1.0f, 1.0f}) {
            const Polyline leaf{{0, 0.58f}, {side * 0.3f, 0.9f}, {side * 0.85f, 0.98f}, {side * 0.5f, 0.62f}};
            mesh.Add(Ink::Shape(leaf, side < 0 ? Color::Bytes(86, 140, 104) : Color::Bytes(58, 112, 84), 0.04f));
        }
        return mesh;
    }();
    painter.Push(place, 0, glm::vec2(radius));
    painter.Draw(peach);
    painter.Line({0.02f, 0.56f}, {0.06f, -0.7f}, 0.07f, 0.02f, Color::Bytes(160, 44, 44, 150));
    painter.Pop();
}

void DrawSteam(Painter& painter, glm::vec2 place, float height, float time) {
    static const Mesh wisps = [] {  // wisps of steam, 100 units high
        Mesh mesh;
        for (int i = 0; i < 3; ++i) {
            Polyline way;
            for (int k = 0; k <= 5; ++k) {
                const auto high = static_cast<float>(k);
                way.emplace_back(15 * static_cast<float>(i - 1) + 13 * Ink::Wave(i + 2, high * 0.8f), high * 20);
            }
            Mesh wisp = Ink::Line(Ink::Curve(way), 11, Color::Bytes(255, 252, 244), 0.5f, 1.3f);
            for (size_t n = 0; n < wisp.points.size(); ++n)
                wisp.colors[n].a *= 0.75f * std::clamp(1 - wisp.points[n].y / 100, 0.0f, 1.0f);
            mesh.Add(wisp);
        }
        return mesh;
    }();
    const float sway = Ink::Wave(7, time * 0.6f);
    painter.Push(place, 7 * sway,
                 glm::vec2(1 + 0.12f * sway, 1.05f + 0.1f * Ink::Wave(8, time * 0.8f)) * height / 100.0f);
    painter.Draw(wisps);
    painter.Pop();
}

void DrawFlame(Painter& painter, glm::vec2 wick, float height, float time) {
    constexpr float Height = 36;
    static const Mesh flame = [] {
        constexpr glm::vec2 outer[] = {{0, Height}, {9, 14}, {6, 2}, {0, -1}, {-6, 2}, {-9, 13}},
                            inner[] = {{0, 22}, {4.5f, 9}, {0, 1}, {-4.5f, 9}};
        Mesh mesh = Ink::Shape(Ink::Curve(outer), Color::Bytes(255, 186, 66), 1.5f);
        mesh.Add(Ink::Shape(Ink::Curve(inner), Color::Bytes(255, 248, 214), 1.5f));
        return mesh;
    }();
    const float flicker = Ink::Wave(4, time * 3), scale = height / Height;
    painter.Push(wick, 4 * flicker, {scale, scale * (1 + 0.1f * flicker)});
    painter.Draw(flame);
    painter.Pop();
}

void DrawSteamer(Painter& painter, glm::vec2 place, float radius, float time) {
    constexpr Color Bamboo = Color::Bytes(206, 160, 98);
    static const Mesh bun = [] {
        Polyline line;
        for (int i = 0; i <= 40; ++i) {
            const float angle = Pi * (1.3f * static_cast<float>(i) / 40 - 0.15f);
            line.emplace_back(std::cos(angle) * 1.02f, std::sin(angle) * 0.82f - 0.1f);
        }
        line.insert(line.end(), {{-0.7f, -0.62f}, {0.7f, -0.62f}});
        Mesh mesh = Ink::Bulge(line, {-0.2f, 0.3f}, Color::Bytes(255, 252, 242), Color::Bytes(226, 198, 158), 0.05f);
        for (int i = 0; i < 7; ++i) {  // folds of the bun, which meet at its top
            const float side = -0.78f + 0.26f * static_cast<float>(i);
            const Polyline fold{{0.02f * side, 66}, {side * 45, 50}, {side * 100, 12}};
            mesh.Add(
                Ink::Moved(Ink::Line(Ink::Curve(fold), 7, Color::Bytes(176, 136, 92, 150), 1, 0.15f), {0, 0}, 0.01f));
        }
        return mesh;
    }();
    const auto low = [&](float y) { return place - glm::vec2(0, radius * y); };
    Ink::DrawLight(painter, place, glm::vec2(radius * 2.1f), Color::Bytes(255, 200, 84));
    painter.Ellipse(low(0.62f), glm::vec2(1.05f, 0.3f) * radius, Darker(Bamboo, 0.45f), Darker(Bamboo, 0.45f));
    painter.Box(low(0.42f), glm::vec2(2.1f, 0.42f) * radius, 0, Lighter(Bamboo, 0.12f), Darker(Bamboo, 0.25f));
    for (const float y : {0.3f, 0.58f})
        painter.Box(low(y), glm::vec2(2.1f, 0.05f) * radius, 0, Darker(Bamboo, 0.5f).Faded(0.6f));
    painter.Ellipse(low(0.2f), glm::vec2(1.05f, 0.3f) * radius, Lighter(Bamboo, 0.25f), Lighter(Bamboo, 0.1f));
    painter.Ellipse(low(0.2f), glm::vec2(0.92f, 0.23f) * radius, Darker(Bamboo, 0.5f), Darker(Bamboo, 0.35f));
    painter.Push(place + glm::vec2(0, radius * 0.22f), 0, glm::vec2(radius * 0.84f));
    painter.Draw(bun);
    painter.Pop();
    DrawSteam(painter, place + glm::vec2(0, radius * 0.9f), radius * 1.2f, time);
}

void DrawCoin(Painter& painter, glm::vec2 place, float radius) {
    const glm::vec2 radii(radius, radius * 0.5f);
    const Color shade = Darker(Ink::Gold, 0.5f);
    painter.Ellipse(place - glm::vec2(0, radius * 0.22f), radii, shade, shade);
    painter.Ellipse(place, radii, Color::Bytes(248, 206, 104), Color::Bytes(212, 158, 56));
    painter.Box(place, glm::vec2(0.42f, 0.34f) * radius, 0, shade);
}

void DrawCoins(Painter& painter, glm::vec2 place, int count) {
    struct Coin {
        glm::vec2 place;
        float order;  // distance from the centre of the heap's base; coins close to it appear first
    };
    static const std::vector<Coin> heap = [] {
        std::vector<Coin> all;
        for (int row = 0; row < 6; ++row) {
            for (int i = 0; i < 11 - 2 * row; ++i) {
                const auto aside = static_cast<float>(i - 5 + row), high = static_cast<float>(row);
                const int number = i + 20 * row;
                all.push_back(
                    {{aside * 12 + 4 * Ink::SeededRandom(4, number) - 2, high * 9 + 3 * Ink::SeededRandom(5, number)},
                     std::abs(aside) + high * 1.9f});
            }
        }
        std::ranges::stable_sort(all, {}, &Coin::order);
        return all;
    }();
    std::vector<Coin> shown(heap.begin(), heap.begin() + std::clamp(count, 0, static_cast<int>(heap.size())));
    const float reach = 20 + 2.2f * static_cast<float>(shown.size());
    if (shown.size() > 4)
        painter.Ellipse(place - glm::vec2(0, 6), glm::vec2(1, 0.28f) * reach, Ink::Black.WithAlpha(0.4f),
                        Ink::Black.WithAlpha(0));
    std::ranges::stable_sort(shown, {}, [](const Coin& coin) { return coin.place.y; });
    for (const Coin& coin : shown) DrawCoin(painter, place + coin.place, 12);
}

// --- Square metal seals

namespace {

constexpr float Side = 200, Half = Side / 2, Radius = 15;

const Mesh& Knob() {
    static const Mesh knob = [] {
        constexpr glm::vec2 line[] = {{-52, -4}, {-48, 16}, {-26, 30}, {0, 34}, {26, 30}, {48, 16}, {52, -4}};
        Mesh mesh = Ink::Gradient(Ink::Curve(line), Color::Bytes(255, 228, 150), Color::Bytes(184, 130, 46));
        mesh.Add(Ink::Line(Ink::Curve(std::array{line[1], line[2], line[3], line[4], line[5]}), 2,
                           Color::Bytes(255, 246, 206, 170)));
        return mesh;
    }();
    return knob;
}

// Reflections on the metal of a seal.
const Mesh& Sheen() {
    static const Mesh sheen = [] {
        constexpr Color light = Color::Bytes(255, 250, 220, 66), none = light.WithAlpha(0);
        Mesh mesh;
        const int first = mesh.Add({-Half + 6, 8}, none);
        mesh.Add({-Half + 6, -40}, light);
        mesh.Add({-Half + 6, -52}, none);
        mesh.Add({8, Half - 6}, none);
        mesh.Add({40, Half - 6}, light);
        mesh.Add({52, Half - 6}, none);
        mesh.Quad(first, first + 1, first + 4, first + 3);
        mesh.Quad(first + 1, first + 2, first + 5, first + 4);
        return mesh;
    }();
    return sheen;
}

}  // namespace

void DrawOfficeSeal(Painter& painter, float width, bool isLit, float worn) {
    const auto metal = [worn](int r, int g, int b, int a = 255) { return Darker(Color::Bytes(r, g, b, a), worn); };
    painter.Push({0, 0}, 0, glm::vec2(width / Side));
    if (isLit) Ink::DrawLight(painter, {0, 0}, glm::vec2(Side), Color::Bytes(255, 206, 110, 160));
    for (const auto& [x, turn, color] :
         {std::tuple(-13.0f, 7.0f, Ink::Red), {13.0f, -8.0f, Ink::Darker(Ink::Red, 0.2f)}}) {
        painter.Push({x, Half + 18}, turn);
        painter.Box({0, 31}, {16, 62}, 3, Ink::Lighter(color, 0.12f), color);
        painter.Pop();
    }
    painter.Box({9, -11}, glm::vec2(Side), Radius, Color::Bytes(112, 72, 26), Color::Bytes(78, 48, 18));
    painter.Push({0, Half});
    painter.Draw(Knob(), Darker(Color{}, worn));
    painter.Ellipse({0, 15}, {13, 9}, Color::Bytes(96, 58, 22), Color::Bytes(150, 98, 36));
    painter.Pop();
    painter.Box({0, 0}, glm::vec2(Side), Radius, metal(250, 212, 124), metal(200, 146, 56));
    painter.Draw(Sheen(), Color{}.Faded(1 - worn));
    painter.Frame({0, 0}, glm::vec2(Side - 2), Radius - 1, 2, metal(255, 240, 190, 150));
    painter.Frame({0, -2}, glm::vec2(Side - 30), 8, 3, metal(255, 236, 176, 170));
    painter.Frame({0, 0}, glm::vec2(Side - 30), 8, 3.4f, metal(122, 78, 26));
    painter.Pop();
}

void DrawSealMould(Painter& painter, float width) {
    painter.Push({0, 0}, 0, glm::vec2(width / Side));
    painter.Box({0, -0.5f}, {Side + 4, Side + 5}, Radius + 1, Color::Bytes(118, 102, 88, 130),
                Color::Bytes(150, 128, 104, 150));
    painter.Box({0, 0}, glm::vec2(Side), Radius, Color::Bytes(10, 8, 8), Color::Bytes(32, 27, 24));
    painter.Frame({0, 0}, glm::vec2(Side - 34), 8, 2.4f, Color::Bytes(84, 73, 64));
    painter.Pop();
}

// --- Background for rewards

static Mesh PaintCloth() {
    const Color cloth = Color::Bytes(58, 72, 118);
    constexpr glm::vec2 corners[] = {{0, 200},    {70, 120},   {206, 36}, {232, 0},   {190, -44}, {84, -118}, {0, -186},
                                     {-84, -118}, {-190, -44}, {-232, 0}, {-206, 36}, {-70, 120}, {0, 200}};
    Polyline outline = Ink::Curve(corners);
    outline.pop_back();
    std::vector<Color> colors;
    for (const glm::vec2 point : outline) {
        const float light = std::clamp(0.5f + point.y / 360 - point.x / 700, 0.0f, 1.0f);
        colors.push_back(Color::Mix(Darker(cloth, 0.35f), Lighter(cloth, 0.16f), light));
    }
    Mesh mesh = Ink::Shape(outline, colors, 1.5f);
    const auto fold = [&](const Polyline& way) {
        mesh.Add(Ink::Line(Ink::Curve(way), 9, Darker(cloth, 0.5f).Faded(0.65f), 1, 0.1f));
    };
    for (const float side : {-1.0f, 1.0f}) {
        fold({{side * 214, 4}, {side * 150, 22}, {side * 96, 60}});
        fold({{side * 210, -6}, {side * 150, -34}, {side * 110, -70}});
    }
    fold({{0, 184}, {-14, 130}, {-40, 104}});
    fold({{0, -170}, {12, -126}, {40, -100}});
    Polyline hem;
    for (const glm::vec2 point : outline) hem.push_back(point * 0.94f);
    hem.push_back(hem.front());
    mesh.Add(Ink::Line(hem, 2, Ink::Gold.Faded(0.7f)));
    return mesh;
}

void DrawCloth(Painter& painter, glm::vec2 size) {
    static const Mesh cloth = PaintCloth();
    painter.Push({0, 0}, 0, size / glm::vec2(464, 386));
    painter.Ellipse({0, -150}, {230, 40}, Ink::Black.WithAlpha(0.5f), Ink::Black.WithAlpha(0));
    painter.Draw(cloth);
    painter.Pop();
}

}  // namespace Decor
