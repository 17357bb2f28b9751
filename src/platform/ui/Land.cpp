/*
 * Paints a full-screen ink landscape into one mesh and keeps it until a setting changes. Draw
 * compares the current settings with those of the stored mesh and calls Paint when they differ.
 * Paint picks hills or mountains, and both replace m_mesh, starting with a background gradient and
 * adding everything else from back to front. The static functions build a single mountain around
 * its own origin. The silhouette reads the ridge back from the finished mountain mesh, so these
 * functions depend on the same vertex order.
 */
#include "platform/ui/Land.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/ui/Screen.h"
#include "platform/ui/Shapes.h"

namespace {

// Colours from the ridge down to the mist.
struct Palette {
    // The first three colour the rows of a mountain's mesh from top to bottom. `line` is for the
    // ridge line and the folds, and also darkens slopes that fall to the right.
    Color ridge, slope, base, line;
};
constexpr Palette WonColors{Color::Bytes(44, 92, 104), Color::Bytes(84, 136, 116), Color::Bytes(196, 190, 142),
                            Color::Bytes(40, 52, 54)};
constexpr Palette InkWash{Color::Bytes(148, 144, 134), Color::Bytes(176, 170, 156), Color::Bytes(214, 204, 182),
                          Color::Bytes(92, 86, 78)};
constexpr Palette NightColors{Color::Bytes(28, 58, 82), Color::Bytes(40, 92, 98), Color::Bytes(62, 84, 92),
                              Color::Bytes(190, 152, 82)};
constexpr Palette NightInkWash{Color::Bytes(44, 50, 66), Color::Bytes(58, 62, 76), Color::Bytes(72, 74, 84),
                               Color::Bytes(110, 100, 84)};

// Opacity of a mountain at a height, from 0 at its foot to 1 at its peak: everything low fades into the mist, also the
// ends of the slopes.
float OpacityAt(float height) {
    // Both branches give 0.75 at a height of 0.2, so the fade has no step there. A height of 0.1
    // gives 0.375, 0.3 gives 0.87, and full opacity is already reached at about 0.41.
    return height < 0.2f ? height * 3.75f : std::min(1.0f, 0.75f + (height - 0.2f) * 1.2f);
}

constexpr glm::vec2 ScreenSize = Screen::MinSize;  // the positions in this file are fractions of it
// How far the largest screen reaches beyond the smallest one on each side.
constexpr float SideMargin = Screen::MaxSize.x / 2 - ScreenSize.x / 2;

constexpr int RowsPerColumn = 5;  // vertices per column of a mountain's mesh; the first is on the ridge
int CountColumns(float mountainWidth) {
    // Counts the strips between columns, so a mesh has one more column of vertices than this. A
    // width of 270 gives 30 strips, a width of 100 still gets 16.
    return std::clamp(static_cast<int>(mountainWidth / 9), 16, 48);
}

}  // namespace

// Describes the ridge as a height function, hangs a grid of coloured vertices below it and then
// adds folds, ridge line and firs. The grid must come first in the mesh, because PaintSilhouette
// reads its vertices from index 0 on. Folds and firs use their own offsets to the seed, so that
// they vary independently.
Mesh Land::PaintMountain(glm::vec2 size, int seed, float wonFraction, bool isNight) {
    const Palette& inkPalette = isNight ? NightInkWash : InkWash;
    const Palette& wonPalette = isNight ? NightColors : WonColors;
    const auto mixColor = [&](Color Palette::*color) {
        return Color::Mix(inkPalette.*color, wonPalette.*color, wonFraction);
    };

    // A mountain consists of several overlapping peaks.
    struct Peak {
        float x, height, width;
    };
    std::array<Peak, 5> peaks;
    for (int i = 0; i < 5; ++i) {
        const int pair = (i + 1) / 2;  // the first peak is in the centre, the others are placed in pairs
        const float pairNumber = static_cast<float>(pair);
        // Odd peaks go to the left, even ones to the right. Before the random shift they stand at
        // -0.41, 0.41, -0.6 and 0.6.
        const float sideX = i == 0 ? 0 : (i % 2 ? -1.0f : 1.0f) * (0.22f + 0.19f * pairNumber);
        peaks[i].x = sideX + 0.12f * (Ink::SeededRandom(seed, i) - 0.5f);
        peaks[i].height = i == 0 ? 1 : (0.86f - 0.24f * pairNumber) * (0.75f + 0.4f * Ink::SeededRandom(seed, i + 10));
        peaks[i].width = i == 0 ? 0.62f : 0.44f;
    }
    const auto ridgeHeight = [&](float x) {  // height of the ridge; x from -1 to 1
        float height = 0;
        for (const Peak& peak : peaks) {
            const float distance = std::abs(x - peak.x) / peak.width;
            // The highest peak at x wins, so peaks overlap instead of adding up. The 0.012 rounds
            // the tip: the factor is about 0.94 at the centre of a peak and almost 0 at a distance
            // of one width.
            height = std::max(height, peak.height * (1.02f - std::pow(distance * distance + 0.012f, 0.56f)));
        }
        height += 0.022f * Ink::Wave(seed + 3, x * 9) + 0.012f * Ink::Wave(seed + 4, x * 23);
        // Pulls the ridge down to 0 at both ends, so that the mountain has no vertical edge: the
        // factor is 1 up to 0.8 from the centre, 0.5 at 0.9 and 0 at 1.
        return std::max(0.0f, height * std::min(1.0f, (1 - std::abs(x)) * 5));
    };

    Mesh mesh;
    const int columns = CountColumns(size.x);
    constexpr std::array<float, RowsPerColumn> Rows{0, 0.2f, 0.5f, 0.8f, 1};
    std::vector<glm::vec2> ridgeLine;
    for (int i = 0; i <= columns; ++i) {
        const float x = -1 + 2 * static_cast<float>(i) / static_cast<float>(columns), height = ridgeHeight(x);
        ridgeLine.emplace_back(x * size.x / 2, height * size.y);
        // Slopes that fall to the right are darker.
        const float shade = std::clamp((ridgeHeight(x - 0.03f) - ridgeHeight(x + 0.03f)) * 2.2f, -0.5f, 0.5f);
        // One colour for each entry of Rows, so both arrays need the same length.
        const std::array<Color, 5> colors{
            mixColor(&Palette::ridge), Color::Mix(mixColor(&Palette::ridge), mixColor(&Palette::slope), 0.55f),
            mixColor(&Palette::slope), mixColor(&Palette::base), mixColor(&Palette::base)};
        for (size_t row = 0; row < Rows.size(); ++row) {
            // Darkening weakens towards the foot, from at most 0.25 on the ridge to 0 in the last
            // row. Lightening, at most 0.2, is equally strong in the whole column.
            Color color = shade > 0 ? Color::Mix(colors[row], mixColor(&Palette::line), shade * 0.5f * (1 - Rows[row]))
                                    : Color::Mix(colors[row], isNight ? wonPalette.slope : Ink::Paper, -shade * 0.4f);
            const float rowHeight = height * (1 - Rows[row]);
            const int vertex = mesh.Add({x * size.x / 2, rowHeight * size.y}, color.WithAlpha(OpacityAt(rowHeight)));
            const int previousVertex = vertex - static_cast<int>(Rows.size());
            // The same row of the previous column lies one column's worth of vertices back. The
            // first column and the first row have no neighbour to form a quad with.
            if (i && row) mesh.AddQuad(previousVertex - 1, vertex - 1, vertex, previousVertex);
        }
    }
    const Color lineColor = mixColor(&Palette::line);
    // Keeps the shape and alpha of the stroke, but replaces its colour. Lines are invisible below
    // 0.05 of the mountain's height and reach full strength at 0.25.
    const auto addLine = [&](std::span<const glm::vec2> path, const Ink::Stroke& stroke, float strength) {
        Mesh lineMesh = Ink::PaintStroke(path, stroke);
        for (size_t i = 0; i < lineMesh.points.size(); ++i) {  // the lines fade into the mist like the mountain
            const float height = std::clamp(lineMesh.points[i].y / size.y * 5 - 0.25f, 0.0f, 1.0f);
            lineMesh.colors[i] = lineColor.Faded(lineMesh.colors[i].a * strength * height);
        }
        mesh.Add(lineMesh);
    };
    const float lineWidth = std::clamp(size.y * 0.014f, 1.6f, 3.2f);
    // Folds in the rock, from the ridge downwards.
    for (int i = 0; i < 14; ++i) {
        const float x = -0.8f + 1.6f * (static_cast<float>(i) + 0.7f * Ink::SeededRandom(seed + 5, i)) / 14,
                    topHeight = ridgeHeight(x);
        if (topHeight < 0.2f) continue;
        // Folds lean to the side where the ridge falls, so they run down and away from the peak.
        const float leanDirection = ridgeHeight(x + 0.05f) < ridgeHeight(x - 0.05f) ? 1.0f : -1.0f;
        const float length = topHeight * (0.2f + 0.35f * Ink::SeededRandom(seed + 6, i));
        std::vector<glm::vec2> path;
        for (int k = 0; k <= 4; ++k) {
            const float t = static_cast<float>(k) / 4;
            path.push_back(glm::vec2(x + leanDirection * (0.05f * t + 0.03f * t * t), topHeight * 0.97f - length * t) *
                           glm::vec2(size.x / 2, size.y));
        }
        addLine(path, {.width = lineWidth * 0.8f, .wetFraction = 1, .endWidthScale = 0.2f, .hasRoundStart = false},
                0.4f);
    }
    // Comes after the folds, so that the ridge line covers their upper ends.
    addLine(ridgeLine, {.width = lineWidth, .wetFraction = 1, .hasRoundStart = false, .seed = seed},
            isNight ? 0.9f : 0.8f);
    // Firs at the lower end of the slopes.
    const Color firColor = Color::Mix(mixColor(&Palette::ridge), mixColor(&Palette::slope), 0.5f);
    for (int i = 0; i < 16; ++i) {
        const float x = -0.75f + 1.5f * Ink::SeededRandom(seed + 8, i),
                    baseHeight = ridgeHeight(x) * (0.12f + 0.2f * Ink::SeededRandom(seed + 9, i));
        const float height = size.y * (0.05f + 0.05f * Ink::SeededRandom(seed + 10, i));
        const glm::vec2 position(x * size.x / 2, baseHeight * size.y);
        // The tip and both lower corners are added directly after each other, since the triangle
        // derives the other two indices from the first. The fainter corners let the tree fade at
        // its foot.
        const int firstVertex = mesh.Add(position + glm::vec2(0, height), firColor.Faded(0.8f));
        mesh.Add(position + glm::vec2(height * 0.2f, 0), firColor.Faded(0.35f));
        mesh.Add(position - glm::vec2(height * 0.2f, 0), firColor.Faded(0.35f));
        mesh.AddTriangle(firstVertex, firstVertex + 1, firstVertex + 2);
    }
    return mesh;
}

// `mountain` must come from PaintMountain with the same size, or the column count and the
// positions would not match. size.y must be above 0, since heights are divided by it.
Mesh Land::PaintSilhouette(const Mesh& mountain, glm::vec2 size, Color peakBackground, Color footBackground) {
    const float opaqueHeight = 0.12f * size.y;  // fades out from here down to the foot, which then has no visible edge
    Mesh silhouette;
    for (int column = 0; column <= CountColumns(size.x); ++column) {
        const glm::vec2 top = mountain.points[static_cast<size_t>(column) * RowsPerColumn];
        // With a size.y of 100, opaqueHeight is 12. A ridge at 60 then gives opaque vertices at 60
        // and 12 and a clear one at 0. A ridge at 6 puts both upper vertices at 6 with an opacity
        // of 0.5, so the ends of the slopes fade out, too.
        const float middleY = std::min(top.y, opaqueHeight), opacity = middleY / opaqueHeight;
        const auto addVertex = [&](float y, float alpha) {
            return silhouette.Add({top.x, y}, Color::Mix(footBackground, peakBackground, y / size.y).WithAlpha(alpha));
        };
        const int vertex = addVertex(top.y, opacity);
        addVertex(middleY, opacity);
        addVertex(0, 0);
        if (vertex == 0) continue;
        // The previous column starts three vertices back. The first quad spans ridge to middle,
        // the second middle to foot.
        silhouette.AddQuad(vertex - 3, vertex, vertex + 1, vertex - 2);
        silhouette.AddQuad(vertex - 2, vertex + 1, vertex + 2, vertex - 1);
    }
    return silhouette;
}

Mesh Land::PaintOpaqueMountain(glm::vec2 size, int seed, float wonFraction, bool isNight, Color peakBackground,
                               Color footBackground) {
    const Mesh mountain = PaintMountain(size, seed, wonFraction, isNight);
    Mesh mesh = PaintSilhouette(mountain, size, peakBackground, footBackground);
    mesh.Add(mountain);
    return mesh;
}

// Three ranges of hills, each fading into the mist below it.
void Land::PaintHills() {
    const Color sky = isNight ? Color::Bytes(36, 42, 64) : Color::Bytes(246, 239, 223);
    const Color ground = isNight ? Color::Bytes(52, 50, 52) : Color::Bytes(205, 187, 150);
    const Color mist = isNight ? Color::Bytes(74, 76, 88) : Color::Bytes(238, 228, 206);
    const Color hill = isNight ? Color::Bytes(44, 66, 84) : Color::Bytes(126, 146, 130);
    m_mesh = Ink::FullScreenGradient({{ScreenSize.y / 2, sky}, {0, mist}, {-ScreenSize.y / 2, ground}});
    struct HillRange {
        float height, amplitude, strength;
    };
    // From far to near: each range is lower and stronger in colour than the one before, and is
    // painted over it.
    constexpr std::array HillRanges{HillRange{0.27f, 0.09f, 0.36f}, HillRange{0.19f, 0.06f, 0.6f},
                                    HillRange{0.1f, 0.09f, 0.84f}};
    for (size_t i = 0; i < HillRanges.size(); ++i) {
        constexpr float Step = 20;
        constexpr int Columns = static_cast<int>(Screen::MaxSize.x / Step);
        // Rows are distances below the ridge in fractions of the screen height. The first lies
        // just above the ridge with alpha 0, which softens the edge. The last has neither strength
        // nor alpha, so a range ends without a line.
        constexpr std::array<float, 5> Rows{-0.002f, 0, 0.1f, 0.22f, 0.36f}, RowStrengths{1, 1, 0.62f, 0.22f, 0},
            RowAlphas{0, 1, 1, 1, 0};
        const float phase = static_cast<float>(seed) * 2.3f + static_cast<float>(i) * 1.9f;
        for (int column = 0; column <= Columns; ++column) {
            const float x = Step * static_cast<float>(column) - SideMargin;
            // The weights add up to 1, so the farthest ridge stays between 0.18 and 0.36 of the
            // screen height. Each term scales the phase differently, so another seed changes the
            // shape instead of just shifting it.
            const float wave = 0.62f * std::sin(x * 0.0068f + phase) + 0.3f * std::sin(x * 0.0131f + 2.1f * phase) +
                               0.08f * std::sin(x * 0.031f + 3.7f * phase);
            const float top = HillRanges[i].height + HillRanges[i].amplitude * wave;
            for (size_t row = 0; row < Rows.size(); ++row) {
                // Opaque, so that farther ridges don't shine through.
                const float y = (top - Rows[row]) * ScreenSize.y;
                // Repeats the colours of the background gradient at this height, so that hills
                // melt into it where their strength drops. Must be changed together with the stops
                // passed to FullScreenGradient.
                const Color background = Color::Mix(mist, y > 0 ? sky : ground, std::abs(y) / (ScreenSize.y / 2));
                const Color color = Color::Mix(background, hill, HillRanges[i].strength * RowStrengths[row]);
                const int vertex = m_mesh.Add({x - ScreenSize.x / 2, y}, color.WithAlpha(RowAlphas[row]));
                const int previousVertex = vertex - static_cast<int>(Rows.size());
                if (column && row) m_mesh.AddQuad(previousVertex - 1, vertex - 1, vertex, previousVertex);
            }
        }
    }
}

void Land::PaintPeaks() {
    const Color sky = isNight ? Color::Bytes(34, 38, 60) : Color::Bytes(246, 239, 223);
    const Color ground = isNight ? Color::Bytes(58, 54, 54) : Color::Bytes(214, 196, 158);
    const Color mist = isNight ? Color::Bytes(82, 84, 98) : Color::Bytes(242, 232, 210);
    const Color meadow = isNight ? Color::Bytes(48, 66, 68) : Color::Bytes(176, 176, 132);
    constexpr float MistY = -0.06f * ScreenSize.y;
    m_mesh = Ink::FullScreenGradient({{ScreenSize.y / 2, sky}, {MistY, mist}, {-ScreenSize.y / 2, ground}});
    // The river comes out from behind a mountain.
    const std::array riverPoints{glm::vec2(-0.055f, 0.02f) * ScreenSize, glm::vec2(0.03f, -0.06f) * ScreenSize,
                                 glm::vec2(0.15f, -0.12f) * ScreenSize, glm::vec2(0.32f, -0.1f) * ScreenSize,
                                 glm::vec2(0.54f, -0.14f) * ScreenSize};
    const std::vector<glm::vec2> river = Ink::Curve(riverPoints);
    std::vector<glm::vec2> riverPath = river;
    riverPath.push_back(glm::vec2(0.7f, -0.17f) * ScreenSize);  // the end that only long screens show
    float length = 0;
    for (size_t i = 1; i < river.size(); ++i) length += glm::distance(river[i - 1], river[i]);
    // Whole length relative to the part without the extension. With 1.2 and a start of 0.1, the
    // end scale becomes 0.1 + 0.9 * 1.2 = 1.18. If the width grows evenly, it is then still 1
    // where the curve ends, so the extension doesn't make the visible river narrower.
    const float extensionScale = 1 + glm::distance(river.back(), riverPath.back()) / length;
    const Color water = isNight ? Color::Bytes(58, 78, 98) : Color::Bytes(150, 186, 186);
    const float riverWidth = ScreenSize.y * 0.1f;
    const auto addRiver = [&](float width, float from, Color color) {
        const float to = from + (1 - from) * extensionScale;
        m_mesh.Add(Ink::Recolored(Ink::PaintStroke(riverPath, {.width = width,
                                                               .wetFraction = 1,
                                                               .startWidthScale = from,
                                                               .endWidthScale = to,
                                                               .hasRoundStart = false}),
                                  color));
    };
    // A darker, slightly wider stroke under the water forms the banks.
    addRiver(riverWidth * 1.08f, 0.1f, Color::Mix(water, Ink::Black, 0.3f).Faded(0.5f));
    addRiver(riverWidth, 0.08f, water);
    for (int i = 0; i < 14; ++i) {
        // The largest index is at 1/3 + 13/23, about 0.9 of the points, and thus stays inside the
        // curve. The fixed seed below keeps the waves independent of the landscape's seed.
        const size_t index = river.size() / 3 + i * river.size() / 23;
        const glm::vec2 position = river[index] + glm::vec2(0, riverWidth * 0.5f * (Ink::SeededRandom(11, i) - 0.5f));
        const std::array wave{position, position + glm::vec2(ScreenSize.x * 0.02f, ScreenSize.y * 0.002f)};
        m_mesh.Add(Ink::Recolored(Ink::PaintStroke(wave, {.width = 1.4f, .wetFraction = 1}),
                                  Ink::Paper.Faded(isNight ? 0.15f : 0.55f)));
    }
    struct MountainPlacement {
        float x, baseY, width, height;
        // Must be unique and below 20, since the landscape's seed is multiplied by 20: landscape 1
        // uses 20 to 33, landscape 2 uses 40 to 53.
        int shapeSeed;
    };
    // From far to near, since the mist at a mountain's foot must not cover a nearer one. The near mountains in the
    // middle are low, so that houses at the foot of the far ones stand behind them on open ground.
    constexpr std::array<MountainPlacement, 14> MountainPlacements{MountainPlacement{-0.13f, 0.15f, 0.24f, 0.16f, 3},
                                                                   {-0.66f, 0.14f, 0.26f, 0.23f, 10},
                                                                   {0.4f, 0.14f, 0.34f, 0.28f, 2},
                                                                   {0.03f, 0.13f, 0.3f, 0.25f, 1},
                                                                   {0.66f, 0.12f, 0.26f, 0.2f, 11},
                                                                   {-0.33f, 0.1f, 0.36f, 0.24f, 0},
                                                                   {-0.47f, 0.1f, 0.24f, 0.2f, 4},
                                                                   {0.25f, 0.09f, 0.18f, 0.22f, 5},
                                                                   {0.5f, 0.0f, 0.16f, 0.15f, 9},
                                                                   {-0.07f, -0.01f, 0.15f, 0.1f, 7},
                                                                   {0.65f, -0.02f, 0.2f, 0.16f, 13},
                                                                   {-0.46f, -0.03f, 0.18f, 0.2f, 6},
                                                                   {0.36f, -0.04f, 0.2f, 0.14f, 8},
                                                                   {-0.65f, -0.04f, 0.2f, 0.17f, 12}};
    for (const MountainPlacement& placement : MountainPlacements) {
        const float xFraction = placement.x + 0.5f;
        // The border of the colour is soft. At a wonFraction of 0.5, the mountain at 0.03 gets
        // (0.5 - 0.53) * 12 + 0.5 = 0.14, the one at -0.07 gets 1 and the one at 0.25 gets 0. The
        // last factor keeps mountains at the left edge in ink while nothing is won.
        const float coloredFraction =
            std::clamp((wonFraction - xFraction) * 12 + 0.5f, 0.0f, 1.0f) * (wonFraction > 0 ? 1.0f : 0.0f);
        const glm::vec2 size = glm::vec2(placement.width, placement.height) * ScreenSize,
                        position = glm::vec2(placement.x, placement.baseY) * ScreenSize;
        const auto backgroundColorAt = [&](float y) {
            // Matches the background gradient from MistY upwards only, so no mountain's foot
            // should be placed below -0.06. The lowest one is at -0.04.
            return Color::Mix(mist, sky, (y - MistY) / (ScreenSize.y / 2 - MistY));
        };
        // A wonFraction of 1 bypasses coloredFraction, which would leave the mountains beyond the
        // right edge in ink.
        m_mesh.Add(Ink::Translated(
            PaintOpaqueMountain(size, seed * 20 + placement.shapeSeed, wonFraction >= 1 ? 1 : coloredFraction, isNight,
                                backgroundColorAt(position.y + size.y), backgroundColorAt(position.y)),
            position));
        Ink::AddMist(m_mesh, glm::vec2(placement.x, placement.baseY + 0.012f) * ScreenSize,
                     glm::vec2(placement.width * 0.62f, 0.05f) * ScreenSize, mist.Faded(0.9f));
    }
    for (int i = 0; i < 5; ++i) {  // green ground in front of the coloured mountains
        const float x = -0.4f + 0.2f * static_cast<float>(i);
        // A patch appears once wonFraction reaches its centre; at 0.5, three of the five are
        // painted.
        if (x + 0.5f > wonFraction) continue;
        Ink::AddMist(m_mesh, glm::vec2(x, -0.2f - 0.08f * static_cast<float>(i % 2)) * ScreenSize,
                     glm::vec2(0.2f, 0.12f) * ScreenSize, meadow.Faded(0.4f));
    }
}

void Land::Paint() {
    if (kind == Kind::Hills) {
        PaintHills();
    } else {
        PaintPeaks();
    }
}

void Land::Draw(Painter& painter) {
    // Has to contain each setting that the painting reads, or a change of it would leave the old
    // mesh in use. The tint is applied while drawing and needs no new mesh.
    const MeshKey key{kind, seed, wonFraction, isNight};
    if (key != m_meshKey) {
        m_meshKey = key;
        Paint();
    }
    painter.Draw(m_mesh, Tint());
}
