/*
 * Draws a river town at night, the lanterns that hang over the water and a jewelled tower before
 * the moon. Shapes that don't change are built into static meshes on first use, while swing,
 * flicker and glow come from the clock at each draw. The backdrop and the tower use screen heights
 * directly; a lantern converts them into heights of its own widget. A lantern's state picks its
 * mesh and the colour of its writing from arrays in the order of the enum.
 */
#include "city/activities/LanternStreet.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Shapes.h"

namespace {

// Houses, river and reflections are placed from this height. Heights grow upwards, from -360 to
// 360 on the backdrop.
constexpr float Water = -268;  // y of the river's far bank on the screen

Mesh Box(float left, float right, float bottom, float top, Color above, Color below) {
    return Ink::Gradient({{left, bottom}, {right, bottom}, {right, top}, {left, top}}, above, below);
}

// Houses on the far bank, with lights in their windows.
void AddHouses(Mesh& mesh) {
    constexpr Color Wall = Color::Bytes(34, 30, 48), Tiles = Color::Bytes(24, 22, 38);
    // Width and gap depend on nothing but the house number, so asking again gives the same answer.
    // Both loops below rely on that.
    const auto widthOf = [](int i) { return 60 + 70 * Ink::SeededRandom(21, i); };
    const auto gapAfter = [](int i) { return 4 + 12 * Ink::SeededRandom(25, i); };
    constexpr float Edge = Screen::Largest.x / 2;
    int i = 0;
    float x = -660;
    // Steps left from house 0 at -660, counting down, until the row starts beyond the edge.
    // Drawing then runs back to the right, so house 0 lands at -660 again however wide the largest
    // screen is.
    while (x > -Edge) {
        --i;
        x -= widthOf(i) + gapAfter(i);
    }
    for (; x < Edge; ++i) {
        const float width = widthOf(i), top = Water + 20 + 16 * Ink::SeededRandom(22, i);
        const float ridge = top + 15 + 10 * Ink::SeededRandom(23, i);
        // The wall starts 8 inside the plot and the eaves end 6 outside it, so the roof overhangs
        // by 14.
        mesh.Add(Box(x + 8, x + width - 8, Water, top, Wall, Wall));
        mesh.Add(Ink::Gradient({{x - 6, top + 3},
                                {x + 4, top - 2},
                                {x + width - 4, top - 2},
                                {x + width + 6, top + 3},
                                {x + width * 0.78f, ridge},
                                {x + width * 0.22f, ridge}},
                               Tiles, Tiles));
        for (int window = 0; window < 3; ++window) {
            // The middle window shares seed 25 with gapAfter, so it is dark just where the gap is
            // below 8.8.
            if (Ink::SeededRandom(24 + window, i) < 0.4f) continue;
            const float at = x + width * (0.28f + 0.22f * static_cast<float>(window));
            mesh.Add(
                Box(at - 4, at + 4, Water + 5, Water + 15, Color::Bytes(255, 206, 120), Color::Bytes(236, 140, 62)));
        }
        x += width + gapAfter(i);
    }
}

// The reflection of a light on the river: thin, flickering strokes.
void DrawReflection(Painter& painter, float x, float top, glm::vec2 reach, Color color, int seed) {
    // The random numbers depend on seed and i alone, so only the wave moves a stroke between
    // frames. reach holds the shortest half length and the factor of the random part. Opacity
    // falls from 0.5 for the first stroke to 0.05 for the tenth, 85.5 lower.
    const float now = Time::RealIdleTime();
    constexpr int Lines = 10;
    for (int i = 0; i < Lines; ++i) {
        const float y = top - 9.5f * static_cast<float>(i), half = reach.x + reach.y * Ink::SeededRandom(seed, i);
        const float at = x + 24 * (Ink::SeededRandom(seed + 4, i) - 0.5f) + 5 * Ink::Wave(seed + i, now * 0.7f);
        const Color shade = color.Faded(0.5f * (1 - static_cast<float>(i) / Lines));
        // Two halves that are 5 thick where they meet and end in points make one stroke.
        painter.Line({at - half, y}, {at, y}, 0, 5, shade);
        painter.Line({at, y}, {at + half, y}, 5, 0, shade);
    }
}

constexpr float Wide = 66, Tall = 104;  // half the size of a lantern
constexpr float Rope = 190;             // y on the screen of the rope that the lanterns hang from
// A widget 560 high that stands on the lower edge has its centre at -360 + 280. Subtracting this
// turns a screen height into a widget height, so rope and river match the backdrop only while the
// widget is placed there.
constexpr float Middle = -80;           // y of a lantern widget's centre on the screen
// Comes to y = 126, which leaves 40 between the paper and the rope for the cap, the hook and the
// cord.
constexpr glm::vec2 Place{0, Rope - Middle - 28 - Tall - 12};  // centre of the lantern in its widget

// The paper shades from core through side to edge. PaperOf fills the fields by position, so their
// order matters.
struct Paper {
    Color edge, side, core, metal, metalDark;
};
const Paper& PaperOf(GoalLantern::State state) {
    constexpr Color edge = Color::Bytes(150, 26, 22), side = Color::Bytes(214, 62, 36);
    constexpr Color gold = Color::Bytes(240, 190, 92), bronze = Color::Bytes(140, 88, 30);
    // Indexed by the state's value. A new state needs an entry at the same position here, in
    // LanternOf and in Writing.
    static constexpr std::array<Paper, 3> papers{
        Paper{Color::Bytes(58, 40, 46), Color::Bytes(86, 60, 62), Color::Bytes(104, 76, 74), Color::Bytes(122, 98, 78),
              Color::Bytes(66, 50, 46)},
        Paper{Color::Bytes(214, 96, 40), Color::Bytes(250, 188, 88), Color::Bytes(255, 238, 176), gold, bronze},
        Paper{edge, side, Color::Bytes(250, 164, 82), gold, bronze}};
    return papers[static_cast<size_t>(state)];
}

Mesh MakeLantern(GoalLantern::State state) {
    const Paper& paper = PaperOf(state);
    constexpr int Columns = 20, Rows = 18;
    constexpr float Quarter = Pi / 2;
    // Half the width at t, from 0 at the top to 1 at the bottom: 66 in the middle, about 51.5 at
    // the ends. The sine stays positive over this range, which the fractional power needs.
    const auto half = [](float t) {
        return Wide * (0.6f + 0.4f * std::pow(std::sin(2 * Quarter * (0.12f + 0.76f * t)), 0.8f));
    };
    Mesh mesh;
    for (int row = 0; row <= Rows; ++row) {
        const float t = static_cast<float>(row) / Rows;
        for (int i = 0; i <= Columns; ++i) {
            const float across = -1 + 2 * static_cast<float>(i) / Columns;
            // Distance from the brightest point, slightly below the middle. The colour reaches
            // side at 0.62 and edge at 1.12, where min stops it.
            const float away = std::hypot(across, (t - 0.52f) * 1.7f);
            const Color color = away < 0.62f ? Color::Mix(paper.core, paper.side, away / 0.62f)
                                             : Color::Mix(paper.side, paper.edge, std::min(1.0f, (away - 0.62f) * 2));
            const int here = mesh.Add({half(t) * std::sin(across * Quarter), Tall * (1 - 2 * t)}, color);
            // A row has 21 vertices, so here - Columns - 1 is the one directly above. At row 1, i
            // 1, here is 22 and the quad joins 0, 1, 22 and 21.
            if (row && i) mesh.Quad(here - Columns - 2, here - Columns - 1, here, here - 1);
        }
    }
    for (int i = -3; i <= 3; ++i) {  // ribs of the lantern
        const bool isEdge = std::abs(i) == 3;
        Ink::Polyline rib;
        for (int row = 0; row <= Rows; ++row) {
            const float t = static_cast<float>(row) / Rows;
            rib.emplace_back(half(t) * std::sin(static_cast<float>(i) / 3 * Quarter), Tall * (1 - 2 * t));
        }
        mesh.Add(Ink::Line(rib, isEdge ? 2.4f : 1.4f, paper.edge.Faded(isEdge ? 1.0f : 0.5f)));
    }
    // The caps overlap the paper by 2, so no gap shows between them.
    for (const float y : {Tall + 5, -Tall - 5}) mesh.Add(Box(-42, 42, y - 7, y + 7, paper.metal, paper.metalDark));
    mesh.Add(Box(-3, 3, Tall + 12, Tall + 20, paper.metal, paper.metalDark));
    return mesh;
}

const Mesh& LanternOf(GoalLantern::State state) {
    // Built together on the first call and shared by the lanterns; the order must follow the enum.
    static const std::array<Mesh, 3> lanterns{MakeLantern(GoalLantern::State::Far),
                                              MakeLantern(GoalLantern::State::Ready),
                                              MakeLantern(GoalLantern::State::Taken)};
    return lanterns[static_cast<size_t>(state)];
}

// Splits a text into columns, from right to left. A number takes the room of one character.
using Lines = std::vector<std::vector<std::string>>;
Lines Upright(const std::string& text) {
    constexpr size_t Most = 8;
    // One column exists from the start, so back() is valid and an empty text gives one empty
    // column.
    Lines lines(1);
    bool wasNumber = false;
    for (const char32_t character : Text::Characters(text)) {
        if (character == U'：' || character == U'，') {
            lines.emplace_back();
            wasNumber = false;
            continue;
        }
        // A run of ASCII characters shares one place, and a separator ends the run: 消费：100元
        // becomes the columns 消, 费 and 100, 元.
        const bool isNumber = character < 128;
        if (!isNumber || !wasNumber) lines.back().emplace_back();
        Text::Append(lines.back().back(), character);
        wasNumber = isNumber;
    }
    if (lines.size() == 1 && lines[0].size() > Most) {  // splits a long line into two columns of equal length
        // An odd place stays in the first column, so 9 become 5 and 4. Growing the outer vector
        // moves the columns, which keeps half valid for the erase.
        const auto half = lines[0].begin() + static_cast<long>((lines[0].size() + 1) / 2);
        lines.emplace_back(half, lines[0].end());
        lines[0].erase(half, lines[0].end());
    }
    return lines;
}

void DrawUpright(Painter& painter, const Lines& lines, glm::vec2 middle, Color color) {
    constexpr float Step = 1.14f, Apart = 1.32f;
    size_t longest = 1;
    for (const auto& line : lines) longest = std::max(longest, line.size());
    // Up to 6 places fit at size 27; 8 places get about 20.4. longest starts at 1, so an empty
    // text doesn't divide by zero.
    const float font = std::min(27.0f, 186 / Step / static_cast<float>(longest));
    float x = middle.x + Apart * font * static_cast<float>(lines.size() - 1) / 2;
    for (const auto& line : lines) {
        float y = middle.y + Step * font * static_cast<float>(longest - 1) / 2;
        for (const std::string& place : line) {
            const float width = Painter::Measure(place, font).x, room = font * (lines.size() == 1 ? 3.4f : 1.3f);
            // A place wider than its room is written smaller, but not below 13. In two columns at
            // size 27 the room is 35.1, so a number 54 wide is written at 17.55.
            painter.Text({x, y}, place, width > room ? std::max(13.0f, font * room / width) : font, color);
            y -= Step * font;
        }
        x -= Apart * font;
    }
}

}  // namespace

void RiverNight::Draw(Painter& painter) {
    // Added from back to front: sky, hills, houses, river. Nothing here moves, so one mesh serves
    // every frame.
    static const Mesh night = [] {
        Mesh mesh = Ink::Bands({{360, Color::Bytes(26, 30, 54)}, {Water, Color::Bytes(92, 66, 78)}});
        const Color hills = Color::Bytes(50, 46, 70);
        mesh.Add(
            Ink::Range([](float x) { return -130 + 22 * Ink::Wave(12, x / 260); }, 180, hills, hills.WithAlpha(0)));
        AddHouses(mesh);
        mesh.Add(Ink::Bands({{Water, Color::Bytes(60, 48, 66)}, {-360, Color::Bytes(24, 24, 42)}}));
        return mesh;
    }();
    painter.Draw(night);
}

void GoalLantern::DrawLight(Painter& painter, float strength) const {
    if (state == State::Far) return;
    const bool isReady = state == State::Ready;
    // Swings between 0.84 and 1, and changes the size of the light for Ready only.
    const float glow = 0.92f + 0.08f * std::sin(Time::RealIdleTime() * 3);
    const Color color = isReady ? Color::Bytes(255, 204, 110, 210) : Color::Bytes(255, 120, 60, 130);
    Ink::DrawLight(painter, Place, isReady ? glm::vec2(210, 230) * glow : glm::vec2(150, 170), color.Faded(strength));
}

void GoalLantern::Draw(Painter& painter) {
    constexpr float rope = Rope - Middle;
    if (state != State::Far) {
        DrawReflection(painter, 0, Water - Middle - 8, {16, 40},
                       state == State::Ready ? Color::Bytes(255, 210, 120) : Color::Bytes(236, 96, 50),
                       static_cast<int>(text.size()));
    }
    constexpr Color Hemp = Color::Bytes(40, 28, 30);
    // The rope sags by 5 and reaches 7 past each side, enough to bridge a gap of 14 between two
    // lanterns.
    painter.Line({-size.x / 2 - 7, rope}, {0, rope - 5}, 4, 4, Hemp);
    painter.Line({0, rope - 5}, {size.x / 2 + 7, rope}, 4, 4, Hemp);
    if (isLast) painter.Line({size.x / 2 + 7, rope}, {Screen::Largest.x, rope}, 4, 4, Hemp);
    painter.Line(Place + glm::vec2(0, Tall + 18), {0, rope - 5}, 2, 2, Hemp);
    const float swing = 0.6f * Ink::Wave(static_cast<int>(text.size()), Time::RealIdleTime() * 0.4f);
    // The first step puts the pivot on the rope, the second goes down to the lantern's centre.
    // Merged into one, the lantern would turn about its own middle.
    painter.Push({0, rope}, swing);
    painter.Push({0, Place.y - rope});
    painter.Draw(LanternOf(state));
    const Lines lines = Upright(text);
    if (state == State::Taken) {
        constexpr std::array<glm::vec2, 6> Around{glm::vec2(-2, 0), {2, 0},        {0, 2},
                                                  {0, -2},          {1.4f, -1.4f}, {-1.4f, -1.4f}};
        // Shifted dark copies form an outline, so they must come before the light writing.
        for (const glm::vec2 edge : Around) DrawUpright(painter, lines, edge, Color::Bytes(112, 16, 14));
    }
    constexpr std::array<Color, 3> Writing{Color::Bytes(232, 214, 196), Color::Bytes(84, 14, 10),
                                           Color::Bytes(255, 246, 214)};
    DrawUpright(painter, lines, {0, 0}, Writing[static_cast<size_t>(state)]);
    painter.Pop();
    painter.Pop();
}

// --- Tower of the growth fund

namespace {

// Draw places the jewels by this height too, so they stay on their floors when it changes.
constexpr float Storey = 46;

Mesh MakeTower() {
    constexpr Color Tiles = Color::Bytes(36, 34, 54), Wall = Color::Bytes(70, 40, 44),
                    Edge = Color::Bytes(206, 152, 74);
    Mesh mesh = Ink::Gradient({{-150, -8}, {150, -8}, {132, 14}, {-132, 14}}, Color::Bytes(92, 82, 92),
                              Color::Bytes(46, 42, 58));
    // Built upwards, so each floor covers the top of the roof below. Half the width shrinks from
    // 92 to 40.
    for (int i = 0; i < FundTower::Floors; ++i) {
        const auto high = static_cast<float>(i);
        const float foot = 12 + Storey * high, half = 92 - 5.2f * high;
        const Color lamp = Color::Mix(Color::Bytes(120, 60, 44), Color::Bytes(255, 196, 104), 1 - 0.07f * high);
        mesh.Add(Box(-half, half, foot, foot + 28, Wall, Ink::Darker(Wall, 0.3f)));
        const int windows = i < 6 ? 5 : 3;
        const float wide = 2 * half / static_cast<float>(windows);
        for (int window = 0; window < windows; ++window) {
            const float x = -half + wide * (static_cast<float>(window) + 0.5f);
            mesh.Add(Box(x - wide * 0.34f, x + wide * 0.34f, foot + 3, foot + 24, lamp, Ink::Darker(lamp, 0.25f)));
        }
        mesh.Add(Ink::Roof({0, foot + 26}, half + 34, 24, Tiles, Edge));
    }
    const float top = 12 + Storey * FundTower::Floors;
    mesh.Add(Ink::Gradient({{-5, top}, {5, top}, {2, top + 34}, {-2, top + 34}}, Edge, Ink::Darker(Edge, 0.4f)));
    return mesh;
}

// A cut gemstone of radius 1.
const Mesh& Jewel() {
    static const Mesh jewel = [] {
        constexpr Color white = Color::Bytes(226, 248, 240), light = Color::Bytes(152, 214, 200);
        constexpr Color middle = Color::Bytes(70, 150, 134), deep = Color::Bytes(28, 92, 88);
        const Ink::Polyline edge{{-1, 0.28f}, {-0.52f, 0.86f}, {0.52f, 0.86f}, {1, 0.28f}, {0, -1}};
        const glm::vec2 top(0, 0.86f), left(-0.36f, 0.28f), right(0.36f, 0.28f);
        Mesh mesh = Ink::Shape(edge, middle, 0.05f);
        // Each facet has its own vertices, so neighbours can differ in colour at a shared corner
        // and the cut edges look sharp.
        const auto facet = [&](glm::vec2 a, glm::vec2 b, glm::vec2 c, Color one, Color two, Color three) {
            const int first = mesh.Add(a, one);
            mesh.Add(b, two);
            mesh.Add(c, three);
            mesh.Triangle(first, first + 1, first + 2);
        };
        facet(edge[0], edge[1], left, light, white, light);
        facet(edge[1], top, left, white, light, light);
        facet(top, right, left, light, middle, light);
        facet(top, edge[2], right, light, middle, middle);
        facet(edge[2], edge[3], right, light, middle, deep);
        facet(edge[0], left, edge[4], middle, light, deep);
        facet(left, right, edge[4], white, middle, middle);
        facet(right, edge[3], edge[4], deep, deep, deep);
        return mesh;
    }();
    return jewel;
}

}  // namespace

void FundTower::Draw(Painter& painter) {
    static const Mesh tower = MakeTower();
    // The foot lies 8 below the river's bank, and the tower is drawn after the moon's reflection
    // to stand before it.
    constexpr glm::vec2 Moon{368, 66}, Foot{368, -276};
    Ink::DrawLight(painter, Moon, {380, 380}, Color::Bytes(255, 236, 190, 120));
    painter.Ellipse(Moon, {196, 196}, Color::Bytes(255, 246, 214), Color::Bytes(246, 226, 176));
    DrawReflection(painter, Moon.x, Water - 12, {40, 70}, Color::Bytes(255, 236, 190), 31);
    painter.Push(Foot);
    painter.Draw(tower);
    painter.Pop();
    const float now = Time::RealIdleTime();
    for (int i = 0; i < Floors; ++i) {
        const float radius = 7.5f + 0.55f * static_cast<float>(i);
        // 26 is the middle of a floor's wall, which runs from 12 to 40 above the foot.
        const glm::vec2 place = Foot + glm::vec2(0, 26 + Storey * static_cast<float>(i));
        // Each floor lags 0.6 behind the one below, so the brightness, between 0.5 and 1, travels
        // up the tower.
        const float climbing = 0.75f + 0.25f * std::sin(now * 2 - static_cast<float>(i) * 0.6f);
        Ink::DrawLight(painter, place, glm::vec2(radius * 2.4f), Color::Bytes(150, 255, 226, 190).Faded(climbing));
        painter.Push(place, 0, glm::vec2(radius));
        painter.Draw(Jewel());
        painter.Pop();
    }
}
