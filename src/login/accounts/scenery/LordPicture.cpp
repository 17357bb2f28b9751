/*
 * Draws the lord's round wooden piece and a waving name banner from shapes computed in code. The
 * Paint functions build meshes, and the two drawing functions keep these in function-local
 * statics, so that later frames only place and draw them. The lord's meshes use units in which the
 * piece has a radius of 100, with y pointing up, and Draw scales them to the real radius.
 * OnAnimate moves the selection fraction, from which Draw derives size, glow and shade.
 */
#include "login/accounts/scenery/LordPicture.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Fade.h"
#include "platform/ui/Handwriting.h"
#include "platform/ui/Shapes.h"

using Ink::Polyline;

namespace {

constexpr auto Rgba = [](int r, int g, int b, int a = 255) { return Color::Bytes(r, g, b, a); };
using P = glm::vec2;

// --- Helmet and spears of a male lord, drawn for a wooden piece with a radius of 100 units

Mesh PaintSpears() {
    Mesh mesh;
    // The shafts start on one side and end on the other, so the two spears cross. The disc is
    // drawn over the crossing later.
    for (const float horizontalSign : {-1.0f, 1.0f}) {
        // The direction points upwards for both spears, so the normal points to the left for both.
        // The highlight on the shaft and the bright half of the blade therefore lie on the left
        // each time, as if lit from there.
        const P from(-horizontalSign * 74, -60), to(horizontalSign * 128, 168), direction = glm::normalize(to - from),
                                                                                normal(-direction.y, direction.x);
        mesh.Add(Ink::Line({from, to}, 9, Rgba(74, 44, 34)));
        mesh.Add(Ink::Line({from + normal * 2.0f, to + normal * 2.0f}, 2.6f, Rgba(164, 112, 76, 190)));
        for (int k = -3; k <= 3; ++k) {  // tassel of horsehair below the spear's blade
            const auto strandIndex = static_cast<float>(k);
            // The strands fan out along the normal and hang back along the shaft. The extra 8
            // units go straight down, whatever the spear's angle.
            const Polyline strandPath =
                Ink::Curve(std::array{to, to + normal * (5 * strandIndex) - direction * 14.0f,
                                      to + normal * (7 * strandIndex) - direction * 36.0f - P(0, 8)});
            // With strandIndex from -3 to 3, the mixing weight runs from 0.02 to 0.98 and so stays
            // within 0 to 1.
            const Color strandColor = Color::Mix(Rgba(214, 60, 44), Rgba(150, 24, 24), 0.5f + 0.16f * strandIndex);
            mesh.Add(Ink::Line(strandPath, 5, strandColor, 0.6f, 0.2f));
        }
        // One half of the blade. Both halves share the middle line from the shaft's end to the
        // tip, 66 units further on, and the five colours belong to the five points in their order.
        const auto addBlade = [&](P outward, std::array<Color, 5> colors) {
            mesh.Add(Ink::Shape(
                Polyline{to, to + outward * 9.0f + direction * 10.0f, to + outward * 7.0f + direction * 26.0f,
                         to + direction * 66.0f, to + direction * 20.0f},
                colors));
        };
        addBlade(normal, {Rgba(190, 186, 180), Rgba(224, 220, 214), Rgba(238, 236, 230), Rgba(255, 255, 250),
                          Rgba(226, 222, 216)});
        addBlade(-normal, {Rgba(110, 106, 106), Rgba(136, 130, 130), Rgba(150, 146, 146), Rgba(190, 186, 184),
                           Rgba(130, 126, 126)});
    }
    return mesh;
}

Mesh PaintHelmet() {
    Mesh mesh;
    // Later feathers lie lower and cover the earlier ones. One random value sets both the reach of
    // the tip and the colour, so the feathers that reach further are also darker.
    for (int k = 0; k < 12; ++k) {  // the plume on top of the helmet
        const float randomValue = Ink::SeededRandom(41, k), featherIndex = static_cast<float>(k);
        const Polyline featherPath =
            Ink::Curve(std::array{P(0, 160), P(16, 184 - 2 * featherIndex), P(50, 188 - 4.2f * featherIndex),
                                  P(84 + 14 * randomValue, 166 - 5 * featherIndex)});
        mesh.Add(
            Ink::Line(featherPath, 15, Color::Mix(Rgba(230, 76, 54), Rgba(146, 24, 26), randomValue), 0.6f, 0.12f));
    }
    // Comes after the plume to cover the feathers' common root at (0, 160), and before the dome,
    // which hides its lower end.
    mesh.Add(Ink::RadialGradient({{-4, 138}, {-3, 168}, {0, 178}, {3, 168}, {4, 138}}, {-1, 156}, Rgba(255, 236, 180),
                                 Rgba(196, 140, 56)));
    const Polyline domeOutline = Ink::Curve(
        std::array{P(-56, 90), P(-52, 110), P(-34, 132), P(0, 146), P(34, 132), P(52, 110), P(56, 90), P(0, 100)});
    mesh.Add(Ink::RadialGradient(domeOutline, {-18, 116}, Rgba(146, 140, 138), Rgba(52, 48, 50)));
    // The ribs nearly meet at the top and spread downwards: the outer ones go from 3 units beside
    // the middle to about 35.
    for (const float x : {-30.0f, 0.0f, 30.0f}) {
        mesh.Add(Ink::Line(Ink::Curve(std::array{P(x * 0.1f, 146), P(x * 0.85f, 120), P(x * 1.16f, 88)}), 3.6f,
                           Rgba(214, 162, 76)));
    }
    // The outline follows the upper edge from left to right, then the lower edge back to its first
    // point. It has to be added after the dome, whose lower edge it hides.
    const Polyline brimOutline = Ink::Curve(std::array{P(-74, 70), P(-62, 92), P(0, 104), P(62, 92), P(74, 70),
                                                       P(58, 78), P(0, 90), P(-58, 78), P(-74, 70)});
    mesh.Add(Ink::Gradient(brimOutline, Rgba(255, 226, 150), Rgba(186, 128, 46)));
    mesh.Add(Ink::RadialGradient(Ink::EllipsePoints({0, 104}, {10, 10}, 20), {-2, 107}, Rgba(255, 160, 130),
                                 Rgba(176, 32, 30)));
    return mesh;
}

// --- Scarf and hairpins of a female lord

Mesh PaintScarf() {
    // The points run from the right end over the top to the left end. Both halves mirror each
    // other, so a change on one side needs the same change on the other.
    const std::vector<Ink::BrushPoint> brushPoints{
        {250, -86, 4},   {214, -30, 26}, {168, -26, 16}, {130, 14, 22},   {146, 92, 30},   {100, 172, 24}, {0, 204, 30},
        {-100, 172, 24}, {-146, 92, 30}, {-130, 14, 22}, {-168, -26, 16}, {-214, -30, 26}, {-250, -86, 4}};
    Mesh mesh = Ink::PaintHandwriting({{brushPoints, 0}}, {0, 0}, 100, 1);
    // Only the shape and the alpha of the brush stroke are kept, so its edges stay as they were
    // painted. The colours are replaced by diagonal stripes that repeat about every 116 units.
    for (size_t i = 0; i < mesh.points.size(); ++i) {
        const float wave = std::sin(mesh.points[i].x * 0.03f + mesh.points[i].y * 0.045f + 1);
        mesh.colors[i] =
            Color::Mix(Rgba(190, 84, 112), Rgba(255, 206, 202), 0.5f + 0.5f * wave).Faded(mesh.colors[i].a);
    }
    return mesh;
}

Mesh PaintHairpins() {
    Mesh mesh;
    for (const float horizontalSign : {-1.0f, 1.0f}) {  // each hairpin is a gold leaf with strings of pearls
        mesh.Add(Ink::Line({{horizontalSign * 10, 104}, {horizontalSign * 66, 126}}, 5, Rgba(206, 150, 62), 1, 0.5f));
        for (int k = 0; k < 3; ++k) {
            const auto pearlStringIndex = static_cast<float>(k);
            // The strings start 42, 53 and 64 units from the middle. Rising by 4.4 for every 11
            // units keeps the starts close to the leaf, which rises by 22 over 56.
            const P from(horizontalSign * (42 + 11 * pearlStringIndex), 116 + 4.4f * pearlStringIndex);
            const float pearlStringLength = k % 2 ? 36.0f : 28.0f;
            mesh.Add(Ink::Line({from, from - P(0, pearlStringLength)}, 1.4f, Rgba(226, 178, 88)));
            for (const float pearlStringFraction : {0.33f, 0.67f, 1.0f}) {
                const P pearlCenter = from - P(0, pearlStringLength * pearlStringFraction);
                mesh.Add(Ink::RadialGradient(Ink::EllipsePoints(pearlCenter, P(3.6f), 14), pearlCenter + P(-1, 1),
                                             Rgba(255, 255, 250), Rgba(216, 178, 160)));
            }
        }
    }
    // x and y are the centre of a flower, z is its size.
    for (const glm::vec3 flower : {glm::vec3(0, 118, 20), glm::vec3(-26, 108, 15), glm::vec3(26, 108, 15)}) {
        const P flowerCenter(flower);
        for (const P petalCenter : Ink::EllipsePoints(flowerCenter, P(flower.z * 0.62f), 5, 90, 450)) {
            // The gradient starts at the flower's centre, not the petal's, so that each petal is
            // pale towards the middle of the flower.
            mesh.Add(Ink::RadialGradient(Ink::EllipsePoints(petalCenter, P(flower.z * 0.52f), 16), flowerCenter,
                                         Rgba(255, 214, 206), Rgba(226, 92, 104)));
        }
        // Covers the hole between the petals. At size 20, petals of radius 10.4 sit 12.4 units
        // from the centre and leave 2 units free, while this circle has a radius of 4.8.
        mesh.Add(Ink::RadialGradient(Ink::EllipsePoints(flowerCenter, P(flower.z * 0.24f), 12), flowerCenter,
                                     Rgba(255, 240, 180), Rgba(228, 168, 70)));
    }
    return mesh;
}

}  // namespace

// Moves the fraction linearly, so a full change takes Fade::DefaultSeconds, and a change reversed
// halfway continues from where it is. The clamp catches the overshoot of the last step.
void LordPicture::OnAnimate() {
    const float step = Time::UnscaledDelta() / Fade::DefaultSeconds;
    m_selectedFraction = std::clamp(m_selectedFraction + (isSelected ? step : -step), 0.0f, 1.0f);
}

// (0, 0) is the point at which the round wooden piece touches the ground.
void LordPicture::Draw(Painter& painter) {
    // Built at the first call and shared by all pictures, so these meshes must not depend on
    // members such as radius.
    static const Mesh spears = PaintSpears(), helmet = PaintHelmet(), scarf = PaintScarf(), hairpins = PaintHairpins();
    constexpr float UnselectedSize = 0.78f;
    // An only choice counts as fully selected: full size and no shade, but also no glow.
    // Otherwise, with a radius of 100 and a fraction of 0.25, smoothstep gives 0.156 and the drawn
    // radius is about 81.
    const float selection = isOnlyChoice ? 1 : glm::smoothstep(0.0f, 1.0f, m_selectedFraction),
                drawnRadius = radius * std::lerp(UnselectedSize, 1.0f, selection);
    if (!isOnlyChoice && selection > 0) {
        const float r = drawnRadius;
        painter.Push({0, 0}, 0, P(1), selection);
        painter.Ellipse({0, 0}, P(r * 2.3f, r * 0.62f), Rgba(255, 206, 110, 220), Rgba(255, 190, 90, 0));
        // The wide dark ring goes first, so that it stays visible as a border on both sides of the
        // narrow light one.
        painter.Ring({0, 0}, P(r * 1.42f, r * 0.36f), 6, Rgba(176, 116, 40));
        painter.Ring({0, 0}, P(r * 1.41f, r * 0.355f), 3.2f, Rgba(255, 232, 160));
        Ink::DrawLight(painter, {0, r * 1.1f}, P(r * 2.5f), Rgba(255, 196, 110, 150));
        painter.Pop();
    }
    painter.Ellipse({0, 2}, P(drawnRadius * 1.2f, drawnRadius * 0.34f), Ink::Black.WithAlpha(0.6f),
                    Ink::Black.WithAlpha(0));
    // From here on, 100 units are the drawn radius. The factor 0.97 lets the piece sink a little
    // below the ground point: for a drawn radius of 78, the centre is at 75.66 and the lower edge
    // at -2.34.
    painter.Push({0, drawnRadius * 0.97f}, 0, P(drawnRadius / 100));
    // The order makes the depth: scarf or spears behind the disc, hairpins or helmet in front of
    // it.
    painter.Draw(isFemale ? scarf : spears);
    Ink::Disc disc{.signColor = isFemale ? Ink::Indigo : Ink::Red};
    if (isFemale) disc.sideOffset.x = -disc.sideOffset.x;
    Ink::DrawDisc(painter, disc, 100, "主");
    painter.Draw(isFemale ? hairpins : helmet);
    // Darkens the piece while it isn't fully selected. A radius of 101 just covers the disc's
    // edge, while the parts that stick out further keep their colours.
    const Color shade = Rgba(48, 30, 34, 90).Faded(1 - selection);
    if (shade.a > 0) painter.Ellipse({0, 0}, P(101), shade, shade);
    painter.Pop();
}

// --- Banner

namespace {

// A mesh of coloured cells; waves along it make the folds.
Mesh PaintBanner(P size, Color clothColor, float phase) {
    constexpr int Rows = 26, Columns = 14;
    // The origin is the middle of the top edge. Both movements are multiplied by t, so the top
    // edge stays fixed to the bar. The phase occurs only inside sines, so the motion repeats
    // seamlessly after 2 * Pi.
    const auto clothPoint = [&](float x, float t) {  // x from -1 to 1 across, t from 0 at the top to 1 at the bottom
        const float sway = 9 * t * std::sin(t * 4.4f + 0.6f - phase), widthFactor = 1 - 0.035f * std::sin(t * Pi);
        return P(x * size.x / 2 * widthFactor + sway, -t * size.y + 4 * std::sin(x * 5 + 1 + phase) * t);
    };
    // The sign decides between a lighter and a darker red. The folds grow from a quarter of their
    // strength at the top to full strength at the bottom.
    const auto clothColorAt = [&](float x, float t) {
        const float foldDepth = std::sin(x * 4.6f + 0.9f + t * 1.4f - phase) * (0.25f + 0.75f * t);
        return foldDepth > 0 ? Color::Mix(clothColor, Rgba(226, 84, 64), foldDepth * 0.34f)
                             : Color::Mix(clothColor, Rgba(84, 14, 16), -foldDepth * 0.5f);
    };
    Mesh mesh;
    // Added before the cloth, which then covers the seam, as the upper edges reach 3 units into
    // it. Five ends of width 0.4 fill the range from -1 to 1, and every second one is shorter.
    for (int i = 0; i < 5; ++i) {  // the pointed ends at the bottom of the banner
        const float left = -1 + 0.4f * static_cast<float>(i), right = left + 0.4f;
        const P a = clothPoint(left, 1) + P(0, 3), b = clothPoint(right, 1) + P(0, 3),
                c = clothPoint(left + 0.2f, 1) - P(-5, i % 2 ? 46 : 62);
        const std::array colors{clothColorAt(left, 1), clothColorAt(right, 1),
                                Ink::Darkened(clothColorAt(right, 1), 0.2f), Ink::Darkened(clothColor, 0.5f),
                                Ink::Darkened(clothColorAt(left, 1), 0.2f)};
        mesh.Add(Ink::Shape(Polyline{a, b, b + P(-2, -20), c, a + P(2, -20)}, colors));
        mesh.Add(Ink::Line({a + P(2, -20), c, b + P(-2, -20)}, 3, Rgba(226, 178, 88)));
    }
    // The pointed ends already have vertices in this mesh, so the indices of the grid start after
    // them.
    const int firstVertex = static_cast<int>(mesh.points.size());
    for (int row = 0; row <= Rows; ++row) {
        for (int column = 0; column <= Columns; ++column) {
            const float x = 2 * static_cast<float>(column) / Columns - 1, t = static_cast<float>(row) / Rows;
            mesh.Add(clothPoint(x, t), clothColorAt(x, t));
            const int vertex = firstVertex + row * (Columns + 1) + column;
            // Joins this vertex with its neighbours above and to the left, which exist only from
            // the second row and column on. In grid indices, row 1 and column 1 give 0, 1, 16 and
            // 15.
            if (row && column) mesh.AddQuad(vertex - Columns - 2, vertex - Columns - 1, vertex, vertex - 1);
        }
    }
    // The trims go through clothPoint as well, so that they move with the cloth.
    for (const float trimX : {-0.985f, 0.985f, -0.87f, 0.87f}) {
        Polyline trimPath;
        for (int i = 0; i <= 24; ++i) trimPath.push_back(clothPoint(trimX, static_cast<float>(i) / 24));
        const bool isOuterTrim = std::abs(trimX) > 0.9f;
        mesh.Add(Ink::Line(trimPath, isOuterTrim ? 5.0f : 1.6f, Rgba(228, 182, 92, isOuterTrim ? 255 : 170)));
    }
    return mesh;
}

Mesh PaintCrossbar(float halfLength) {  // the bar from which the banner hangs, with knobs and tassels at its ends
    Mesh mesh;
    const P barEnd(halfLength, 0);
    for (const P end : {-barEnd, barEnd}) {
        mesh.Add(Ink::Line({end, end - P(0, 26)}, 2, Rgba(200, 150, 70)));
        for (int k = -2; k <= 2; ++k) {
            mesh.Add(Ink::Line({end - P(0, 26), end + P(2.6f * static_cast<float>(k), -70)}, 3, Rgba(214, 160, 70), 1,
                               0.6f));
        }
    }
    // Covers the upper ends of the tassel cords, and the knobs then cover the ends of the bar.
    mesh.Add(Ink::Line({-barEnd, barEnd}, 12, Rgba(72, 46, 36)));
    mesh.Add(Ink::Line({-barEnd + P(0, 3), barEnd + P(0, 3)}, 3, Rgba(170, 120, 84, 170)));
    for (const P end : {-barEnd, barEnd}) {
        mesh.Add(Ink::RadialGradient(Ink::EllipsePoints(end, P(9)), end + P(-2, 3), Rgba(255, 226, 150),
                                     Rgba(176, 120, 44)));
    }
    // Sits above the middle of the bar and hides the top of the pole, which DrawNameBanner starts
    // at a height of 46.
    mesh.Add(Ink::RadialGradient({{0, 92}, {11, 62}, {4, 44}, {-4, 44}, {-11, 62}}, {-2, 62}, Rgba(255, 236, 180),
                                 Rgba(190, 136, 56)));
    return mesh;
}

}  // namespace

// The cached meshes are told apart only by phase, so each call has to pass the same size and
// clothColor. The time must not be negative, as it selects an array element.
void DrawNameBanner(Painter& painter, glm::vec2 topCenter, glm::vec2 size, Color clothColor, const std::string& name,
                    float bottomY, float time) {
    constexpr int PhaseCount = 24;
    static std::array<Mesh, PhaseCount> phaseMeshes;
    static const Mesh crossbar = PaintCrossbar(size.x / 2 + 24);
    // Seven phases a second make a loop of about 3.4 seconds. A time of 10 gives 70, and the
    // remainder by 24 is phase 22.
    const int phase = static_cast<int>(std::fmod(time * 7, PhaseCount));
    Mesh& banner = phaseMeshes[static_cast<size_t>(phase)];
    // Each phase is painted when it is first needed, which spreads the work over the first loop.
    if (banner.IsEmpty()) banner = PaintBanner(size, clothColor, 2 * Pi * static_cast<float>(phase) / PhaseCount);
    painter.Line(topCenter + P(0, 46), {topCenter.x, bottomY}, 11, 11, Rgba(58, 36, 30));
    painter.Line(topCenter + P(-3, 46), {topCenter.x - 3, bottomY}, 3, 3, Rgba(150, 104, 72, 160));
    painter.Push(topCenter);
    painter.Draw(banner);
    painter.Draw(crossbar);
    const auto characters = Text::Characters(name);
    // A long name continues in the next column.
    constexpr float LetterSpacingFactor = 1.1f, MaxFontSize = 40;
    // Rounds up, so 7 characters in 2 columns need 4 rows. The minimum of 1 keeps an empty name
    // from causing a division by zero.
    const auto rowCountFor = [&](size_t columns) {
        return std::max<size_t>(1, (characters.size() + columns - 1) / columns);
    };
    // The largest size that fits the height and, with several columns, the width, but at most 92.
    // The margins are 40 and 56 units in total.
    const auto fontSizeFor = [&](size_t columns) {
        const glm::vec2 textAreaSize = (size - P(40, 56)) / LetterSpacingFactor;
        const float rowHeight = textAreaSize.y / static_cast<float>(rowCountFor(columns));
        return std::min({92.0f, rowHeight, columns == 1 ? rowHeight : textAreaSize.x / static_cast<float>(columns)});
    };
    // Adds columns only while the letters are too small and another column enlarges them. For a
    // banner of 200 by 436 and 10 characters, one column gives about 34.5 and two give 69, so it
    // stops at two.
    size_t columns = 1;
    while (fontSizeFor(columns) < MaxFontSize && fontSizeFor(columns + 1) > fontSizeFor(columns)) ++columns;
    const size_t rows = rowCountFor(columns);
    const float letterDistance = LetterSpacingFactor * fontSizeFor(columns);
    // The centre of the first letter, in the rightmost column; the block is centred vertically. In
    // the example above, the letter distance is 76, so the rows run from -66 to -370 around the
    // middle at -218.
    const P firstPosition(4 + letterDistance * static_cast<float>(columns - 1) / 2,
                          (letterDistance * static_cast<float>(rows - 1) - size.y) / 2);
    for (size_t i = 0; i < characters.size(); ++i) {
        std::string text;
        Text::Append(text, characters[i]);
        // Columns are filled downwards and follow each other from right to left. With 5 rows, the
        // character with index 7 is in the second column, third row.
        const P position = firstPosition - letterDistance * P(i / rows, i % rows);
        Ink::DrawOutlined(painter, position, text, fontSizeFor(columns), Rgba(255, 226, 158), Rgba(110, 20, 20), 2);
    }
    painter.Pop();
}
