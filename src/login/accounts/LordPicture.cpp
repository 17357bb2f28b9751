/*
 * Draws a lord's round wooden piece with its ornaments, and a waving banner with a name on it. The
 * Paint functions build meshes, which the two drawing functions keep in static variables, so that
 * each is built once and then reused in later frames. The ornaments are made for a disc of radius
 * 100 around the origin and scaled when drawn, whereas the banner is built at its final size.
 * Whatever is added or drawn later covers what came before, so the order of the calls decides what
 * lies in front.
 */
#include "login/accounts/LordPicture.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Handwriting.h"
#include "platform/ui/Shapes.h"

using Ink::Polyline;

namespace {

constexpr auto Shade = [](int r, int g, int b, int a = 255) { return Color::Bytes(r, g, b, a); };
using P = glm::vec2;

// --- Helmet and spears of a male lord, drawn for a wooden piece with a radius of 100 units

Mesh PaintSpears() {
    Mesh mesh;
    for (const float side : {-1.0f, 1.0f}) {
        // The spears cross behind the disc, each starting low on one side and ending high on the
        // other. The x of "out" is -along.y, about -0.75 for both, so it points left on either
        // spear and the light falls from the same side.
        const P from(-side * 74, -60), to(side * 128, 168), along = glm::normalize(to - from), out(-along.y, along.x);
        mesh.Add(Ink::Line({from, to}, 9, Shade(74, 44, 34)));
        mesh.Add(Ink::Line({from + out * 2.0f, to + out * 2.0f}, 2.6f, Shade(164, 112, 76, 190)));
        for (int k = -3; k <= 3; ++k) {  // tassel of horsehair below the spear's blade
            const auto lean = static_cast<float>(k);
            const Polyline hair = Ink::Curve(
                std::array{to, to + out * (5 * lean) - along * 14.0f, to + out * (7 * lean) - along * 36.0f - P(0, 8)});
            // The weight runs from 0.02 at k = -3 to 0.98 at k = 3, so the tassel goes almost
            // fully from one red to the other.
            const Color red = Color::Mix(Shade(214, 60, 44), Shade(150, 24, 24), 0.5f + 0.16f * lean);
            mesh.Add(Ink::Line(hair, 5, red, 0.6f, 0.2f));
        }
        // Paints half a blade, from the shaft's end to the tip 66 units further. The two halves
        // meet along the axis, and their bright and dark colours make it look like a ridge. Each
        // of the five colours belongs to the corner at the same position in the outline.
        const auto blade = [&](P aside, std::array<Color, 5> colors) {
            mesh.Add(Ink::Shape(Polyline{to, to + aside * 9.0f + along * 10.0f, to + aside * 7.0f + along * 26.0f,
                                         to + along * 66.0f, to + along * 20.0f},
                                colors));
        };
        blade(out, {Shade(190, 186, 180), Shade(224, 220, 214), Shade(238, 236, 230), Shade(255, 255, 250),
                    Shade(226, 222, 216)});
        blade(-out, {Shade(110, 106, 106), Shade(136, 130, 130), Shade(150, 146, 146), Shade(190, 186, 184),
                     Shade(130, 126, 126)});
    }
    return mesh;
}

Mesh PaintHelmet() {
    Mesh mesh;
    // Each feather ends about 5 units lower than the one before, and the seeded random number
    // varies its reach and colour.
    for (int k = 0; k < 12; ++k) {  // the plume on top of the helmet
        const float own = Ink::SeededRandom(41, k), low = static_cast<float>(k);
        const Polyline feather = Ink::Curve(
            std::array{P(0, 160), P(16, 184 - 2 * low), P(50, 188 - 4.2f * low), P(84 + 14 * own, 166 - 5 * low)});
        mesh.Add(Ink::Line(feather, 15, Color::Mix(Shade(230, 76, 54), Shade(146, 24, 26), own), 0.6f, 0.12f));
    }
    mesh.Add(Ink::Bulge({{-4, 138}, {-3, 168}, {0, 178}, {3, 168}, {4, 138}}, {-1, 156}, Shade(255, 236, 180),
                        Shade(196, 140, 56)));
    const Polyline dome = Ink::Curve(
        std::array{P(-56, 90), P(-52, 110), P(-34, 132), P(0, 146), P(34, 132), P(52, 110), P(56, 90), P(0, 100)});
    mesh.Add(Ink::Bulge(dome, {-18, 116}, Shade(146, 140, 138), Shade(52, 48, 50)));
    // The ribs spread downwards: the outer ones start at x = ±3 on top and end near ±35 above the
    // brim. The brim is added afterwards and hides their lower ends.
    for (const float x : {-30.0f, 0.0f, 30.0f}) {
        mesh.Add(Ink::Line(Ink::Curve(std::array{P(x * 0.1f, 146), P(x * 0.85f, 120), P(x * 1.16f, 88)}), 3.6f,
                           Shade(214, 162, 76)));
    }
    const Polyline brim = Ink::Curve(std::array{P(-74, 70), P(-62, 92), P(0, 104), P(62, 92), P(74, 70), P(58, 78),
                                                P(0, 90), P(-58, 78), P(-74, 70)});
    mesh.Add(Ink::Gradient(brim, Shade(255, 226, 150), Shade(186, 128, 46)));
    mesh.Add(Ink::Bulge(Ink::Oval({0, 104}, {10, 10}, 20), {-2, 107}, Shade(255, 160, 130), Shade(176, 32, 30)));
    return mesh;
}

// --- Scarf and hairpins of a female lord

Mesh PaintScarf() {
    // The points mirror each other around the seventh, (0, 204), so the scarf arches over the
    // piece and its ends hang down on both sides.
    const std::vector<Ink::Press> way{{250, -86, 4},   {214, -30, 26},  {168, -26, 16},  {130, 14, 22},  {146, 92, 30},
                                      {100, 172, 24},  {0, 204, 30},    {-100, 172, 24}, {-146, 92, 30}, {-130, 14, 22},
                                      {-168, -26, 16}, {-214, -30, 26}, {-250, -86, 4}};
    Mesh mesh = Ink::Write({{way, 0}}, {0, 0}, 100, 1);
    // Replaces the stroke's colours point by point but carries over its alpha. The sine becomes a
    // weight from 0 to 1: at (0, 204) it is about -0.69, which gives 0.16, close to the darker
    // pink.
    for (size_t i = 0; i < mesh.points.size(); ++i) {
        const float wave = std::sin(mesh.points[i].x * 0.03f + mesh.points[i].y * 0.045f + 1);
        mesh.colors[i] =
            Color::Mix(Shade(190, 84, 112), Shade(255, 206, 202), 0.5f + 0.5f * wave).Faded(mesh.colors[i].a);
    }
    return mesh;
}

Mesh PaintHairpins() {
    Mesh mesh;
    for (const float side : {-1.0f, 1.0f}) {  // each hairpin is a gold leaf with strings of pearls
        mesh.Add(Ink::Line({{side * 10, 104}, {side * 66, 126}}, 5, Shade(206, 150, 62), 1, 0.5f));
        for (int k = 0; k < 3; ++k) {
            const auto step = static_cast<float>(k);
            // The strings start at x = 42, 53 and 64, rising by 4.4 each time, which keeps their
            // upper ends on the slanting leaf.
            const P from(side * (42 + 11 * step), 116 + 4.4f * step);
            const float low = k % 2 ? 36.0f : 28.0f;
            mesh.Add(Ink::Line({from, from - P(0, low)}, 1.4f, Shade(226, 178, 88)));
            // Pearls sit at thirds of the string. On the middle one, 36 long, they hang about 12,
            // 24 and 36 below the leaf.
            for (const float part : {0.33f, 0.67f, 1.0f}) {
                const P pearl = from - P(0, low * part);
                mesh.Add(Ink::Bulge(Ink::Oval(pearl, P(3.6f), 14), pearl + P(-1, 1), Shade(255, 255, 250),
                                    Shade(216, 178, 160)));
            }
        }
    }
    // The third number is the flower's size and not a depth; converting to P drops it. The middle
    // flower has 20, its neighbours 15.
    for (const glm::vec3 flower : {glm::vec3(0, 118, 20), glm::vec3(-26, 108, 15), glm::vec3(26, 108, 15)}) {
        const P middle(flower);
        // The oval's five points serve as the centres of the petals. For size 20 they lie 12.4
        // from the middle, and each petal has a radius of 10.4, so neighbours overlap.
        for (const P petal : Ink::Oval(middle, P(flower.z * 0.62f), 5, 90, 450)) {
            mesh.Add(Ink::Bulge(Ink::Oval(petal, P(flower.z * 0.52f), 16), middle, Shade(255, 214, 206),
                                Shade(226, 92, 104)));
        }
        mesh.Add(
            Ink::Bulge(Ink::Oval(middle, P(flower.z * 0.24f), 12), middle, Shade(255, 240, 180), Shade(228, 168, 70)));
    }
    return mesh;
}

}  // namespace

// (0, 0) is the point at which the round wooden piece touches the ground.
void LordPicture::Draw(Painter& painter) {
    // Built at the first call and shared by all pictures, whatever their radius, because the
    // scaling happens in Push below.
    static const Mesh spears = PaintSpears(), helmet = PaintHelmet(), scarf = PaintScarf(), hairpins = PaintHairpins();
    // The glow and the rings lie on the ground and are drawn before Push, so their sizes are
    // multiplied by the radius here.
    if (isChosen) {
        painter.Ellipse({0, 0}, P(radius * 2.3f, radius * 0.62f), Shade(255, 206, 110, 220), Shade(255, 190, 90, 0));
        painter.Ring({0, 0}, P(radius * 1.42f, radius * 0.36f), 6, Shade(176, 116, 40));
        painter.Ring({0, 0}, P(radius * 1.41f, radius * 0.355f), 3.2f, Shade(255, 232, 160));
        Ink::DrawLight(painter, {0, radius * 1.1f}, P(radius * 2.5f), Shade(255, 196, 110, 150));
    }
    painter.Ellipse({0, 2}, P(radius * 1.2f, radius * 0.34f), Ink::Black.WithAlpha(0.6f), Ink::Black.WithAlpha(0));
    // Moves the origin to the middle of the disc and makes 100 units equal to the radius. At 0.97
    // instead of 1, the disc's lowest point sinks slightly below the ground point, by 3 for a
    // radius of 100.
    painter.Push({0, radius * 0.97f}, 0, P(radius / 100));
    // Scarf or spears go behind the disc, hairpins or helmet in front of it.
    painter.Draw(isLady ? scarf : spears);
    Ink::Disc disc{.sign = isLady ? Ink::Indigo : Ink::Red};
    if (isLady) disc.edge.x = -disc.edge.x;
    Ink::DrawDisc(painter, disc, 100, "主");
    painter.Draw(isLady ? hairpins : helmet);
    // Darkens the picture that was not picked, but not one without an alternative. The radius of
    // 101 reaches just past the disc, so no bright rim remains.
    if (!isChosen && !isAlone) painter.Ellipse({0, 0}, P(101), Shade(48, 30, 34, 90), Shade(48, 30, 34, 90));
    painter.Pop();
}

// --- Banner

namespace {

// A mesh of coloured cells; waves along it make the folds.
Mesh PaintBanner(P size, Color cloth, float phase) {
    constexpr int Rows = 26, Columns = 14;
    // Both movements are multiplied by t, so the top edge stays straight on the bar and the cloth
    // swings more the lower it is. The phase appears only inside sines, so a phase of 2 * Pi gives
    // the same shape as 0 and the animation can loop.
    const auto at = [&](float x, float t) {  // x from -1 to 1 across, t from 0 at the top to 1 at the bottom
        const float sway = 9 * t * std::sin(t * 4.4f + 0.6f - phase), narrow = 1 - 0.035f * std::sin(t * Pi);
        return P(x * size.x / 2 * narrow + sway, -t * size.y + 4 * std::sin(x * 5 + 1 + phase) * t);
    };
    // Folds are faint at the top, a quarter of their strength at the bottom. Positive values
    // lighten the cloth by up to 0.34, negative ones darken it by up to 0.5.
    const auto shade = [&](float x, float t) {
        const float fold = std::sin(x * 4.6f + 0.9f + t * 1.4f - phase) * (0.25f + 0.75f * t);
        return fold > 0 ? Color::Mix(cloth, Shade(226, 84, 64), fold * 0.34f)
                        : Color::Mix(cloth, Shade(84, 14, 16), -fold * 0.5f);
    };
    Mesh mesh;
    for (int i = 0; i < 5; ++i) {  // the pointed ends at the bottom of the banner
        const float left = -1 + 0.4f * static_cast<float>(i), right = left + 0.4f;
        // The upper corners are raised by 3 so that the cloth, added later, overlaps the seam. The
        // tips hang 62 and 46 below the edge in turn.
        const P a = at(left, 1) + P(0, 3), b = at(right, 1) + P(0, 3), c = at(left + 0.2f, 1) - P(-5, i % 2 ? 46 : 62);
        const std::array colors{shade(left, 1), shade(right, 1), Ink::Darker(shade(right, 1), 0.2f),
                                Ink::Darker(cloth, 0.5f), Ink::Darker(shade(left, 1), 0.2f)};
        mesh.Add(Ink::Shape(Polyline{a, b, b + P(-2, -20), c, a + P(2, -20)}, colors));
        mesh.Add(Ink::Line({a + P(2, -20), c, b + P(-2, -20)}, 3, Shade(226, 178, 88)));
    }
    // The pointed ends have already put points into the mesh, so the indices of the grid have to
    // start after them.
    const int first = static_cast<int>(mesh.points.size());
    for (int row = 0; row <= Rows; ++row) {
        for (int column = 0; column <= Columns; ++column) {
            const float x = 2 * static_cast<float>(column) / Columns - 1, t = static_cast<float>(row) / Rows;
            mesh.Add(at(x, t), shade(x, t));
            const int here = first + row * (Columns + 1) + column;
            // Joins this point with its neighbours above left, above and left, so the first row
            // and column make no cell. With 15 points in a row, row 1 and column 1 is point 16 of
            // the grid and joins 0, 1, 16 and 15.
            if (row && column) mesh.Quad(here - Columns - 2, here - Columns - 1, here, here - 1);
        }
    }
    // The trim is sampled through the same function as the cloth and therefore sways with it: a
    // thick line near each side and a thin one further in.
    for (const float edge : {-0.985f, 0.985f, -0.87f, 0.87f}) {
        Polyline way;
        for (int i = 0; i <= 24; ++i) way.push_back(at(edge, static_cast<float>(i) / 24));
        const bool isOuter = std::abs(edge) > 0.9f;
        mesh.Add(Ink::Line(way, isOuter ? 5.0f : 1.6f, Shade(228, 182, 92, isOuter ? 255 : 170)));
    }
    return mesh;
}

Mesh PaintCrossbar(float half) {  // the bar from which the banner hangs, with knobs and tassels at its ends
    Mesh mesh;
    const P bar(half, 0);
    for (const P end : {-bar, bar}) {
        // The tassels are added before the bar and the knobs, which cover their upper ends.
        mesh.Add(Ink::Line({end, end - P(0, 26)}, 2, Shade(200, 150, 70)));
        for (int k = -2; k <= 2; ++k) {
            mesh.Add(Ink::Line({end - P(0, 26), end + P(2.6f * static_cast<float>(k), -70)}, 3, Shade(214, 160, 70), 1,
                               0.6f));
        }
    }
    mesh.Add(Ink::Line({-bar, bar}, 12, Shade(72, 46, 36)));
    mesh.Add(Ink::Line({-bar + P(0, 3), bar + P(0, 3)}, 3, Shade(170, 120, 84, 170)));
    for (const P end : {-bar, bar}) {
        mesh.Add(Ink::Bulge(Ink::Oval(end, P(9)), end + P(-2, 3), Shade(255, 226, 150), Shade(176, 120, 44)));
    }
    mesh.Add(Ink::Bulge({{0, 92}, {11, 62}, {4, 44}, {-4, 44}, {-11, 62}}, {-2, 62}, Shade(255, 236, 180),
                        Shade(190, 136, 56)));
    return mesh;
}

}  // namespace

// The crossbar and each phase of the cloth keep the size and colour of the call that first built
// them, so all calls have to pass the same ones. The time must not be negative, since it becomes
// an array index.
void DrawNameBanner(Painter& painter, glm::vec2 top, glm::vec2 size, Color cloth, const std::string& name, float foot,
                    float time) {
    constexpr int Phases = 24;
    static std::array<Mesh, Phases> phases;
    static const Mesh crossbar = PaintCrossbar(size.x / 2 + 24);
    // Seven phases pass per unit of time, so the movement repeats after 24 / 7, about 3.4. At time
    // 5, 35 modulo 24 selects phase 11.
    const int phase = static_cast<int>(std::fmod(time * 7, Phases));
    Mesh& banner = phases[static_cast<size_t>(phase)];
    // A phase is built when it is first needed, which spreads the work over the first round of the
    // animation.
    if (banner.IsEmpty()) banner = PaintBanner(size, cloth, 2 * Pi * static_cast<float>(phase) / Phases);
    // The pole is drawn before Push, as foot is given in the caller's coordinates, and before the
    // banner, which hangs in front of it.
    painter.Line(top + P(0, 46), {top.x, foot}, 11, 11, Shade(58, 36, 30));
    painter.Line(top + P(-3, 46), {top.x - 3, foot}, 3, 3, Shade(150, 104, 72, 160));
    painter.Push(top);
    painter.Draw(banner);
    painter.Draw(crossbar);
    const auto letters = Text::Characters(name);
    // A long name continues in the next column.
    constexpr float Step = 1.1f, Large = 40;
    // Rounds up, so 7 letters in 2 columns need 4 rows. The minimum of 1 keeps an empty name from
    // causing a division by zero in letterOf.
    const auto rowsOf = [&](size_t columns) { return std::max<size_t>(1, (letters.size() + columns - 1) / columns); };
    // Gives the largest letter that fits the height and, with several columns, the width, but at
    // most 92. The 1.1 leaves space between letters.
    const auto letterOf = [&](size_t columns) {
        const glm::vec2 room = (size - P(40, 56)) / Step;
        const float high = room.y / static_cast<float>(rowsOf(columns));
        return std::min({92.0f, high, columns == 1 ? high : room.x / static_cast<float>(columns)});
    };
    // Columns are added only while letters are below 40 and one more column would enlarge them.
    // For example, 12 letters on 200 by 500 get about 34 in one column and 67 in two, so two are
    // used.
    size_t columns = 1;
    while (letterOf(columns) < Large && letterOf(columns + 1) > letterOf(columns)) ++columns;
    const size_t rows = rowsOf(columns);
    const float step = Step * letterOf(columns);
    // Centres the block of letters. In that example the step is 74 and there are 6 rows, so the
    // first letter is at (41, -65) and the last row at -435, 65 from either end.
    const P first(4 + step * static_cast<float>(columns - 1) / 2, (step * static_cast<float>(rows - 1) - size.y) / 2);
    for (size_t i = 0; i < letters.size(); ++i) {
        std::string text;
        Text::Append(text, letters[i]);
        // Subtracting makes rows go down and columns go left, the traditional Chinese order. With
        // 6 rows, letter 7, counted from 0, is the second one in the second column.
        const P place = first - step * P(i / rows, i % rows);
        Ink::DrawOutlined(painter, place, text, letterOf(columns), Shade(255, 226, 158), Shade(110, 20, 20), 2);
    }
    painter.Pop();
}
