#include "platform/field/Building.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/ui/Shapes.h"

namespace {

constexpr Color Wall = Color::Bytes(240, 226, 198);
constexpr Color WallShade = Color::Bytes(214, 194, 158);
constexpr Color Tiles = Color::Bytes(74, 80, 78);
constexpr Color TilesLight = Color::Bytes(126, 134, 126);
constexpr Color Stone = Color::Bytes(176, 164, 142);

}  // namespace

Color Building::Shade(Color own) const {
    constexpr Color Mist = Color::Bytes(196, 194, 180);
    const Color tinted = Tinted(own);
    return isShut ? Color::Mix(tinted, Mist.WithAlpha(tinted.a), 0.42f) : tinted;
}

void Building::Paint(Painter& painter) {
    const float width = size.x, base = size.y * 0.06f;
    const float storey = (size.y - base) / std::max(storeys, 1);
    painter.Ellipse({0, 0}, {width * 0.62f, width * 0.07f}, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
    painter.Box({0, base / 2}, {width, base}, 0, Shade(Stone), Shade(Color::Mix(Stone, Ink::Black, 0.2f)));

    const Look look{size, storeys, Shade(Ink::Black)};
    if (look != std::exchange(m_look, look)) m_roofs.assign(static_cast<size_t>(storeys), {});
    for (int i = 0; i < storeys; ++i) {
        const float part = 1 - 0.22f * i;  // upper storeys are narrower
        const float floor = base + storey * i, eaves = floor + storey * 0.56f, ridge = floor + storey;
        const float wall = width * 0.78f * part;
        painter.Box({0, (floor + eaves) / 2}, {wall, eaves - floor}, 0, Shade(WallShade), Shade(Wall));
        constexpr int Columns = 5;
        for (int column = 0; column < Columns; ++column) {
            const float x = wall * (static_cast<float>(column) / (Columns - 1) - 0.5f);
            painter.Box({x, (floor + eaves) / 2}, {width * 0.026f, eaves - floor}, 0, Shade(color),
                        Shade(Color::Mix(color, Ink::Black, 0.25f)));
        }
        if (i == 0)
            painter.Box({0, floor + (eaves - floor) * 0.36f}, {wall * 0.2f, (eaves - floor) * 0.72f}, 0,
                        Shade(Ink::Black.WithAlpha(0.8f)));

        Mesh& roof = m_roofs[static_cast<size_t>(i)];
        if (roof.IsEmpty()) roof = PaintRoof(width * (i + 1 < storeys ? 0.5f : 0.56f) * part, eaves, ridge);
        painter.Draw(roof);
    }

    if (text.empty()) return;
    constexpr float Letter = 40;
    const float letter = width * std::min(0.2f, 0.8f / std::max(Painter::Measure(text, 1).x, 1.0f));
    painter.Push({0, base + storey * 0.56f}, 0, glm::vec2(letter / Letter), isShut ? 0.7f : 1);
    Ink::DrawBoard(painter, {0, 0}, text, Letter);
    painter.Pop();
}

// A curved roof with both ends turned up.
Mesh Building::PaintRoof(float half, float eaves, float ridge) const {
    constexpr int Across = 8, Down = 4;  // columns on each side of the centre, and rows
    const float height = ridge - eaves, top = half * 0.52f;
    const auto at = [&](int across, int down) {
        const float t = static_cast<float>(std::abs(across)) / Across, s = static_cast<float>(down) / Down;
        const float x = (top + (half - top) * s * s) * t;
        const float y = ridge - height * 1.1f * std::sqrt(s) * (1 - 0.25f * s) / 0.75f;
        const float tip = t * t * t * t * t;
        return glm::vec2(across < 0 ? -x : x, y + height * (0.42f * tip * s * s + 0.12f * tip * (1 - s)));
    };
    Mesh roof;
    for (int down = 0; down <= Down; ++down) {
        const Color shade = Shade(Color::Mix(TilesLight, Tiles, static_cast<float>(down) / Down));
        for (int across = -Across; across <= Across; ++across) {
            const int here = roof.Add(at(across, down), shade), above = here - 2 * Across - 1;
            if (across > -Across && down > 0) roof.Quad(above - 1, above, here, here - 1);
        }
    }
    // Each line is one mesh: separate segments would leave specks between them.
    const auto draw = [&](Ink::Polyline way, float width, Color color) {
        constexpr float Fine = 40;  // brush strokes are made for interface units, not for metres
        for (glm::vec2& point : way) point *= Fine;
        roof.Add(Ink::Moved(Ink::Line(way, height * width * Fine, color), {0, 0}, 1 / Fine));
    };
    const Color ink = Shade(Ink::Black);
    for (int across = -Across; across <= Across; ++across) {
        Ink::Polyline column;
        for (int down = 0; down <= Down; ++down) column.push_back(at(across, down));
        const bool isEdge = std::abs(across) == Across;
        if (across != 0) draw(column, isEdge ? 0.075f : 0.02f, isEdge ? ink : ink.Faded(0.4f));
    }
    for (const auto& [down, width] : {std::pair(Down, 0.09f), {0, 0.12f}}) {
        Ink::Polyline row;
        for (int across = -Across; across <= Across; ++across) row.push_back(at(across, down));
        draw(row, width, ink);
    }
    return roof;
}
