/*
 * Draws the background scene with the coin tree: hills, sun, boughs, hanging coins and a heap of
 * fallen ones. The meshes of the hills, the tree and the coin are built once on first use and then
 * reused. Shake only stores the time, the kind of exchange and the size of the heap; Draw works
 * out the sway and the falling coins from the seconds since then, so no animation state is stepped
 * from frame to frame. The twig ends collected while the tree is built serve both as hanging
 * places and as starting points of falling coins.
 */
#include "city/gold/scenery/MoneyTree.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/scene/Time.h"
#include "platform/ui/Shapes.h"
#include "platform/ui/Skin.h"

namespace {

constexpr Color BarkColor = Color::Bytes(50, 38, 33), ThreadColor = Color::Bytes(112, 24, 20);
constexpr glm::vec2 TrunkBase{-205, -286};

struct CoinTree {
    Mesh woodMesh;
    std::vector<glm::vec2> twigEnds;  // ends of the twigs, where coins hang

    struct Twig {
        float branchFraction;  // position along the bough, 0 to 1
        float signedLength;    // the twig's length; positive to the left of the bough, negative to the right
    };
    // Paints a tapering bough with its twigs and appends the end of each twig, then the bough's
    // own end, to twigEnds. The constructor relies on this order when it removes ends again.
    void AddBranch(const Ink::Polyline& points, float width, float endWidth, int seed,
                   std::initializer_list<Twig> branchTwigs) {
        const Ink::Polyline path = Ink::Curve(points);
        woodMesh.Add(Ink::Recolored(
            Ink::PaintStroke(path, {.width = width, .wetFraction = 1, .endWidthScale = endWidth, .seed = seed}),
            BarkColor));
        Ink::Polyline highlight;  // highlight on the bark, as a dry brush stroke
        for (size_t i = path.size() / 8; i < path.size(); ++i) {
            const float fraction = static_cast<float>(i) / static_cast<float>(path.size());
            // The highlight is moved towards the upper left by a share of the local bough width,
            // so it stays on the bark as the bough tapers. With width 30 and endWidth 0.16, the
            // factor halfway is 0.58, which gives an offset of about (-3, 2.3).
            highlight.push_back(path[i] + glm::vec2(-0.17f, 0.13f) * width * (1 - (1 - endWidth) * fraction));
        }
        const Ink::Stroke dryStroke{.width = width * 0.42f,
                                    .wetFraction = 0.05f,
                                    .startWidthScale = 0.5f,
                                    .endWidthScale = 0.2f,
                                    .seed = seed + 20};
        woodMesh.Add(Ink::Recolored(Ink::PaintStroke(highlight, dryStroke), Color::Bytes(168, 134, 100, 120)));
        int twigNumber = 0;
        for (const Twig& twig : branchTwigs) {
            // The cap at size - 2 keeps pathIndex + 1 inside the path for the direction below; the
            // path needs at least two points.
            const size_t pathIndex =
                std::min(path.size() - 2, static_cast<size_t>(twig.branchFraction * static_cast<float>(path.size())));
            const glm::vec2 direction = glm::normalize(path[pathIndex + 1] - path[pathIndex]);
            const glm::vec2 normal = glm::vec2(-direction.y, direction.x) * (twig.signedLength > 0 ? 1.0f : -1.0f);
            const float length = std::abs(twig.signedLength);
            // Equal steps along and away from the bough put the twig's end at 45 degrees to it: a
            // length of 46 gives 34.5 each way.
            const glm::vec2 twigEnd = path[pathIndex] + (direction + normal) * length * 0.75f;
            const Ink::Polyline twigPath{
                path[pathIndex], path[pathIndex] + direction * length * 0.45f + normal * length * 0.2f, twigEnd};
            const Ink::Stroke twigStroke{
                .width = 10, .wetFraction = 1, .endWidthScale = 0.22f, .seed = seed + twigNumber++};
            woodMesh.Add(Ink::Recolored(Ink::PaintStroke(Ink::Curve(twigPath), twigStroke), BarkColor));
            twigEnds.push_back(twigEnd);
        }
        twigEnds.push_back(path.back());
    }

    CoinTree() {
        for (const float side : {-1.0f, -0.45f, 0.5f, 1.0f}) {
            const Ink::Polyline rootPath{{-206 + side * 12, -236}, {-208 + side * 44, -276}, {-212 + side * 104, -292}};
            woodMesh.Add(Ink::Recolored(
                Ink::PaintStroke(Ink::Curve(rootPath), {.width = 30, .wetFraction = 1, .endWidthScale = 0.12f}),
                BarkColor));
        }
        AddBranch({{-212, -286}, {-180, -170}, {-214, -60}, {-178, 52}}, 68, 0.5f, 3, {});
        twigEnds.clear();  // the trunk has no twigs with coins
        AddBranch({{-206, -84}, {-300, -36}, {-400, -24}, {-496, -60}}, 30, 0.16f, 4, {{0.45f, 46}, {0.7f, -36}});
        AddBranch({{-198, -4}, {-286, 74}, {-396, 92}, {-500, 62}}, 30, 0.16f, 5,
                  {{0.4f, 44}, {0.66f, -44}, {0.78f, 46}});
        AddBranch({{-182, 36}, {-232, 138}, {-322, 206}, {-428, 206}}, 28, 0.16f, 6,
                  {{0.36f, 50}, {0.62f, -52}, {0.72f, 52}});
        AddBranch({{-178, 40}, {-142, 136}, {-186, 220}, {-160, 290}}, 28, 0.16f, 7, {{0.46f, 46}, {0.6f, -50}});
        AddBranch({{-180, 28}, {-92, 118}, {-16, 200}, {74, 244}}, 30, 0.16f, 8,
                  {{0.42f, 46}, {0.55f, -50}, {0.7f, 46}});
        AddBranch({{-196, -48}, {-70, 36}, {110, 96}, {330, 146}, {590, 150}}, 36, 0.2f, 9, {{0.28f, 46}, {0.4f, -46}});
        twigEnds.pop_back();  // no coin at the end of the last bough, where the slips with past results hang
    }
};

const CoinTree& GetCoinTree() {
    static const CoinTree coinTree;
    return coinTree;
}

const Mesh& HillsMesh() {
    static const Mesh landscape = [] {
        Mesh mesh = Ink::FullScreenGradient({{360, Color::Bytes(247, 239, 222)}, {-360, Color::Bytes(232, 214, 178)}});
        const auto addHills = [&](float height, float amplitude, float waveLength, int seed, float depth, Color color) {
            const auto ridgeY = [=](float x) { return height + amplitude * Ink::Wave(seed, x / waveLength); };
            mesh.Add(Ink::PaintHillRange(ridgeY, depth, color, color.WithAlpha(0)));
        };
        addHills(-40, 30, 300, 5, 200, Color::Bytes(196, 190, 166));
        addHills(-130, 26, 220, 9, 170, Color::Bytes(158, 166, 146));
        mesh.Add(
            Ink::FullScreenGradient({{-210, Color::Bytes(222, 200, 158, 0)}, {-360, Color::Bytes(196, 168, 120)}}));
        return mesh;
    }();
    return landscape;
}

// A coin with a square hole, of radius 1.
const Mesh& CoinMesh() {
    static const Mesh coin = [] {
        // Lights the outline from the upper left: the point (-0.7, 0.7) gets the bright colour,
        // (0.7, -0.7) the dim one, and (0.7, 0.7) an even mix.
        const auto shadeOutline = [](const Ink::Polyline& outline, Color bright, Color dim) {
            std::vector<Color> vertexColors;
            for (const glm::vec2 point : outline)
                vertexColors.push_back(
                    Color::Mix(dim, bright, std::clamp(0.5f + (point.y - point.x) * 0.5f, 0.0f, 1.0f)));
            return Ink::Shape(outline, vertexColors, 0.05f);
        };
        const auto squareOutline = [](float halfSize) {
            return Ink::Polyline{
                {-halfSize, -halfSize}, {halfSize, -halfSize}, {halfSize, halfSize}, {-halfSize, halfSize}};
        };
        constexpr Color lightGold = Color::Bytes(255, 232, 158);
        Mesh mesh = Ink::Shape(Ink::EllipsePoints({0.07f, -0.07f}, {1, 1}), Color::Bytes(120, 78, 22), 0.05f);
        mesh.Add(shadeOutline(Ink::EllipsePoints({0, 0}, {1, 1}), lightGold, Color::Bytes(198, 138, 44)));
        // The darker colour is passed as the bright one here, so this ring is shaded the other way
        // round and the face looks sunk into the rim.
        mesh.Add(shadeOutline(Ink::EllipsePoints({0, 0}, {0.84f, 0.84f}), Color::Bytes(188, 130, 42),
                              Color::Bytes(246, 206, 112)));
        mesh.Add(shadeOutline(Ink::EllipsePoints({0, 0}, {0.78f, 0.78f}), Color::Bytes(236, 186, 82),
                              Color::Bytes(222, 166, 62)));
        mesh.Add(Ink::Shape(squareOutline(0.36f), lightGold, 0.05f));
        mesh.Add(Ink::Shape(squareOutline(0.27f), Color::Bytes(92, 56, 20), 0.05f));
        return mesh;
    }();
    return coin;
}

// facing: 1 is the front view, 0 the edge.
void DrawCoin(Painter& painter, glm::vec2 position, float radius, float degrees, float facing = 1) {
    painter.Push(position, degrees, {radius * facing, radius});
    painter.Draw(CoinMesh());
    painter.Pop();
}

constexpr int MaxFallenCoins = 34;

// Position of the i-th coin on the ground, sorted from back to front.
glm::vec2 FallenCoinPosition(int i) {
    // The position depends on i alone, so a coin lands exactly where the heap shows it afterwards.
    // Later coins lie nearer and in a narrower row: coin 0 is spread over 290 to each side near y
    // -262, coin 17 over 245 near -292.
    const float unitX = Ink::SeededRandom(41, i) + Ink::SeededRandom(42, i) - 1,
                rowFraction = static_cast<float>(i) / MaxFallenCoins;
    return {TrunkBase.x + unitX * (290 - 90 * rowFraction), -262 - 60 * rowFraction - 6 * Ink::SeededRandom(43, i)};
}

constexpr float FallSeconds = 0.9f;

}  // namespace

// The hooks rise with the bough and then stay level: number 0 gives about (176, 118), 1 about
// (270, 139), and from 2 on y is 152.
glm::vec2 MoneyTree::HookPosition(int number) {
    const float x = 176 + 94 * static_cast<float>(number);
    return {x, 112 + 40 * std::min(1.0f, (x - 150) / 180)};
}

// Changes nothing about the hanging coins, which follow remainingExchanges. Once the heap is at
// its limit, the count stays at 34 and the last coins of the heap fall once more.
void MoneyTree::Shake(bool isCrit) {
    m_lastShakeTime = Time::RealNow();
    m_isCritExchange = isCrit;
    m_fallenCoinCount = std::min(MaxFallenCoins, m_fallenCoinCount + (isCrit ? 16 : 4));
}

void MoneyTree::ClearFallenCoins() {
    m_lastShakeTime = -100;
    m_fallenCoinCount = 0;
}

void MoneyTree::Draw(Painter& painter) {
    const auto seconds = static_cast<float>(std::min(Time::RealNow() - m_lastShakeTime, 100.0));
    const float swayStrength = (m_isCritExchange ? 1.0f : 0.3f) * std::exp(-seconds * 3);
    const float sway = swayStrength * std::sin(seconds * 26);
    painter.Draw(HillsMesh());
    painter.Push({-176, 86});
    Skin::Draw(painter, Skin::Sun, {450, 450}, Color::Bytes(196, 52, 40));
    painter.Pop();
    painter.Ellipse(TrunkBase, {330, 40}, Ink::Black.WithAlpha(0.34f), Ink::Black.WithAlpha(0));
    // Turns the tree about a pivot near the foot of the trunk: move there, rotate, move back. The
    // hanging coins share this transform to stay on their twigs; the fallen ones are drawn after
    // both Pops, since the ground doesn't sway.
    painter.Push(TrunkBase + glm::vec2(0, 6), sway * 0.5f);
    painter.Push(-TrunkBase - glm::vec2(0, 6));
    painter.Draw(GetCoinTree().woodMesh);
    DrawHangingCoins(painter, sway);
    painter.Pop();
    painter.Pop();
    DrawFallingCoins(painter, seconds);
}

void MoneyTree::DrawHangingCoins(Painter& painter, float sway) const {
    const std::vector<glm::vec2>& twigEnds = GetCoinTree().twigEnds;
    const int twigCount = static_cast<int>(twigEnds.size());
    const float now = Time::RealIdleAnimationTime();
    for (int i = 0; i < twigCount; ++i) {
        // The tree has 20 twig ends. As 7 shares no factor with 20, i * 7 % 20 reaches each end
        // once, in a scattered order. Boughs that make the count a multiple of 7 would break this.
        const glm::vec2 twigEnd = twigEnds[static_cast<size_t>(i * 7 % twigCount)];
        // Compares i / twigCount with remainingExchanges / maxExchanges by multiplication, so no
        // fraction is rounded away. With 20 ends and 3 of 10 exchanges left, i from 0 to 5 keep
        // their coins; i = 0 keeps its coin as long as one exchange is left.
        if (i * maxExchanges >= twigCount * remainingExchanges) {
            painter.Line(twigEnd, twigEnd - glm::vec2(0, 9), 1.5f, 1.5f, Ink::Red.Faded(0.8f));
            continue;
        }
        painter.Push(twigEnd, 2 * Ink::Wave(60 + i, now * 0.5f) + 22 * sway * (0.6f + Ink::SeededRandom(61, i)));
        painter.Line({0, 0}, {0, -32}, 1.6f, 1.6f, ThreadColor);
        DrawCoin(painter, {0, -32}, 25, 24 * (Ink::SeededRandom(3, i) - 0.5f));
        painter.Pop();
    }
}

// Coins fall one after the other and stay in the heap.
void MoneyTree::DrawFallingCoins(Painter& painter, float seconds) const {
    const int fallingCount = std::min(m_fallenCoinCount, m_isCritExchange ? 16 : 4);
    const auto fallProgress = [&](int i) {  // progress of the coin's fall; 1: on the ground
        // The coins of the latest shake are the last ones in the heap. After 4 coins and then a
        // crit of 16, coins 0 to 3 get a negative index and count as landed; coin 19 starts after
        // 0.75 s and lands at 1.65 s.
        const int fallIndex = i - (m_fallenCoinCount - fallingCount);
        return fallIndex < 0 ? 1.0f : (seconds - 0.05f * static_cast<float>(fallIndex)) / FallSeconds;
    };
    for (int i = 0; i < m_fallenCoinCount; ++i) {
        if (fallProgress(i) < 1) continue;
        const glm::vec2 position = FallenCoinPosition(i);
        painter.Ellipse(position - glm::vec2(0, 8), {26, 8}, Ink::Black.WithAlpha(0.3f), Ink::Black.WithAlpha(0));
        painter.Push(position, 0, {1, 0.5f});
        DrawCoin(painter, {0, 0}, 22, 360 * Ink::SeededRandom(44, i));
        painter.Pop();
    }
    const std::vector<glm::vec2>& twigEnds = GetCoinTree().twigEnds;
    for (int i = 0; i < m_fallenCoinCount; ++i) {
        const float progress = fallProgress(i);
        // Coins that haven't started yet aren't drawn, and landed ones were drawn by the loop
        // above, so falling coins pass in front of the heap.
        if (progress < 0 || progress >= 1) continue;
        const glm::vec2 start = twigEnds[static_cast<size_t>(i) * 5 % twigEnds.size()], end = FallenCoinPosition(i);
        // x moves evenly and y with the square of the progress, like a fall from rest: after half
        // the time, a coin has covered a quarter of the height.
        const glm::vec2 position(start.x + (end.x - start.x) * progress,
                                 start.y + (end.y - start.y) * progress * progress);
        painter.Line(position + glm::vec2(0, 90 * progress), position, 0, 22, Ink::Light.Faded(0.35f));
        DrawCoin(painter, position, 21, 500 * progress, std::cos(9 * progress + static_cast<float>(i)));
    }
}
