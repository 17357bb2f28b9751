/*
 * Paints the garden's background and, in separate functions, the NPCs and objects in it, around
 * the origin the caller has set. Where an NPC appears as a game piece, DrawNpc comes first and the
 * furniture and goods are painted over it, so the order of calls decides what stands in front.
 * Movement is computed from the clock and a seed, with no state kept from frame to frame. The old
 * tree and the cauldron are built once and reused.
 */
#include "social/gang/scenery/GangGarden.h"

#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Garden.h"
#include "platform/ui/Theme.h"

namespace GangGarden {

namespace {

// An NPC of the garden, drawn as a round wooden game piece that stands on basePoint.
void DrawNpc(Painter& painter, glm::vec2 basePoint, float radius, std::string_view sign, Color color, int waveSeed) {
    // The piece bobs while its shadow stays on basePoint. Bobbing and swaying use different seeds
    // and speeds, and the callers pass different seeds too, so that the figures don't move in
    // unison.
    const glm::vec2 bobOffset(0, 1.5f * Ink::Wave(waveSeed, Time::RealIdleAnimationTime() * 0.5f));
    painter.Ellipse(basePoint, glm::vec2(1, 0.28f) * radius, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
    // The centre lies 0.97 of the radius above basePoint, so at rest the disc dips slightly into
    // its shadow, by 1.8 units at radius 60.
    painter.Push(basePoint + glm::vec2(0, radius * 0.97f) + bobOffset,
                 1.2f * Ink::Wave(waveSeed + 9, Time::RealIdleAnimationTime() * 0.4f));
    Ink::DrawDisc(painter, {.signColor = color}, radius, sign);
    painter.Pop();
}

// Converts pixels from the screen's upper left corner to interface units around its centre.
Ink::Polyline FromScreenPixels(std::initializer_list<glm::vec2> pixels) {
    // Assumes a picture of 1280 by 720 pixels whose y grows downwards: pixel (608, 500) becomes
    // (-32, -140).
    Ink::Polyline points;
    for (const glm::vec2 pixel : pixels) points.emplace_back(pixel.x - 640, 360 - pixel.y);
    return points;
}

const Garden::PeachTree& GetOldTree() {
    // The branches have to stay joined: the second starts at (596, 250), beside the trunk's point
    // (590, 240), the fourth and fifth share the start (566, 190), and the sixth starts at (800,
    // 190), a point of the third. Move such points together. The function that keeps plants away
    // works in interface units, not pixels: its limits correspond to pixel 310 from the left and
    // 112 from the top.
    static const Garden::PeachTree tree(
        {{FromScreenPixels({{608, 500}, {600, 440}, {602, 400}, {624, 320}, {590, 240}, {560, 176}}), 62, 30, 2, 1},
         {FromScreenPixels({{596, 250}, {520, 196}, {430, 186}, {330, 150}, {220, 164}, {110, 150}}), 34, 6, 8, 2},
         {FromScreenPixels({{612, 300}, {690, 220}, {800, 190}, {900, 130}, {1010, 118}, {1110, 66}}), 36, 6, 7, 3},
         {FromScreenPixels({{566, 190}, {590, 120}, {640, 70}, {700, 30}}), 26, 6, 4, 4},
         {FromScreenPixels({{566, 190}, {520, 110}, {470, 60}, {420, 20}}), 24, 6, 4, 5},
         {FromScreenPixels({{800, 190}, {860, 200}, {930, 196}, {1000, 214}}), 16, 4, 3, 6}},
        // No plants in the upper left corner, behind the title.
        [](glm::vec2 position) { return position.x < -330 && position.y > 248; },
        FromScreenPixels({{582, 404},
                          {574, 440},
                          {556, 468},
                          {520, 486},
                          {476, 494},
                          {530, 498},
                          {568, 494},
                          {590, 508},
                          {612, 496},
                          {640, 504},
                          {672, 496},
                          {716, 504},
                          {748, 498},
                          {696, 484},
                          {656, 464},
                          {634, 434},
                          {624, 404}}));
    return tree;
}

}  // namespace

void DrawGround(Painter& painter) {
    Garden::DrawMeadow(painter, 4);
    painter.Ellipse({-20, -128}, {170, 26}, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
    GetOldTree().Draw(painter);
    for (const auto& [lanternPosition, radius] :
         {std::pair(glm::vec2(76, 124), 15.0f), {{150, 130}, 17.0f}, {{-140, 138}, 15.0f}}) {
        // The origin moves to a hook 40 above the lantern, which is then drawn 40 below it, so
        // that it swings from the hook instead of turning around its middle. The seeds come out as
        // 91, 167 and -125, which keeps the three out of step.
        painter.Push(lanternPosition + glm::vec2(0, 40),
                     3 * Ink::Wave(static_cast<int>(radius + lanternPosition.x), Time::RealIdleAnimationTime() * 0.6f));
        Decor::DrawLantern(painter, {0, -40}, radius, true, 26);
        painter.Pop();
    }
    Garden::DrawFallingPetals(painter, 40, 11, Time::RealIdleAnimationTime());
}

void DrawDiceKeeper(Painter& painter) {
    DrawNpc(painter, {0, 23}, 60, "骰", Ink::Red, 1);
    Decor::DrawTable(painter, {0, -9}, {250, 56}, Color::Bytes(168, 44, 38));
    painter.Ellipse({0, 1}, {92, 26}, Color::Bytes(250, 246, 236), Color::Bytes(206, 202, 198));
    painter.Ellipse({0, 5}, {80, 20}, Color::Bytes(206, 200, 192), Color::Bytes(246, 242, 234));
    painter.Ring({0, 1}, {90, 25}, 2, Color::Bytes(62, 98, 150));
    constexpr int DiceCount = 6, DieSize = 22;
    for (int i = 0; i < DiceCount; ++i) {
        const auto dieIndex = static_cast<float>(i);
        // The dice stand 23 apart from x -58 to 57, alternately at y 8 and 0. The third and the
        // sixth show a red one, the others a black six.
        painter.Push({dieIndex * 23 - 58, 8 - 8 * static_cast<float>(i % 2)}, dieIndex * 29 - 20);
        painter.Box({1.5f, -2}, glm::vec2(DieSize + 1), DieSize * 0.2f, Ink::Black.Faded(0.35f));
        painter.Box({0, 0}, glm::vec2(DieSize), DieSize * 0.2f, Color::Bytes(255, 252, 244),
                    Color::Bytes(226, 216, 198));
        if (i % 3 == 2) {
            painter.Ellipse({0, 0}, {4, 4}, Ink::Red, Ink::Red);
        } else {
            for (const float x : {-5.0f, 5.0f})
                for (const float y : {-5.5f, 0.0f, 5.5f}) painter.Ellipse({x, y}, {2, 2}, Ink::Black, Ink::Black);
        }
        painter.Pop();
    }
}

void DrawSteward(Painter& painter) {
    DrawNpc(painter, {4, -1}, 52, "帮", Ink::Red, 2);
    Decor::DrawTable(painter, {4, -9}, {196, 46}, Color::Bytes(92, 58, 44));
    // The bamboo slips with the members' names.
    constexpr int SlipCount = 15;
    constexpr float Width = 128, SlipWidth = Width / SlipCount;
    painter.Push({-10, -13});
    for (int i = 0; i < SlipCount; ++i) {
        // The slips are 128 / 15 = 8.5 wide, with centres from -59.7 to 59.7. The upper row is
        // squeezed to 0.95 so that it looks farther away; its foot at y -1 reaches behind the
        // lower row, whose top is at 0, so no gap shows.
        const float x = SlipWidth * (static_cast<float>(i) + 0.5f) - Width / 2;
        painter.Box({x * 0.95f, 8}, {SlipWidth * 0.84f, 18}, 1, Color::Bytes(250, 230, 184),
                    Color::Bytes(238, 208, 152));
        painter.Box({x, -15}, {SlipWidth * 0.88f, 30}, 1, Color::Bytes(238, 208, 152), Color::Bytes(206, 168, 112));
        for (int k = 0; k < 4; ++k) {
            const float y = -5 - 5.4f * static_cast<float>(k);
            // The random value depends on i and k alone, so the same strokes are left out in each
            // frame and the writing doesn't flicker.
            if (Ink::SeededRandom(i, k) > 0.2f)
                painter.Line({x - 1.6f, y}, {x + 1.8f, y}, 2.2f, 1.8f, Ink::Black.Faded(0.8f));
        }
    }
    for (const float y : {-2.0f, -27.0f}) painter.Line({-Width / 2, y}, {Width / 2, y}, 1.8f, 1.8f, Ink::Red);
    painter.Pop();
}

void DrawChest(Painter& painter) {
    const glm::vec2 basePoint(0, -30);
    constexpr float ChestWidth = 58;
    const Color brightBrass = Color::Bytes(224, 170, 70), darkBrass = Color::Bytes(160, 108, 36);
    painter.Ellipse(basePoint, {ChestWidth * 0.7f, ChestWidth * 0.14f}, Ink::Black.WithAlpha(0.4f),
                    Ink::Black.WithAlpha(0));
    for (int i = 0; i < 9; ++i) {
        // Five coins lie in the lower layer, in columns -2 to 2, and four in the upper one: i = 7
        // gives column 0, layer 1. They are painted before the chest, whose front hides their
        // lower parts so that they seem to lie inside.
        const int column = i % 5 - 2, layer = i / 5;
        Decor::DrawCoin(painter, basePoint + glm::vec2(10 * column, 37 + 5 * layer), 8);
    }
    painter.Box(basePoint + glm::vec2(0, 17), {ChestWidth, 35}, 4, Color::Bytes(150, 46, 38), Color::Bytes(96, 28, 26));
    for (const float x : {-21.0f, 21.0f}) painter.Box(basePoint + glm::vec2(x, 17), {6, 36}, 1, brightBrass, darkBrass);
    painter.Box(basePoint + glm::vec2(0, 32), {60, 6}, 2, brightBrass, darkBrass);
    painter.Text(basePoint + glm::vec2(0, 15), "捐", 21, Color::Bytes(255, 228, 170));
}

void DrawFeastHost(Painter& painter) {
    DrawNpc(painter, {0, 9}, 62, "宴", Ink::Gold, 3);
    Decor::DrawTable(painter, {0, -17}, {352, 62}, Color::Bytes(176, 48, 40));
    Decor::DrawJar(painter, {-136, 22}, 37);
    // The bronze cauldron.
    const glm::vec2 basePoint(-60, -15);
    static constexpr Color BronzeColor = Color::Bytes(146, 112, 62), DarkBronzeColor = Color::Bytes(70, 52, 38);
    Decor::DrawSteam(painter, basePoint + glm::vec2(0, 40), 104, Time::RealIdleAnimationTime());
    // The legs spread slightly, from 23 at the top to 25.3 at the foot. Their upper ends lie
    // behind the body, so they have to be painted before it.
    for (const float x : {-23.0f, 0.0f, 23.0f})
        painter.Line(basePoint + glm::vec2(x, 18), basePoint + glm::vec2(x * 1.1f, 0), 5.5f, 4, DarkBronzeColor);
    static const Mesh cauldron = [] {
        constexpr glm::vec2 bodyPoints[] = {{-33, 40}, {-28, 18}, {0, 9}, {28, 18}, {33, 40}};
        return Ink::RadialGradient(Ink::Curve(bodyPoints), {-9, 32}, Color::Bytes(176, 146, 98), DarkBronzeColor);
    }();
    painter.Push(basePoint);
    painter.Draw(cauldron);
    painter.Ellipse({0, 40}, {34, 8}, Color::Bytes(196, 156, 92), BronzeColor);
    painter.Ellipse({0, 39}, {28, 5.5f}, Color::Bytes(226, 136, 64), Color::Bytes(150, 64, 36));
    for (const float handleX : {-30.0f, 30.0f}) painter.Ring({handleX, 47}, {6, 8}, 3, BronzeColor);
    painter.Pop();
    const glm::vec2 dishCenter(66, -14);
    painter.Ellipse(dishCenter, {30, 7}, Color::Bytes(250, 246, 236), Color::Bytes(206, 200, 190));
    // A pyramid of 3, 2 and 1 peaches, painted from the bottom up. The middle one of the lowest
    // row comes after its neighbours and so lies in front of them.
    for (const glm::vec2 peachOffset : {glm::vec2(-15, 8), {15, 8}, {0, 8}, {-8, 20}, {8, 20}, {0, 31}})
        Decor::DrawPeach(painter, dishCenter + peachOffset, 10);
    Decor::DrawJar(painter, {140, 14}, 31);
}

void DrawTrader(Painter& painter) {
    Decor::DrawStall(painter, {0, -37}, 0.62f, Decor::AwningJade, Time::RealIdleAnimationTime());
}

void DrawBoardGamePlayers(Painter& painter) {
    DrawNpc(painter, {-51, -8}, 31, "丁", Ink::Indigo, 5);
    DrawNpc(painter, {51, -8}, 31, "石", Ink::Indigo, 6);
    Decor::DrawTable(painter, {0, -12}, {74, 24}, Color::Bytes(150, 104, 64));
    for (int i = 0; i < 8; ++i) {
        // Eight stones run from x -27 to 24.8 while y cycles through -6, -9 and -12. The colours
        // alternate, which gives four of each.
        const glm::vec2 stonePosition(7.4f * static_cast<float>(i) - 27, -6 - 3 * static_cast<float>(i % 3));
        const Color color = i % 2 ? Ink::Black : Theme::TextOnDark;
        painter.Ellipse(stonePosition, {3.2f, 2}, color, color);
    }
}

}  // namespace GangGarden
