/*
 * Draws a battle's building on the map from a mesh that is cached between frames. Draw compares
 * the current width and flags with those of the last build and calls Paint only when they differ;
 * Paint fills the mesh through the box, column and roof helpers. The mesh uses units of one widget
 * width, so strokes and edges that depend on real size are converted with size.x. The ground
 * shadow and the sign are drawn directly each time.
 */
#include "modes/chapters/Gate.h"

#include <array>
#include <cmath>
#include <vector>

#include "platform/base/Numbers.h"
#include "platform/ui/Painter.h"

namespace {

constexpr Color Tiles = Color::Bytes(70, 78, 78), TilesLight = Color::Bytes(132, 142, 136);
constexpr Color Wall = Color::Bytes(244, 232, 206), WallShade = Color::Bytes(206, 186, 152);
constexpr Color Stone = Color::Bytes(186, 176, 154), StoneShade = Color::Bytes(124, 114, 98);
constexpr Color Wood = Color::Bytes(92, 62, 44), NightAir = Color::Bytes(34, 38, 58);
constexpr Color Name = Color::Bytes(252, 228, 170);

}  // namespace

// Restores the original alpha after mixing, so translucent parts such as the wall joints stay
// equally translucent at night.
Color Gate::Lit(Color color) const {
    return isNight ? Color::Mix(color, NightAir, 0.5f).WithAlpha(color.a) : color;
}

void Gate::AddBox(glm::vec2 low, glm::vec2 high, Color upper, Color lower) {
    // Corners run from the lower left counterclockwise, and the colours follow the same order: two
    // lower, then two upper. The last argument is one interface unit in mesh units, 0.005 at a
    // width of 200.
    m_mesh.Add(Ink::Shape(std::array{low, glm::vec2(high.x, low.y), high, glm::vec2(low.x, high.y)},
                          std::array{Lit(lower), Lit(lower), Lit(upper), Lit(upper)}, 1 / size.x));
}

// Spreads the columns evenly, with the outer two centred on foot.x - half and foot.x + half. The
// count must be at least 2, since count - 1 is the divisor. With half 0.34 and 8 columns the
// spacing is 0.68 / 7, about 0.097.
void Gate::AddColumns(glm::vec2 foot, float half, float height, int count) {
    const Color wood = isAwaiting ? Ink::Red : Wood;
    const float thick = half * 0.045f;
    for (int i = 0; i < count; ++i) {
        const float x = foot.x - half + 2 * half * static_cast<float>(i) / static_cast<float>(count - 1);
        AddBox({x - thick, foot.y}, {x + thick, foot.y + height}, wood, Color::Mix(wood, Ink::Black, 0.3f));
    }
}

// A curved roof: steep at the ridge, flat at the eaves, with both ends turned up.
void Gate::AddRoof(glm::vec2 eaves, float half, float height) {
    constexpr int Steps = 8;
    const auto slope = [&](float t, float side) {  // edge of the roof; side: -1 left, 1 right; t: 0 eaves, 1 ridge
        // The first term forms the slope, the second lifts the tips. The rise is 0.2 at the eaves,
        // falls to about 0.13 at t = 1/8 and reaches 0.86 at the ridge, so the roof never fills
        // the full height.
        const float rise = 0.86f * std::pow(t, 1.6f) + 0.2f * std::pow(1 - t, 5.0f);
        return eaves + glm::vec2(side * half * (1 - 0.52f * t), height * rise);
    };
    std::vector<glm::vec2> outline;
    std::vector<Color> colors;
    const auto add = [&](glm::vec2 point) {
        outline.push_back(point);
        colors.push_back(Lit(Color::Mix(Tiles, TilesLight, (point.y - eaves.y) / height)));
    };
    // The outline must go round without crossing itself: up the left edge, down the right one,
    // then back along the underside.
    for (int i = 0; i <= Steps; ++i) add(slope(static_cast<float>(i) / Steps, -1));
    for (int i = Steps; i >= 0; --i) add(slope(static_cast<float>(i) / Steps, 1));
    // These two points lie below the tips, at the level of the eaves, which makes the corners
    // point upwards.
    add(eaves + glm::vec2(half * 0.7f, 0));
    add(eaves + glm::vec2(-half * 0.7f, 0));
    m_mesh.Add(Ink::Shape(outline, colors, 1 / size.x));

    const auto draw = [&](std::span<const glm::vec2> way, float width, float strength) {
        std::vector<glm::vec2> larger;  // brush strokes are computed in interface units, then scaled down
        for (const glm::vec2& point : way) larger.push_back(point * size.x);
        Mesh line = Ink::Paint(larger, {.width = width * size.x, .wet = 1});
        for (glm::vec2& point : line.points) point /= size.x;
        // Keeps the alpha that the brush gave each point, scaled by strength, and replaces only
        // the colour.
        for (Color& shade : line.colors) shade = Lit(Ink::Black).Faded(shade.a * strength);
        m_mesh.Add(line);
    };
    // The number of tile lines grows with the real width. For half 0.5 and width 200, 100 / 7
    // gives 14, plus 2 is 16, so 15 lines are drawn; the outermost positions are left to the edge
    // strokes.
    const int rows = static_cast<int>(half * size.x / 7) + 2;
    for (int i = 1; i < rows; ++i) {
        const float across = -1 + 2 * static_cast<float>(i) / static_cast<float>(rows);
        const std::array row{eaves + glm::vec2(half * 0.48f * across, height * 0.84f),
                             eaves + glm::vec2(half * 0.62f * across, height * 0.36f),
                             eaves + glm::vec2(half * 0.86f * across, height * 0.04f)};
        draw(row, 0.008f, 0.35f);
    }
    for (const float side : {-1.0f, 1.0f}) {
        std::vector<glm::vec2> edge;
        for (int i = 0; i <= Steps; ++i) edge.push_back(slope(static_cast<float>(i) / Steps, side));
        draw(edge, 0.02f, 0.85f);
    }
    draw(std::array{slope(0, -1), eaves + glm::vec2(-half * 0.7f, 0), eaves + glm::vec2(half * 0.7f, 0), slope(0, 1)},
         0.018f, 0.9f);
    draw(std::array{slope(1, -1) - glm::vec2(0.01f, 0), slope(1, 1) + glm::vec2(0.01f, 0)}, 0.035f, 1);
}

void Gate::PaintVillage() {
    AddBox({-0.44f, 0}, {0.44f, 0.045f}, Stone, StoneShade);
    AddBox({-0.35f, 0.045f}, {0.35f, 0.28f}, WallShade, Wall);
    AddColumns({0, 0.045f}, 0.34f, 0.23f, 8);
    AddRoof({0, 0.25f}, 0.5f, 0.2f);
    // The upper storey starts at 0.39, below the lower roof's ridge at 0.25 + 0.86 * 0.2 = 0.422,
    // so no gap shows between them.
    AddBox({-0.2f, 0.39f}, {0.2f, 0.47f}, WallShade, Wall);
    AddColumns({0, 0.39f}, 0.19f, 0.08f, 5);
    AddRoof({0, 0.45f}, 0.3f, 0.15f);
}

void Gate::PaintGate() {
    const std::array wall{glm::vec2(-0.5f, 0), glm::vec2(0.5f, 0), glm::vec2(0.47f, 0.3f), glm::vec2(-0.47f, 0.3f)};
    m_mesh.Add(Ink::Shape(wall, std::array{Lit(StoneShade), Lit(StoneShade), Lit(Stone), Lit(Stone)}, 1 / size.x));
    for (const float x : {-0.44f, -0.33f, 0.33f, 0.44f}) AddBox({x - 0.03f, 0.29f}, {x + 0.03f, 0.35f}, Stone, Stone);
    const Color joint = StoneShade.WithAlpha(0.55f);
    for (int i = 0; i < 14; ++i) {
        // Four rows of joints, at heights 0.05 to 0.23. The fixed seeds keep them in place when
        // the mesh is rebuilt, and the limit of 0.46 keeps them inside the sloping wall.
        const float y = 0.05f + 0.06f * static_cast<float>(i % 4), x = -0.43f + 0.8f * Ink::SeededRandom(3, i);
        AddBox({x, y}, {std::min(x + 0.05f + 0.06f * Ink::SeededRandom(4, i), 0.46f), y + 0.006f}, joint, joint);
    }
    std::vector<glm::vec2> arch{{-0.1f, 0}, {0.1f, 0}};
    // Continues from the right foot over the top at 0.2 to the left side, so the points stay in
    // order round the opening.
    for (int i = 0; i <= 8; ++i) {
        const float angle = Pi * static_cast<float>(i) / 8;
        arch.emplace_back(0.1f * std::cos(angle), 0.11f + 0.09f * std::sin(angle));
    }
    m_mesh.Add(Ink::Shape(arch, Color::Bytes(38, 32, 30), 1 / size.x));
    AddBox({-0.29f, 0.3f}, {0.29f, 0.5f}, WallShade, Wall);
    AddColumns({0, 0.3f}, 0.28f, 0.2f, 6);
    AddRoof({0, 0.48f}, 0.42f, 0.24f);
}

void Gate::Paint() {
    // The helpers only append, so the old shapes must be dropped first.
    m_mesh = {};
    if (isGate) {
        PaintGate();
    } else {
        PaintVillage();
    }
}

void Gate::Draw(Painter& painter) {
    // Building the mesh divides by the width, so nothing may be built before the widget has one.
    if (size.x <= 0) return;
    // Everything that Paint reads must be part of this key, or a change would leave the old
    // picture. The default width of 0 never matches here, which forces the first build.
    const Made wanted{size.x, isGate, isAwaiting, isNight};
    if (wanted != m_made) {
        m_made = wanted;
        Paint();
    }
    painter.Push({0, -size.y / 2});
    painter.Ellipse({0, 0}, {size.x * 0.62f, size.x * 0.08f}, Ink::Black.WithAlpha(0.3f), Ink::Black.WithAlpha(0));
    painter.Push({0, 0}, 0, glm::vec2(size.x));
    painter.Draw(m_mesh, Tint());
    painter.Pop();
    if (!board.empty()) {
        // Measuring at font size 1 gives the width per unit of font size. At width 200 the limit
        // is 23; a text measuring 5 gets 92 / 5 = 18.4 instead. An empty text would divide by
        // zero, hence the check above.
        const float room = size.x * 0.46f, font = std::min(size.x * 0.115f, room / Painter::Measure(board, 1).x);
        const glm::vec2 place(0, size.x * 0.5f), around(Painter::Measure(board, font).x + font * 0.7f, font * 1.6f);
        painter.Shadow(place, around, 4, 10, Ink::Black.WithAlpha(0.5f));
        painter.Box(place, around, 4, Color::Bytes(44, 36, 32), Ink::Night);
        painter.Frame(place, around - 8.0f, 3, 2, Ink::Gold);
        painter.Text(place, board, font, Name);
    }
    painter.Pop();
}
