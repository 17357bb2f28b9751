/*
 * Paints a house from back to front: shadow, base, then each storey from the ground up with wall,
 * columns and roof, and the sign last. Heights build on each other, as the floor of a storey is
 * the ridge of the one below. PaintRoof is costly, so its meshes are kept and built again only
 * when the size, the storey count or the tinted line colour changes.
 */
#include "platform/field/Building.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/ui/Shapes.h"

namespace {

constexpr Color WallColor = Color::Bytes(240, 226, 198);
constexpr Color WallShadeColor = Color::Bytes(214, 194, 158);
constexpr Color TileColor = Color::Bytes(74, 80, 78);
constexpr Color LightTileColor = Color::Bytes(126, 134, 126);
constexpr Color StoneColor = Color::Bytes(176, 164, 142);

}  // namespace

Color Building::ApplyLockedTint(Color originalColor) const {
    constexpr Color MistColor = Color::Bytes(196, 194, 180);
    const Color tintedColor = Tinted(originalColor);
    // The mist takes over the alpha of the colour, so that mixing changes the hue but not the
    // transparency.
    return isLocked ? Color::Mix(tintedColor, MistColor.WithAlpha(tintedColor.a), 0.42f) : tintedColor;
}

void Building::Paint(Painter& painter) {
    const float width = size.x, baseHeight = size.y * 0.06f;
    // The lower limit of 1 avoids a division by zero; with no storeys only the shadow, the base
    // and a sign are drawn.
    const float storeyHeight = (size.y - baseHeight) / std::max(storeyCount, 1);
    painter.Ellipse({0, 0}, {width * 0.62f, width * 0.07f}, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
    painter.Box({0, baseHeight / 2}, {width, baseHeight}, 0, ApplyLockedTint(StoneColor),
                ApplyLockedTint(Color::Mix(StoneColor, Ink::Black, 0.2f)));

    // The roof meshes contain finished colours, so the tinted black is part of the key: locking
    // the building changes it, which discards the meshes.
    const Appearance appearance{size, storeyCount, ApplyLockedTint(Ink::Black)};
    // Stores the new appearance and compares it with the old one in a single step. The emptied
    // meshes are filled again in the loop below.
    if (appearance != std::exchange(m_meshAppearance, appearance))
        m_roofMeshes.assign(static_cast<size_t>(storeyCount), {});
    for (int i = 0; i < storeyCount; ++i) {
        // Gives 1, 0.78, 0.56 and so on. The factor is still 0.12 for the fifth storey but
        // negative for a sixth.
        const float widthFactor = 1 - 0.22f * i;  // upper storeys are narrower
        const float floorY = baseHeight + storeyHeight * i, eavesY = floorY + storeyHeight * 0.56f,
                    ridgeY = floorY + storeyHeight;
        const float wallWidth = width * 0.78f * widthFactor;
        painter.Box({0, (floorY + eavesY) / 2}, {wallWidth, eavesY - floorY}, 0, ApplyLockedTint(WallShadeColor),
                    ApplyLockedTint(WallColor));
        constexpr int ColumnCount = 5;
        for (int column = 0; column < ColumnCount; ++column) {
            // Spreads the columns from -0.5 to 0.5 of the wall's width, so the outer two are
            // centred on its edges.
            const float x = wallWidth * (static_cast<float>(column) / (ColumnCount - 1) - 0.5f);
            painter.Box({x, (floorY + eavesY) / 2}, {width * 0.026f, eavesY - floorY}, 0, ApplyLockedTint(color),
                        ApplyLockedTint(Color::Mix(color, Ink::Black, 0.25f)));
        }
        if (i == 0)
            painter.Box({0, floorY + (eavesY - floorY) * 0.36f}, {wallWidth * 0.2f, (eavesY - floorY) * 0.72f}, 0,
                        ApplyLockedTint(Ink::Black.WithAlpha(0.8f)));

        Mesh& roofMesh = m_roofMeshes[static_cast<size_t>(i)];
        if (roofMesh.IsEmpty())
            roofMesh = PaintRoof(width * (i + 1 < storeyCount ? 0.5f : 0.56f) * widthFactor, eavesY, ridgeY);
        painter.Draw(roofMesh);
    }

    if (text.empty()) return;
    constexpr float BoardFontSize = 40;
    // Short texts get a fifth of the building's width as font size, long ones are limited to 80%
    // of the width. For a width of 8 and a text that measures 5 at size 1, this is 8 * 0.16 =
    // 1.28.
    const float fontSize = width * std::min(0.2f, 0.8f / std::max(Painter::Measure(text, 1).x, 1.0f));
    painter.Push({0, baseHeight + storeyHeight * 0.56f}, 0, glm::vec2(fontSize / BoardFontSize), isLocked ? 0.7f : 1);
    Ink::DrawNameBoard(painter, {0, 0}, text, BoardFontSize);
    painter.Pop();
}

// A curved roof with both ends turned up.
Mesh Building::PaintRoof(float halfWidth, float eavesY, float ridgeY) const {
    constexpr int ColumnsPerSide = 8, RowCount = 4;  // columns on each side of the centre, and rows
    const float height = ridgeY - eavesY, topHalfWidth = halfWidth * 0.52f;
    // Here t runs from 0 at the centre to 1 at the ends, and s from 0 at the ridge to 1 at the
    // eaves. The square root makes the roof steep at the top: the first row below the ridge is
    // already 69% of the height down. The fifth power keeps the lift near the ends: at s = 1 the
    // centre hangs 10% of the height below eavesY, while the corners rise to 32% above it.
    const auto roofPoint = [&](int column, int row) {
        const float t = static_cast<float>(std::abs(column)) / ColumnsPerSide, s = static_cast<float>(row) / RowCount;
        const float x = (topHalfWidth + (halfWidth - topHalfWidth) * s * s) * t;
        const float y = ridgeY - height * 1.1f * std::sqrt(s) * (1 - 0.25f * s) / 0.75f;
        const float cornerLift = t * t * t * t * t;
        return glm::vec2(column < 0 ? -x : x, y + height * (0.42f * cornerLift * s * s + 0.12f * cornerLift * (1 - s)));
    };
    Mesh roofMesh;
    for (int row = 0; row <= RowCount; ++row) {
        const Color rowColor =
            ApplyLockedTint(Color::Mix(LightTileColor, TileColor, static_cast<float>(row) / RowCount));
        for (int column = -ColumnsPerSide; column <= ColumnsPerSide; ++column) {
            // A row has 2 * 8 + 1 = 17 vertices, so the vertex above is 17 back. This holds only
            // while nothing else is added to the mesh between the rows; the lines therefore follow
            // afterwards.
            const int vertex = roofMesh.Add(roofPoint(column, row), rowColor),
                      vertexAbove = vertex - 2 * ColumnsPerSide - 1;
            if (column > -ColumnsPerSide && row > 0) roofMesh.AddQuad(vertexAbove - 1, vertexAbove, vertex, vertex - 1);
        }
    }
    // Each line is one mesh: separate segments would leave specks between them.
    const auto drawLine = [&](Ink::Polyline path, float width, Color color) {
        constexpr float StrokeUnitsPerMeter = 40;  // brush strokes are made for interface units, not for metres
        for (glm::vec2& point : path) point *= StrokeUnitsPerMeter;
        // The width is a fraction of the roof's height. The stroke is made 40 times too large and
        // then scaled back to metres.
        roofMesh.Add(Ink::Translated(Ink::Line(path, height * width * StrokeUnitsPerMeter, color), {0, 0},
                                     1 / StrokeUnitsPerMeter));
    };
    const Color lineColor = ApplyLockedTint(Ink::Black);
    for (int column = -ColumnsPerSide; column <= ColumnsPerSide; ++column) {
        Ink::Polyline columnPath;
        for (int row = 0; row <= RowCount; ++row) columnPath.push_back(roofPoint(column, row));
        const bool isEdge = std::abs(column) == ColumnsPerSide;
        if (column != 0) drawLine(columnPath, isEdge ? 0.075f : 0.02f, isEdge ? lineColor : lineColor.Faded(0.4f));
    }
    // The eaves and the ridge come last, so that they cover the ends of the column lines.
    for (const auto& [row, width] : {std::pair(RowCount, 0.09f), {0, 0.12f}}) {
        Ink::Polyline rowPath;
        for (int column = -ColumnsPerSide; column <= ColumnsPerSide; ++column)
            rowPath.push_back(roofPoint(column, row));
        drawLine(rowPath, width, lineColor);
    }
    return roofMesh;
}
