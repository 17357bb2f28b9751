/*
 * Draws a battle's building on the map, tinted for night and faded by haze. Paint builds the
 * shapes in units of one widget width, with the origin at the middle of the lower edge, and mixes
 * the haze in at the end. Draw rebuilds this mesh only when a value it depends on has changed,
 * then scales it to the widget. The glow, the ground shadow and the sign are not in the mesh and
 * are drawn anew each time.
 */
#include "modes/chapters/scenery/Gate.h"

#include <array>
#include <cmath>
#include <vector>

#include "platform/base/Numbers.h"
#include "platform/ui/Painter.h"

namespace {

constexpr Color TileColor = Color::Bytes(70, 78, 78), LightTileColor = Color::Bytes(132, 142, 136);
constexpr Color WallColor = Color::Bytes(244, 232, 206), WallShadeColor = Color::Bytes(206, 186, 152);
constexpr Color StoneColor = Color::Bytes(186, 176, 154), StoneShadeColor = Color::Bytes(124, 114, 98);
constexpr Color WoodColor = Color::Bytes(92, 62, 44), NightTint = Color::Bytes(34, 38, 58);
constexpr Color SignTextColor = Color::Bytes(252, 228, 170);

}  // namespace

Color Gate::ApplyDaylight(Color color) const {
    // Mixing may also change alpha, so the original value is put back; the translucent wall joints
    // rely on this.
    return isNight ? Color::Mix(color, NightTint, 0.5f).WithAlpha(color.a) : color;
}

// Adds an upright rectangle with a vertical colour gradient. Points and colours must keep the same
// order, starting at the lower left and going counterclockwise. Colours are adapted to night here,
// so callers pass daytime colours; adapting them earlier would darken them twice.
void Gate::AddBox(glm::vec2 bottomLeft, glm::vec2 topRight, Color topColor, Color bottomColor) {
    m_mesh.Add(Ink::Shape(
        std::array{bottomLeft, glm::vec2(topRight.x, bottomLeft.y), topRight, glm::vec2(bottomLeft.x, topRight.y)},
        std::array{ApplyDaylight(bottomColor), ApplyDaylight(bottomColor), ApplyDaylight(topColor),
                   ApplyDaylight(topColor)},
        1 / size.x));
}

// Places the first and last column centres at the ends of the span, so each sticks out by half its
// width. Needs a count of at least 2 because of the division by count - 1. For half 0.28 and 6
// columns, the centres are 0.56 / 5 = 0.112 apart.
void Gate::AddColumns(glm::vec2 baseCenter, float half, float height, int count) {
    const Color wood = isNextBattle ? Ink::Red : WoodColor;
    const float columnHalfWidth = half * 0.045f;
    for (int i = 0; i < count; ++i) {
        const float x = baseCenter.x - half + 2 * half * static_cast<float>(i) / static_cast<float>(count - 1);
        AddBox({x - columnHalfWidth, baseCenter.y}, {x + columnHalfWidth, baseCenter.y + height}, wood,
               Color::Mix(wood, Ink::Black, 0.3f));
    }
}

// A curved roof: steep at the ridge, flat at the eaves, with both ends turned up.
void Gate::AddRoof(glm::vec2 eaves, float half, float height) {
    constexpr int Steps = 8;
    const auto roofEdgePoint = [&](float t,
                                   float side) {  // edge of the roof; side: -1 left, 1 right; t: 0 eaves, 1 ridge
        // At t = 0 only the second term counts and gives 0.2; at t = 1 only the first, 0.86.
        // Between them the curve dips to about 0.13 near t = 1/8, which turns the tips up. The
        // half width shrinks meanwhile from 1 to 0.48 of half.
        const float rise = 0.86f * std::pow(t, 1.6f) + 0.2f * std::pow(1 - t, 5.0f);
        return eaves + glm::vec2(side * half * (1 - 0.52f * t), height * rise);
    };
    std::vector<glm::vec2> outline;
    std::vector<Color> vertexColors;
    const auto add = [&](glm::vec2 point) {
        outline.push_back(point);
        // The tiles get lighter with height above the eaves, so height must not be 0.
        vertexColors.push_back(ApplyDaylight(Color::Mix(TileColor, LightTileColor, (point.y - eaves.y) / height)));
    };
    // Nine points up the left side, nine down the right and two below make one closed outline of
    // 20 points; another order would make it cross itself.
    for (int i = 0; i <= Steps; ++i) add(roofEdgePoint(static_cast<float>(i) / Steps, -1));
    for (int i = Steps; i >= 0; --i) add(roofEdgePoint(static_cast<float>(i) / Steps, 1));
    add(eaves + glm::vec2(half * 0.7f, 0));
    add(eaves + glm::vec2(-half * 0.7f, 0));
    m_mesh.Add(Ink::Shape(outline, vertexColors, 1 / size.x));

    const auto addStroke = [&](std::span<const glm::vec2> path, float width, float strength) {
        std::vector<glm::vec2> scaledPath;  // brush strokes are computed in interface units, then scaled down
        for (const glm::vec2& point : path) scaledPath.push_back(point * size.x);
        Mesh line = Ink::PaintStroke(scaledPath, {.width = width * size.x, .wetFraction = 1});
        // Returns the stroke to mesh units, since Draw enlarges the whole mesh by size.x again.
        for (glm::vec2& point : line.points) point /= size.x;
        // The alpha from the brush carries the shape of the stroke, so it is scaled by strength
        // rather than replaced.
        for (Color& shade : line.colors) shade = ApplyDaylight(Ink::Black).Faded(shade.a * strength);
        m_mesh.Add(line);
    };
    // Wider roofs get more tile lines. With half 0.42 and width 100, 42 / 7 gives about 6, plus 2
    // makes about 8 steps and 7 lines. The added 2 ensures at least one line on a tiny roof.
    const int rows = static_cast<int>(half * size.x / 7) + 2;
    for (int i = 1; i < rows; ++i) {
        const float across = -1 + 2 * static_cast<float>(i) / static_cast<float>(rows);
        // The line spreads from 0.48 of the half width near the ridge to 0.86 near the eaves,
        // following the widening of the roof.
        const std::array row{eaves + glm::vec2(half * 0.48f * across, height * 0.84f),
                             eaves + glm::vec2(half * 0.62f * across, height * 0.36f),
                             eaves + glm::vec2(half * 0.86f * across, height * 0.04f)};
        addStroke(row, 0.008f, 0.35f);
    }
    for (const float side : {-1.0f, 1.0f}) {
        std::vector<glm::vec2> edge;
        for (int i = 0; i <= Steps; ++i) edge.push_back(roofEdgePoint(static_cast<float>(i) / Steps, side));
        addStroke(edge, 0.02f, 0.85f);
    }
    addStroke(std::array{roofEdgePoint(0, -1), eaves + glm::vec2(-half * 0.7f, 0), eaves + glm::vec2(half * 0.7f, 0),
                         roofEdgePoint(0, 1)},
              0.018f, 0.9f);
    // The ridge stroke extends 0.01 beyond both ends, covering the points where the side strokes
    // meet it.
    addStroke(std::array{roofEdgePoint(1, -1) - glm::vec2(0.01f, 0), roofEdgePoint(1, 1) + glm::vec2(0.01f, 0)}, 0.035f,
              1);
}

void Gate::PaintVillage() {
    AddBox({-0.44f, 0}, {0.44f, 0.045f}, StoneColor, StoneShadeColor);
    AddBox({-0.35f, 0.045f}, {0.35f, 0.28f}, WallShadeColor, WallColor);
    AddColumns({0, 0.045f}, 0.34f, 0.23f, 8);
    AddRoof({0, 0.25f}, 0.5f, 0.2f);
    AddBox({-0.2f, 0.39f}, {0.2f, 0.47f}, WallShadeColor, WallColor);
    AddColumns({0, 0.39f}, 0.19f, 0.08f, 5);
    AddRoof({0, 0.45f}, 0.3f, 0.15f);
}

void Gate::PaintGate() {
    const std::array wall{glm::vec2(-0.5f, 0), glm::vec2(0.5f, 0), glm::vec2(0.47f, 0.3f), glm::vec2(-0.47f, 0.3f)};
    m_mesh.Add(Ink::Shape(wall,
                          std::array{ApplyDaylight(StoneShadeColor), ApplyDaylight(StoneShadeColor),
                                     ApplyDaylight(StoneColor), ApplyDaylight(StoneColor)},
                          1 / size.x));
    // The battlements begin at 0.29, slightly inside the wall that ends at 0.3, so no seam shows.
    for (const float x : {-0.44f, -0.33f, 0.33f, 0.44f})
        AddBox({x - 0.03f, 0.29f}, {x + 0.03f, 0.35f}, StoneColor, StoneColor);
    const Color jointColor = StoneShadeColor.WithAlpha(0.55f);
    for (int i = 0; i < 14; ++i) {
        // The remainder of i / 4 selects one of four rows, and the fixed seeds give the same
        // pattern on each rebuild. The right end is cut at 0.46 because the wall narrows from 0.5
        // to 0.47 towards the top.
        const float y = 0.05f + 0.06f * static_cast<float>(i % 4), x = -0.43f + 0.8f * Ink::SeededRandom(3, i);
        AddBox({x, y}, {std::min(x + 0.05f + 0.06f * Ink::SeededRandom(4, i), 0.46f), y + 0.006f}, jointColor,
               jointColor);
    }
    // The two feet come first, then a half ellipse from right to left with its top at 0.11 + 0.09
    // = 0.2. Added after the joints, the opening covers those that cross it.
    std::vector<glm::vec2> archOutline{{-0.1f, 0}, {0.1f, 0}};
    for (int i = 0; i <= 8; ++i) {
        const float angle = Pi * static_cast<float>(i) / 8;
        archOutline.emplace_back(0.1f * std::cos(angle), 0.11f + 0.09f * std::sin(angle));
    }
    m_mesh.Add(Ink::Shape(archOutline, Color::Bytes(38, 32, 30), 1 / size.x));
    AddBox({-0.29f, 0.3f}, {0.29f, 0.5f}, WallShadeColor, WallColor);
    AddColumns({0, 0.3f}, 0.28f, 0.2f, 6);
    AddRoof({0, 0.48f}, 0.42f, 0.24f);
}

void Gate::Paint() {
    m_mesh = {};
    if (isCityGate) {
        PaintGate();
    } else {
        PaintVillage();
    }
    // Done last, so the haze also lies over the night tint and reaches every shape. An alpha of
    // 0.25 moves each colour a quarter of the way to the haze; the shape's own alpha stays.
    for (Color& color : m_mesh.colors) color = Color::Mix(color, haze, haze.a).WithAlpha(color.a);
}

void Gate::Draw(Painter& painter) {
    // A width of 0 would make the conversions in Paint divide by zero.
    if (size.x <= 0) return;
    // Lists what the mesh is built from; a new input of Paint must be added here, or the old mesh
    // stays in use. The sign text is absent because it is drawn directly.
    const MeshKey key{size.x, isCityGate, isNextBattle, isNight, haze};
    if (key != m_meshKey) {
        m_meshKey = key;
        Paint();
    }
    // Drawn before the origin moves, so its place is measured from the widget's centre, in
    // interface units that do not grow with the width.
    if (haze.a > 0) painter.Ellipse({30, 46}, {54, 44}, haze.WithAlpha(1), haze.WithAlpha(0));  // behind the pale flag
    painter.Push({0, -size.y / 2});
    painter.Ellipse({0, 0}, {size.x * 0.62f, size.x * 0.08f}, Ink::Black.WithAlpha(0.3f), Ink::Black.WithAlpha(0));
    // The scale applies to the mesh alone; it is removed before the sign, whose sizes are already
    // in interface units.
    painter.Push({0, 0}, 0, glm::vec2(size.x));
    painter.Draw(m_mesh, Tint());
    painter.Pop();
    if (!signText.empty()) {
        // The text is limited both by a fixed share of the width and by the room on the sign. At
        // width 100 the limits are 11.5 and 46 divided by the text's width at size 1; a width of 8
        // gives 5.75. The check for an empty text prevents a division by zero.
        const float maxTextWidth = size.x * 0.46f,
                    fontSize = std::min(size.x * 0.115f, maxTextWidth / Painter::Measure(signText, 1).x);
        const glm::vec2 signCenter(0, size.x * 0.5f),
            signSize(Painter::Measure(signText, fontSize).x + fontSize * 0.7f, fontSize * 1.6f);
        painter.Shadow(signCenter, signSize, 4, 10, Ink::Black.WithAlpha(0.5f));
        painter.Box(signCenter, signSize, 4, Color::Bytes(44, 36, 32), Ink::Night);
        // Taking 8 off the size puts the gold frame 4 units inside each edge.
        painter.Frame(signCenter, signSize - 8.0f, 3, 2, Ink::Gold);
        painter.Text(signCenter, signText, fontSize, SignTextColor);
    }
    painter.Pop();
}
