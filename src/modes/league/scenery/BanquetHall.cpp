/*
 * Paints a banquet hall that opens onto a moonlit lake, and the scroll and cup used with it. The
 * hall's still parts become meshes on the first Draw; later frames only draw them from back to
 * front and add light and swaying lanterns. MoonPosition serves both Draw and IsDarkAt, so the
 * bright spot that is reported matches the moon that is seen. PaintCup makes one cup mesh, which
 * CupShape::Draw tints and clips to show how full the cup is.
 */
#include "modes/league/scenery/BanquetHall.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Land.h"
#include "platform/ui/Screen.h"

namespace {

constexpr float MoonRadius = 118;

glm::vec2 MoonPosition(const BanquetHall& hall) {
    return {hall.moonX, 190};
}

// A column of the hall, brighter on the side that faces the middle.
Mesh PaintColumn(float x, float half, float bottomY) {
    Mesh mesh;
    constexpr int Strips = 8;
    for (int i = 0; i <= Strips; ++i) {
        // across runs from -1 to 1 over the column and is mirrored right of the middle, so the
        // light falls on the inner side. The brightest line is 0.3 of the half-width inwards from
        // the centre; brightness drops to 0.23 at the inner edge and below 0.01 at the outer one.
        const float across = -1 + 2 * static_cast<float>(i) / Strips, lightOffset = (x > 0 ? -across : across) - 0.3f;
        const float brightness = std::exp(-lightOffset * lightOffset * 3);
        const int firstVertex = mesh.Add({x + across * half, 360},
                                         Color::Mix(Color::Bytes(60, 16, 16), Color::Bytes(150, 40, 30), brightness));
        mesh.Add({x + across * half, bottomY},
                 Color::Mix(Color::Bytes(76, 20, 18), Color::Bytes(186, 56, 38), brightness));
        // Each step adds a top and then a bottom vertex, so the previous pair has the numbers
        // firstVertex - 2 and firstVertex - 1. The first step has no pair to join.
        if (i > 0) mesh.AddQuad(firstVertex - 2, firstVertex, firstVertex + 1, firstVertex - 1);
    }
    const float base = half + 6;
    mesh.Add(Ink::Gradient(
        {{x - base, bottomY + 4}, {x + base, bottomY + 4}, {x + base, bottomY - 10}, {x - base, bottomY - 10}},
        Color::Bytes(120, 104, 90), Color::Bytes(70, 58, 52)));
    return mesh;
}

Mesh PaintColumnsAndBeams() {
    Mesh columns;
    for (const float x : {-624.0f, -372.0f, 372.0f, 624.0f}) {
        const bool isNearColumn = std::abs(x) > 500;
        columns.Add(PaintColumn(x, isNearColumn ? 26 : 17, isNearColumn ? -30 : 24));
    }
    // The beams come after the columns and cover their upper ends.
    columns.Add(Ink::FullScreenGradient({{360, Color::Bytes(40, 22, 22)}, {270, Color::Bytes(66, 32, 28)}}));
    columns.Add(Ink::FullScreenGradient({{270, Ink::Gold}, {262, Color::Bytes(120, 82, 30)}}));
    for (int i = -3; i < 19; ++i) {
        const float x = -600 + 80 * static_cast<float>(i);
        columns.Add(Ink::Gradient({{x - 38, 262}, {x + 38, 262}, {x + 30, 246}, {x - 30, 246}},
                                  Color::Bytes(70, 34, 30), Color::Bytes(50, 24, 24)));
    }
    return columns;
}

Mesh PaintFloor() {
    Mesh floor = Ink::FullScreenGradient({{34, Color::Bytes(84, 50, 40)}, {-360, Color::Bytes(46, 28, 26)}});
    for (int i = -19; i <= 19; ++i) {
        const float x = static_cast<float>(i);
        // The lines point to a common vanishing point at about (0, 317): from 34 down to -480
        // their spacing grows from 46 to 129.5.
        floor.Add(Ink::StraightLine({x * 46, 34}, {x * 129.5f, -480}, 2, Color::Bytes(30, 18, 18, 110)));
    }
    return floor;
}

constexpr float SkyBottomY = 70;
constexpr Color SkyTopColor = Color::Bytes(24, 30, 52), SkyBottomColor = Color::Bytes(74, 84, 112);

Mesh PaintLake(float moonX) {
    Mesh lake;
    struct Hill {
        float x, width, height;
        int seed;
    };
    // The share height / 290 picks the colour that the sky has at that height above SkyBottomY;
    // for a hill of 140 it is 0.48.
    for (const Hill& hill :
         {Hill{-430, 460, 130, 3}, Hill{430, 480, 140, 8}, Hill{-130, 320, moonX == 0 ? 62.0f : 40, 5},
          Hill{170, 300, 70, 6}, Hill{-780, 300, 90, 9}, Hill{790, 320, 100, 4}})
        lake.Add(Ink::Translated(
            Land::PaintOpaqueMountain({hill.width, hill.height}, hill.seed, 0.7f, true,
                                      Color::Mix(SkyBottomColor, SkyTopColor, hill.height / (360 - SkyBottomY)),
                                      SkyBottomColor),
            {hill.x, 66}));  // the lake covers the transparent foot
    lake.Add(Ink::FullScreenGradient({{82, Color::Bytes(92, 100, 122)}, {20, Color::Bytes(52, 58, 82)}}));
    for (int i = 0; i < 16; ++i) {  // reflection of the moon
        const glm::vec2 at(moonX - 60 + 110 * (Ink::SeededRandom(3, i) - 0.3f), 76 - 3.6f * static_cast<float>(i));
        lake.Add(Ink::Line({at, at + glm::vec2(30, 1), at + glm::vec2(70 * Ink::SeededRandom(4, i) + 30, 0)}, 2.4f,
                           Color::Bytes(255, 234, 186, 150), 0.2f, 0.1f));
    }
    return lake;
}

Mesh PaintTable(float top, float half) {
    // Each side moves outwards by 0.68 per unit of height. With top at -112 it is 170 further out
    // at -362 and 250 further out at -480, so the slanted edges run on without a bend. top has to
    // be above -362, since top + 362 is a divisor below.
    const float frontWidening = 170 * (top + 362) / 250;
    constexpr Color FrontColor = Color::Bytes(98, 56, 40);
    const float bottomWidening = frontWidening * (top + 480) / (top + 362);
    // This lower part starts at -361, one unit inside the upper one, so that no gap shows between
    // them.
    Mesh table = Ink::Gradient({{-half - frontWidening, -361},
                                {half + frontWidening, -361},
                                {half + bottomWidening, -480},
                                {-half - bottomWidening, -480}},
                               FrontColor, FrontColor, 1.5f);
    table.Add(Ink::Gradient({{-half, top}, {half, top}, {half + frontWidening, -362}, {-half - frontWidening, -362}},
                            Color::Bytes(136, 82, 52), FrontColor, 1.5f));
    for (int i = 0; i < 26; ++i) {
        const float y = top - 12 - 19 * static_cast<float>(i);
        // With top at -112, 19 lines are drawn, from -124 to -466; the next would lie at -485.
        if (y < -480) break;
        Ink::Polyline grainPath;
        for (int k = 0; k <= 12; ++k)
            grainPath.emplace_back(-700 + 116 * static_cast<float>(k),
                                   y + 5 * Ink::Wave(i + 5, static_cast<float>(k) * 0.6f));
        table.Add(Ink::WoodGrainLine(grainPath, 2, Color::Bytes(60, 32, 24, 90)));
    }
    table.Add(Ink::StraightLine({-half - 4, top}, {half + 4, top}, 5, Color::Bytes(206, 154, 70)));
    return table;
}

}  // namespace

void BanquetHall::Paint() {
    m_nightSky = Ink::FullScreenGradient({{360, SkyTopColor}, {SkyBottomY, SkyBottomColor}});
    m_lake = PaintLake(moonX);
    m_floor = PaintFloor();
    m_columns = PaintColumnsAndBeams();
    if (table.y > 0) m_table = PaintTable(table.x, table.y);
}

std::optional<bool> BanquetHall::IsDarkAt(glm::vec2 position) const {
    return glm::distance(position, MoonPosition(*this)) > MoonRadius;
}

void BanquetHall::OnAnimate() {
    m_elapsedSeconds += Time::UnscaledDelta();
}

void BanquetHall::Draw(Painter& painter) {
    // moonX and table go into the meshes only here, so they must be set before the first Draw. A
    // later change of moonX would move the moon but not its reflection.
    if (m_nightSky.IsEmpty()) Paint();
    const glm::vec2 moonPosition = MoonPosition(*this);
    painter.Draw(m_nightSky);
    Ink::DrawLight(painter, moonPosition, glm::vec2(330), Color::Bytes(255, 226, 170, 130));
    painter.Ellipse(moonPosition, glm::vec2(MoonRadius), Color::Bytes(255, 242, 208), Color::Bytes(250, 226, 172));
    // The lake mesh also holds the hills, which have to be able to cover the moon.
    painter.Draw(m_lake);
    painter.Draw(m_floor);
    Ink::DrawLight(painter, {0, -40}, {620, 130}, Color::Bytes(255, 160, 90, 70));
    painter.Draw(m_columns);
    int number = 0;
    for (const glm::vec2 lantern : lanternCordTops) {  // lanterns sway in the breeze
        const float radius = std::abs(lantern.x) > 400 ? 32 : 24, cordLength = radius * 0.5f + 10;
        // The origin moves to the top of the cord, so the lantern swings from there like a
        // pendulum. For a radius of 32 the cord is 26 long and the lantern's centre hangs 58
        // below. The shift of 1.7 per lantern keeps them from swaying in step.
        painter.Push(lantern + glm::vec2(0, 10),
                     1.6f * std::sin(m_elapsedSeconds * 0.9f + 1.7f * static_cast<float>(number++)));
        Decor::DrawLantern(painter, {0, -radius - cordLength}, radius, true, cordLength);
        painter.Pop();
    }
    if (table.y > 0) {
        painter.Draw(m_table);
        Ink::DrawLight(painter, {0, table.x - 58}, {560, 90}, Color::Bytes(255, 176, 104, 60));
    }
    // Drawn last, so that it dims the lanterns and the table too.
    if (darkness > 0) painter.Box({0, 0}, Screen::Size(), 0, Color::Bytes(20, 14, 18).WithAlpha(darkness));
}

// --- Objects in the hall

void HangingScroll::Draw(Painter& painter) {
    const float half = size.x / 2, end = size.y / 2;
    painter.Shadow({2, -6}, size, 4, 14, Ink::Black.Faded(0.5f));
    painter.Box({0, 0}, size, 4, Color::Bytes(252, 246, 230), Color::Bytes(238, 226, 200));
    for (const float y : {end, -end}) {
        painter.Box({0, y}, {size.x + 22, 17}, 7, Color::Bytes(150, 98, 56), Color::Bytes(78, 48, 32));
        for (const float x : {-half - 12, half + 12})
            painter.Box({x, y}, {12, 22}, 5, Ink::Gold, Color::Bytes(130, 88, 30));
    }
}

static Mesh PaintCup() {
    const Color light = Color::Bytes(206, 178, 112), middle = Color::Bytes(142, 112, 62),
                dark = Color::Bytes(66, 50, 34);
    Mesh cup;  // the cup's mesh, 100 units high
    for (const float x : {-20.0f, 20.0f})
        cup.Add(Ink::Gradient({{x * 0.8f - 4.5f, 42}, {x * 0.8f + 4.5f, 42}, {x * 1.5f + 2, 0}, {x * 1.5f - 3, 0}},
                              middle, dark));
    cup.Add(Ink::Gradient({{-4.5f, 40}, {4.5f, 40}, {3, -4}, {-3, -4}}, light, middle));
    // The bowl of the cup, with its long spout.
    Ink::Polyline bowlOutline{{-62, 98}, {-40, 84}, {-26, 80}};
    // The lower half of an ellipse, from the left at (-27, 56) through the bottom at (0, 32) to
    // the right, which joins the spout to the other side of the rim.
    for (const glm::vec2 point : Ink::EllipsePoints({0, 56}, {27, 24}, 10, 180, 360)) bowlOutline.push_back(point);
    for (const glm::vec2 point : {glm::vec2(26, 80), {38, 82}, {54, 93}, {40, 90}, {26, 87}, {-24, 87}, {-40, 92}})
        bowlOutline.push_back(point);
    // Shape gets one colour per outline point, in the same order. The bowl darkens to the right
    // and downwards: the point (-40, 84) keeps the pure light colour, while (26, 80) is about half
    // dark.
    std::vector<Color> vertexColors;
    for (const glm::vec2 point : bowlOutline)
        vertexColors.push_back(
            Color::Mix(light, dark, std::clamp((point.x + 30) * 0.009f + (80 - point.y) * 0.006f, 0.0f, 1.0f)));
    cup.Add(Ink::Shape(bowlOutline, vertexColors, 1.4f));
    for (const float x : {-12.0f, 12.0f}) {
        cup.Add(Ink::Gradient({{x - 2, 86}, {x + 2, 86}, {x + 2, 102}, {x - 2, 102}}, light, middle));
        cup.Add(Ink::Gradient({{x - 5, 102}, {x + 5, 102}, {x, 112}}, light, middle));
    }
    cup.Add(Ink::Line({{-26, 66}, {26, 66}}, 2.2f, dark.Faded(0.7f)));
    cup.Add(Ink::Line({{-25, 54}, {25, 54}}, 2.2f, dark.Faded(0.7f)));
    for (int i = 0; i < 5; ++i) {
        const float x = -20 + 10 * static_cast<float>(i);
        cup.Add(Ink::Line({{x, 57}, {x + 4, 63}, {x + 8, 57}}, 1.8f, dark.Faded(0.6f)));
    }
    // Closes the outline for the line around it. This has to come after Shape, which needs as many
    // points as colours.
    bowlOutline.push_back(bowlOutline.front());
    cup.Add(Ink::Line(bowlOutline, 2, Color::Bytes(34, 26, 20, 210)));
    return cup;
}

// Draws the cup with its foot at basePoint; size is the height for the mesh's 100 units. The
// meshes are built on the first call and shared by later ones.
void CupShape::Draw(Painter& painter, glm::vec2 basePoint, float size, float fillLevel, bool isLying) {
    static const Mesh cup = PaintCup();
    static const Mesh wine =
        Ink::Gradient({{-24, 87}, {25, 87}, {22, 83}, {-20, 83}}, Color::Bytes(220, 60, 44), Color::Bytes(170, 30, 26));
    const Color shadow = Ink::Black.Faded(0.5f);
    painter.Ellipse(basePoint, glm::vec2(0.55f, 0.1f) * size, shadow, shadow.Faded(0));
    if (isLying) {
        // The second Push lowers the cup by half its height, so the rotation of 80 turns it about
        // its middle instead of its foot. A lying cup ignores fillLevel.
        painter.Push(basePoint + glm::vec2(0, size * 0.28f), 80, glm::vec2(size / 100));
        painter.Push({0, -50});
        painter.Draw(cup, Color::Bytes(210, 200, 196));
        painter.Pop();
        painter.Pop();
        return;
    }
    painter.Push(basePoint, 0, glm::vec2(size / 100));
    // The dull cup shows wherever the coloured one is clipped off; a full cup would hide it, so it
    // is left out.
    if (fillLevel < 1) painter.Draw(cup, Color::Bytes(82, 64, 56));
    if (fillLevel > 0) {  // the lower part of the cup is in colour, as far as it is filled
        // The clip runs from -20 up to height. A fillLevel of 0.5 gives 50, so the box is 70 high
        // around 15. A full cup gets 130, which clears the knobs at 112.
        const float height = fillLevel < 1 ? 10 + 80 * fillLevel : 130;
        painter.PushClip({0, height / 2 - 10}, {150, height + 20});
        painter.Draw(cup);
        painter.PopClip();
    }
    if (fillLevel >= 1) painter.Draw(wine);
    painter.Pop();
}
