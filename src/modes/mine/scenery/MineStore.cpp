/*
 * Paints the furnishings of the mine windows: a timbered store room, a basket with the yield of a
 * mine, and battle reports on wooden slips. Room and basket keep their costly shapes as meshes and
 * rebuild them only when the size or the type of mine changes; glow, shadows and slips are painted
 * directly in each Draw. Overlaps come from the order of painting, so moving a call changes what
 * hides what. ReportSlip::DrawSlip supplies the bare slip for both the full report and the small
 * icon.
 */
#include "modes/mine/scenery/MineStore.h"

#include <array>
#include <cmath>

#include "modes/mine/scenery/Rock.h"
#include "platform/scene/Time.h"

using Ink::Polyline;

void StoreRoom::Draw(Painter& painter) {
    // The outline is scaled to the size when it is built, so a new size needs a new mesh; the tint
    // is applied on drawing and needs none.
    if (m_meshSize != size) {
        m_meshSize = size;
        const glm::vec2 half = size / 2.0f;
        Polyline wall, shadow;
        for (glm::vec2 point : Rock::RoughOutline({0, 0}, {1, 1}, 0.08f, 12, 48, 2.6f)) {
            // Keeps 30 percent of the depth below -0.62, so the lowest point moves from -1 to
            // about -0.73. The posts below stand at the same -0.62.
            if (point.y < -0.62f) point.y = -0.62f + (point.y + 0.62f) * 0.3f;  // makes the room's floor flatter
            wall.push_back(point * half);
            // The shadow is the wall enlarged by 14 percent and fades to nothing at its edge; the
            // wall then covers its middle.
            shadow.push_back(wall.back() * 1.14f);
        }
        m_mesh = Ink::RadialGradient(shadow, {0, 0}, Color::Bytes(22, 16, 15), Color::Bytes(22, 16, 15, 0));
        m_mesh.Add(Ink::RadialGradient(wall, half * glm::vec2(-0.36f, -0.06f), Color::Bytes(216, 152, 92),
                                       Color::Bytes(82, 57, 45)));
        Polyline edge = wall;
        // Repeating the first two points closes the line and carries it past its own start, so
        // that no gap shows there.
        edge.insert(edge.end(), {wall[0], wall[1]});
        m_mesh.Add(Ink::Line(edge, 4.5f, Rock::EdgeColor));
        const Color wood = Color::Bytes(152, 110, 72), dark = Color::Bytes(66, 46, 38);
        const float beamY = half.y * 0.64f, floorY = -half.y * 0.62f;
        // The whole frame is drawn dark first and then narrower in wood, which leaves a dark
        // border of 2 units. Doing it piece by piece would put dark lines across the joints.
        for (const auto& [width, color] : {std::pair(12.0f, dark), {8.0f, wood}}) {
            for (const float side : {-1.0f, 1.0f})
                m_mesh.Add(Ink::Line({{side * half.x * 0.84f, floorY}, {side * half.x * 0.8f, beamY}}, width, color));
            m_mesh.Add(Ink::Line({{-half.x * 0.88f, beamY}, {half.x * 0.88f, beamY + 2}}, width + 1, color));
        }
    }
    painter.Draw(m_mesh, Tint());
}

// --- Basket with a mine's yield

namespace {

constexpr glm::vec2 BasketRim{66, -2},
    BasketBase{51, -48};  // half width and y of rim and bottom, for a basket 136 units wide

// Springs yield water in a jar; gold and crystals are in a heap.
Mesh PaintMineYield(MineType type) {
    if (Rock::IsWaterSpring(type)) {
        Mesh water = Ink::RadialGradient(Rock::RoughOutline({0, 2}, {58, 17}, 0.03f, 3), {-14, 6},
                                         Color::Bytes(214, 236, 252), Color::Bytes(62, 96, 164));
        water.Add(Ink::Line({{-34, 4}, {-8, 6}}, 2, Color::Bytes(250, 252, 255, 190), 0.2f, 0.2f));
        water.Add(Ink::Line({{6, 0}, {36, 2}}, 2, Color::Bytes(250, 252, 255, 190), 0.2f, 0.2f));
        return water;
    }
    // Types after Exp_Big are crystals and use the common heap, slightly smaller and lower to fit
    // the basket. Types before the springs go on to the gold below.
    if (type > MineType::Exp_Big) return Ink::Translated(Rock::PaintResourceHeap(type, {0, 0}, 1, 7), {0, -6}, 0.8f);
    constexpr int NuggetsPerRow[] = {7, 6, 5, 3};
    Mesh gold;
    // Starts with the top row so that each lower row overlaps the one behind it.
    for (int row = 3; row >= 0; --row) {
        for (int i = 0; i < NuggetsPerRow[row]; ++i) {
            // The factor 9 exceeds the longest row, so no two nuggets share a seed.
            const int seed = 7 * (i + 9 * row);
            // Centres the row: seven nuggets run from -3 to 3, or from -51 to 51 units, and six
            // from -2.5 to 2.5, so they sit above the gaps. The same value lowers the outer
            // nuggets a little and rounds the heap.
            const float columnOffset = static_cast<float>(i) - 0.5f * static_cast<float>(NuggetsPerRow[row] - 1);
            const glm::vec2 position(
                columnOffset * 17 + 3 * (Ink::SeededRandom(seed, 3) - 0.5f),
                3 + 13.5f * static_cast<float>(row) + 2 * Ink::SeededRandom(seed, 4) - std::abs(columnOffset));
            gold.Add(Rock::PaintNugget(position, 12 + 2 * Ink::SeededRandom(seed, 5), seed, Color::Bytes(255, 234, 152),
                                       Color::Bytes(232, 170, 62), Color::Bytes(138, 82, 30)));
        }
    }
    return gold;
}

// A woven basket: each band alternates between the front and the back of the ribs.
Mesh PaintBasket() {
    constexpr int Bands = 9, Ribs = 26;
    // Maps across, -1 to 1 from left to right, and down, 0 to 1 from rim to bottom, to a point on
    // the basket. The sag is 5 in the middle and 0 at the sides, which makes the front look round.
    // Across must stay within its range, or the root has no real value.
    const auto pointAt = [](float across, float down) {
        const float half = BasketRim.x + (BasketBase.x - BasketRim.x) * down, sag = 5 * std::sqrt(1 - across * across);
        return glm::vec2(across * half, BasketRim.y + (BasketBase.y - BasketRim.y) * down - sag);
    };
    Polyline rim;
    Mesh basket;
    for (int band = 0; band < Bands; ++band) {
        for (int rib = 0; rib < Ribs; ++rib) {
            const float left = 2 * static_cast<float>(rib) / Ribs - 1, right = left + 2.0f / Ribs;
            const float top = static_cast<float>(band) / Bands, low = top + 1.0f / Bands;
            const bool isInFront = (rib + band) % 2 == 0;
            // Brightest a little left of the middle; the straw at the far right is darkened more
            // than the one at the far left.
            const float shading = 0.55f * std::abs(left + 0.25f);  // light from the left
            const Color strawColor = Color::Mix(isInFront ? Color::Bytes(214, 166, 108) : Color::Bytes(150, 106, 66),
                                                Color::Bytes(70, 46, 32), shading);
            // Each piece of straw has four points of its own. Shared points would blend the
            // colours of neighbours and blur the weave.
            const int first = basket.Add(pointAt(left, top), strawColor);
            basket.Add(pointAt(right, top), strawColor);
            basket.Add(pointAt(right, low), Ink::Darkened(strawColor, 0.25f));
            basket.Add(pointAt(left, low), Ink::Darkened(strawColor, 0.25f));
            basket.AddQuad(first, first + 1, first + 2, first + 3);
        }
    }
    for (int i = 0; i <= 24; ++i) rim.push_back(pointAt(static_cast<float>(i) / 12 - 1, 0));
    for (const auto& [width, color] : {std::pair(5.5f, Color::Bytes(92, 60, 38)), {3.5f, Color::Bytes(222, 174, 112)}})
        basket.Add(Ink::Line(rim, width, color));
    return basket;
}

}  // namespace

void OreBasket::Draw(Painter& painter) {
    // The basket looks the same for every mine, so one mesh serves all baskets.
    static const Mesh basket = PaintBasket();
    if (m_meshType != type) {
        m_meshType = type;
        m_mesh = PaintMineYield(type);
    }
    // Only the width sets the scale: at a width of 68 everything is drawn at half size.
    painter.Push({0, 0}, 0, glm::vec2(size.x / 136));
    painter.Ellipse({0, BasketBase.y - 4}, {76, 10}, Ink::Black.WithAlpha(0.5f), Ink::Black.WithAlpha(0));
    if (isGlowing) {
        const float pulse = 1 + 0.06f * std::sin(Time::RealIdleAnimationTime() * 1.7f);
        Ink::DrawLight(painter, {0, 2}, glm::vec2(96, 58) * pulse, Ink::Light.Faded(0.6f));
    }
    // The yield goes before the basket, whose front then hides its lower part.
    painter.Draw(m_mesh, Tint());
    painter.Draw(basket, Tint());
    painter.Pop();
}

// --- Battle reports on wooden slips

void ReportSlip::DrawSlip(Painter& painter, glm::vec2 size) {
    painter.Shadow({4, -5}, size, 5, 12, Ink::Black.WithAlpha(0.5f));
    painter.Box({0, 0}, size, 5, Color::Bytes(242, 212, 160), Color::Bytes(206, 162, 108));
    painter.Box({-size.x / 2 + 3, 0}, {3, size.y - 8}, 1, Color::Bytes(255, 236, 196, 150));
}

void ReportSlip::Draw(Painter& painter) {
    const float top = size.y / 2;
    // The cords are drawn before the slip, so the part below its upper edge is hidden. The holes
    // painted later at their lower ends make them seem to pass through the wood.
    for (const float x : {-0.32f, 0.32f})
        painter.Line({x * size.x, top - 18}, {x * size.x * 0.9f, top + 52}, 3, 3, Color::Bytes(176, 52, 40));
    DrawSlip(painter, size);
    for (int i = 0; i < 5; ++i) {  // wood grain
        const float x = (Ink::SeededRandom(3, i) - 0.5f) * size.x * 0.86f;
        painter.Line({x, top - 8}, {x + 4, -top + 8}, 1.2f, 1.2f, Color::Bytes(150, 104, 60, 46));
    }
    for (const float x : {-0.32f, 0.32f})
        painter.Ellipse({x * size.x, top - 18}, {5, 5}, Rock::EdgeColor, Rock::EdgeColor);
    painter.Box({0, -top + 44}, {size.x + 2, 7}, 1, Color::Bytes(120, 84, 54));
    painter.Ellipse({0, -top + 44}, {22, 22}, Color::Mix(sealColor, Color{}, 0.16f), sealColor);
}

// Works in units in which the icon is 126 high, with the origin at the middle of its lower edge.
// The slip with the feather is painted second and so lies in front.
void BattleReportsIcon::Draw(Painter& painter) {
    painter.Push({0, -size.y / 2}, 0, glm::vec2(size.y / 126));
    for (const bool hasFeather : {false, true}) {
        painter.Push({hasFeather ? 17.0f : -19.0f, 0}, hasFeather ? -7.0f : 11.0f);
        if (hasFeather) {
            // The feather starts at 72 and the slip painted after it reaches up to 80, so the
            // feather seems to be tucked in behind.
            static const Mesh feather = Ink::Gradient(
                Ink::Curve(Polyline{{4, 72}, {-6, 88}, {2, 110}, {16, 126}, {20, 104}, {14, 84}, {4, 72}}),
                Color::Bytes(252, 247, 236), Color::Bytes(198, 184, 162));
            painter.Draw(feather);
            painter.Line({4, 62}, {15, 122}, 2.4f, 1, Color::Bytes(120, 96, 76));
        }
        painter.Push({0, 40});
        ReportSlip::DrawSlip(painter, {31, 80});
        painter.Pop();
        // Each entry is a column of writing with its x, its start and its end. From 72 to 50 there
        // are four strokes, at 72, 66, 60 and 54. The space between the upper and lower columns is
        // left for the seal, which covers 28 to 48.
        for (const auto& [x, from, to] :
             {std::tuple(-6.0f, 72.0f, 50.0f), {-6.0f, 24.0f, 9.0f}, {6.0f, 72.0f, 54.0f}, {6.0f, 24.0f, 13.0f}}) {
            for (float y = from; y > to; y -= 6)
                painter.Line({x - 3.4f, y}, {x + 3.4f, y - 1}, 2, 1.6f, Color::Bytes(60, 44, 34, 210));
        }
        painter.Box({0, 38}, {33, 5}, 1, Color::Bytes(120, 84, 54));
        painter.Ellipse({0, 38}, {10, 10}, Color::Bytes(206, 58, 46), Ink::Red);
        painter.Pop();
    }
    painter.Pop();
}
