/*
 * Paints the tree, its coins and the shower that an exchange sets off. The scenery meshes are
 * built on first use and then kept, while coins are placed anew in each frame. Shake only records
 * the time, the luck and the new size of the heap; Draw derives the sway and each coin's fall from
 * the time that has passed since. Nothing is simulated from frame to frame, and positions come
 * from seeded random numbers, so a coin lands exactly where it will later lie.
 */
#include "city/gold/MoneyTree.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/scene/Time.h"
#include "platform/ui/Shapes.h"
#include "platform/ui/Skin.h"

namespace {

constexpr Color Bark = Color::Bytes(50, 38, 33), Thread = Color::Bytes(112, 24, 20);
// The point where the trunk meets the ground: the tree sways about it, and the shadow and the heap
// are placed by it.
constexpr glm::vec2 Foot{-205, -286};

struct Tree {
    Mesh wood;
    std::vector<glm::vec2> twigs;  // ends of the twigs, where coins hang

    struct Twig {
        float part;   // position along the bough, 0 to 1
        float reach;  // the twig's length; positive to the left of the bough, negative to the right
    };
    // Paints one tapering bough with its highlight and twigs. The final width is the fraction "to"
    // of the initial one, and the order of calls decides the order of the entries in twigs.
    void Bough(const Ink::Polyline& points, float width, float to, int seed, std::initializer_list<Twig> its) {
        const Ink::Polyline way = Ink::Curve(points);
        wood.Add(Ink::Tinted(Ink::Paint(way, {.width = width, .wet = 1, .to = to, .seed = seed}), Bark));
        Ink::Polyline lit;  // highlight on the bark, as a dry brush stroke
        for (size_t i = way.size() / 8; i < way.size(); ++i) {
            const float part = static_cast<float>(i) / static_cast<float>(way.size());
            // The highlight lies to the upper left of the middle line and moves closer as the
            // bough gets thinner. For a width of 30 and a "to" of 0.16, the factor halfway is
            // 17.4, so the shift is about 3 left and 2.3 up.
            lit.push_back(way[i] + glm::vec2(-0.17f, 0.13f) * width * (1 - (1 - to) * part));
        }
        const Ink::Stroke dry{.width = width * 0.42f, .wet = 0.05f, .from = 0.5f, .to = 0.2f, .seed = seed + 20};
        wood.Add(Ink::Tinted(Ink::Paint(lit, dry), Color::Bytes(168, 134, 100, 120)));
        int number = 0;
        for (const Twig& twig : its) {
            // Stopping at the last but one point keeps at + 1 within the curve, even for a part of
            // 1.
            const size_t at = std::min(way.size() - 2, static_cast<size_t>(twig.part * static_cast<float>(way.size())));
            const glm::vec2 ahead = glm::normalize(way[at + 1] - way[at]);
            const glm::vec2 aside = glm::vec2(-ahead.y, ahead.x) * (twig.reach > 0 ? 1.0f : -1.0f);
            const float far = std::abs(twig.reach);
            // The twig leaves at 45 degrees: a reach of 46 ends 34.5 ahead and 34.5 to the side.
            // The middle point below lies further ahead than aside, which bends the twig.
            const glm::vec2 end = way[at] + (ahead + aside) * far * 0.75f;
            const Ink::Polyline bent{way[at], way[at] + ahead * far * 0.45f + aside * far * 0.2f, end};
            const Ink::Stroke thin{.width = 10, .wet = 1, .to = 0.22f, .seed = seed + number++};
            wood.Add(Ink::Tinted(Ink::Paint(Ink::Curve(bent), thin), Bark));
            twigs.push_back(end);
        }
        twigs.push_back(way.back());
    }

    Tree() {
        for (const float side : {-1.0f, -0.45f, 0.5f, 1.0f}) {
            const Ink::Polyline root{{-206 + side * 12, -236}, {-208 + side * 44, -276}, {-212 + side * 104, -292}};
            wood.Add(Ink::Tinted(Ink::Paint(Ink::Curve(root), {.width = 30, .wet = 1, .to = 0.12f}), Bark));
        }
        Bough({{-212, -286}, {-180, -170}, {-214, -60}, {-178, 52}}, 68, 0.5f, 3, {});
        // Has to stay between the trunk and the first real bough, since Bough also adds the
        // trunk's own end.
        twigs.clear();  // the trunk has no twigs with coins
        Bough({{-206, -84}, {-300, -36}, {-400, -24}, {-496, -60}}, 30, 0.16f, 4, {{0.45f, 46}, {0.7f, -36}});
        Bough({{-198, -4}, {-286, 74}, {-396, 92}, {-500, 62}}, 30, 0.16f, 5, {{0.4f, 44}, {0.66f, -44}, {0.78f, 46}});
        Bough({{-182, 36}, {-232, 138}, {-322, 206}, {-428, 206}}, 28, 0.16f, 6,
              {{0.36f, 50}, {0.62f, -52}, {0.72f, 52}});
        Bough({{-178, 40}, {-142, 136}, {-186, 220}, {-160, 290}}, 28, 0.16f, 7, {{0.46f, 46}, {0.6f, -50}});
        Bough({{-180, 28}, {-92, 118}, {-16, 200}, {74, 244}}, 30, 0.16f, 8, {{0.42f, 46}, {0.55f, -50}, {0.7f, 46}});
        Bough({{-196, -48}, {-70, 36}, {110, 96}, {330, 146}, {590, 150}}, 36, 0.2f, 9, {{0.28f, 46}, {0.4f, -46}});
        // Works only directly after the last bough, whose end is then the last entry. It leaves 20
        // places for coins.
        twigs.pop_back();  // no coin at the end of the last bough, where the slips with past results hang
    }
};

const Tree& TheTree() {
    static const Tree tree;
    return tree;
}

const Mesh& Hills() {
    static const Mesh land = [] {
        Mesh mesh = Ink::Bands({{360, Color::Bytes(247, 239, 222)}, {-360, Color::Bytes(232, 214, 178)}});
        const auto hills = [&](float height, float swing, float length, int seed, float depth, Color color) {
            const auto ridge = [=](float x) { return height + swing * Ink::Wave(seed, x / length); };
            mesh.Add(Ink::Range(ridge, depth, color, color.WithAlpha(0)));
        };
        // The far hills come first so that the nearer, darker ones cover their lower part.
        hills(-40, 30, 300, 5, 200, Color::Bytes(196, 190, 166));
        hills(-130, 26, 220, 9, 170, Color::Bytes(158, 166, 146));
        mesh.Add(Ink::Bands({{-210, Color::Bytes(222, 200, 158, 0)}, {-360, Color::Bytes(196, 168, 120)}}));
        return mesh;
    }();
    return land;
}

// A coin with a square hole, of radius 1.
const Mesh& Coin() {
    static const Mesh coin = [] {
        const auto lit = [](const Ink::Polyline& outline, Color bright, Color dim) {
            std::vector<Color> colors;
            // Light falls from the upper left: the point (-0.7, 0.7) gives 1.2, clamped to 1 for
            // the bright color, and (0.7, -0.7) gives -0.2, clamped to 0 for the dim one.
            for (const glm::vec2 point : outline)
                colors.push_back(Color::Mix(dim, bright, std::clamp(0.5f + (point.y - point.x) * 0.5f, 0.0f, 1.0f)));
            return Ink::Shape(outline, colors, 0.05f);
        };
        const auto square = [](float half) {
            return Ink::Polyline{{-half, -half}, {half, -half}, {half, half}, {-half, half}};
        };
        constexpr Color light = Color::Bytes(255, 232, 158);
        Mesh mesh = Ink::Shape(Ink::Oval({0.07f, -0.07f}, {1, 1}), Color::Bytes(120, 78, 22), 0.05f);
        mesh.Add(lit(Ink::Oval({0, 0}, {1, 1}), light, Color::Bytes(198, 138, 44)));
        // Here the darker color is passed as the bright one, which reverses the shading and makes
        // the ring look sunken.
        mesh.Add(lit(Ink::Oval({0, 0}, {0.84f, 0.84f}), Color::Bytes(188, 130, 42), Color::Bytes(246, 206, 112)));
        mesh.Add(lit(Ink::Oval({0, 0}, {0.78f, 0.78f}), Color::Bytes(236, 186, 82), Color::Bytes(222, 166, 62)));
        mesh.Add(Ink::Shape(square(0.36f), light, 0.05f));
        mesh.Add(Ink::Shape(square(0.27f), Color::Bytes(92, 56, 20), 0.05f));
        return mesh;
    }();
    return coin;
}

// turned: 1 is the front view, 0 the edge.
void DrawCoin(Painter& painter, glm::vec2 place, float radius, float degrees, float turned = 1) {
    // Only the width shrinks as the coin turns; a negative value shows it mirrored.
    painter.Push(place, degrees, {radius * turned, radius});
    painter.Draw(Coin());
    painter.Pop();
}

constexpr int Heap = 34;

// Position of the i-th coin on the ground, sorted from back to front.
glm::vec2 PlaceInHeap(int i) {
    // Adding two random numbers makes places near the middle more frequent than those at the
    // sides. Later rows lie lower and spread less: for i = 17, row is 0.5 and the factor is 245
    // instead of 290.
    const float aside = Ink::SeededRandom(41, i) + Ink::SeededRandom(42, i) - 1, row = static_cast<float>(i) / Heap;
    return {Foot.x + aside * (290 - 90 * row), -262 - 60 * row - 6 * Ink::SeededRandom(43, i)};
}

constexpr float FallSeconds = 0.9f;

}  // namespace

glm::vec2 MoneyTree::Hook(int number) {
    // The hooks are 94 apart and rise with the bough until it levels off: number 0 is at (176,
    // about 118), number 1 at (270, about 139), and from number 2 on the height stays at 152.
    const float x = 176 + 94 * static_cast<float>(number);
    return {x, 112 + 40 * std::min(1.0f, (x - 150) / 180)};
}

void MoneyTree::Shake(bool isLucky) {
    m_shaken = Time::RealNow();
    m_isLucky = isLucky;
    // The heap stops growing at 34 coins, whatever the number of exchanges.
    m_heap = std::min(Heap, m_heap + (isLucky ? 16 : 4));
}

void MoneyTree::Rest() {
    // Sets the last shake far into the past, so that Draw finds no sway left.
    m_shaken = -100;
    m_heap = 0;
}

void MoneyTree::Draw(Painter& painter) {
    const auto seconds = static_cast<float>(std::min(Time::RealNow() - m_shaken, 100.0));
    // The sway fades quickly: after one second about 5% of it is left. A normal exchange starts at
    // 0.3 of the lucky strength.
    const float strength = (m_isLucky ? 1.0f : 0.3f) * std::exp(-seconds * 3);
    const float sway = strength * std::sin(seconds * 26);
    painter.Draw(Hills());
    painter.Push({-176, 86});
    Skin::Draw(painter, Skin::Sun, {450, 450}, Color::Bytes(196, 52, 40));
    painter.Pop();
    painter.Ellipse(Foot, {330, 40}, Ink::Black.WithAlpha(0.34f), Ink::Black.WithAlpha(0));
    // The first push turns about a point just above the foot and the second moves the origin back,
    // so the tree and its coins keep their usual coordinates. Both need their own Pop.
    painter.Push(Foot + glm::vec2(0, 6), sway * 0.5f);
    painter.Push(-Foot - glm::vec2(0, 6));
    painter.Draw(TheTree().wood);
    DrawCoins(painter, sway);
    painter.Pop();
    painter.Pop();
    // Drawn after both pops, because coins that have left the tree must not sway with it.
    DrawShower(painter, seconds);
}

void MoneyTree::DrawCoins(Painter& painter, float sway) const {
    const std::vector<glm::vec2>& twigs = TheTree().twigs;
    const int all = static_cast<int>(twigs.size());
    const float now = Time::RealIdleTime();
    for (int i = 0; i < all; ++i) {
        // Steps of 7 spread the remaining coins over the tree. They reach each twig once only
        // because 7 and the 20 twigs have no common factor, so check this when changing the
        // boughs.
        const glm::vec2 twig = twigs[static_cast<size_t>(i * 7 % all)];
        // Compares i / all with left / most without dividing. With 20 twigs, left = 3 and most =
        // 10, coins hang for i from 0 to 5, and the others show just a bit of red thread.
        if (i * most >= all * left) {
            painter.Line(twig, twig - glm::vec2(0, 9), 1.5f, 1.5f, Ink::Red.Faded(0.8f));
            continue;
        }
        // A slow swing of its own for each coin, plus the sway of the tree in differing strength.
        // The origin is the twig, so thread and coin turn about it.
        painter.Push(twig, 2 * Ink::Wave(60 + i, now * 0.5f) + 22 * sway * (0.6f + Ink::SeededRandom(61, i)));
        painter.Line({0, 0}, {0, -32}, 1.6f, 1.6f, Thread);
        DrawCoin(painter, {0, -32}, 25, 24 * (Ink::SeededRandom(3, i) - 0.5f));
        painter.Pop();
    }
}

// Coins fall one after the other and stay in the heap.
void MoneyTree::DrawShower(Painter& painter, float seconds) const {
    // The last coins of the heap are the ones that fall. With 10 coins after a normal exchange, 0
    // to 5 lie still and 6 to 9 start 0.05 seconds apart. Once the heap is full, its last coins
    // fall again.
    const int falling = std::min(m_heap, m_isLucky ? 16 : 4);
    const auto gone = [&](int i) {  // progress of the coin's fall; 1: on the ground
        const int turn = i - (m_heap - falling);
        return turn < 0 ? 1.0f : (seconds - 0.05f * static_cast<float>(turn)) / FallSeconds;
    };
    for (int i = 0; i < m_heap; ++i) {
        // Coins at rest get a pass of their own, so that falling ones are drawn over the whole
        // heap.
        if (gone(i) < 1) continue;
        const glm::vec2 place = PlaceInHeap(i);
        painter.Ellipse(place - glm::vec2(0, 8), {26, 8}, Ink::Black.WithAlpha(0.3f), Ink::Black.WithAlpha(0));
        // Halving the height after the turn makes the coin appear to lie flat on the ground.
        painter.Push(place, 0, {1, 0.5f});
        DrawCoin(painter, {0, 0}, 22, 360 * Ink::SeededRandom(44, i));
        painter.Pop();
    }
    const std::vector<glm::vec2>& twigs = TheTree().twigs;
    for (int i = 0; i < m_heap; ++i) {
        const float part = gone(i);
        // A negative part means that it isn't this coin's turn yet; from 1 on, the first loop has
        // drawn it.
        if (part < 0 || part >= 1) continue;
        const glm::vec2 from = twigs[static_cast<size_t>(i) * 5 % twigs.size()], to = PlaceInHeap(i);
        // Sideways movement is even, while the drop grows with the square of the time as under
        // gravity: at half time the coin is halfway across but only a quarter of the way down.
        const glm::vec2 place(from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part * part);
        painter.Line(place + glm::vec2(0, 90 * part), place, 0, 22, Ink::Light.Faded(0.35f));
        // The cosine spins the coin about its upright axis, and adding i keeps neighbors from
        // turning in step.
        DrawCoin(painter, place, 21, 500 * part, std::cos(9 * part + static_cast<float>(i)));
    }
}
