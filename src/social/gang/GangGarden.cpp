/*
 * Paints the background of the gang's garden and the figures and objects in it, each in
 * coordinates around its own origin. Shapes are painted from back to front, so the order of the
 * calls decides what covers what: a keeper comes before the table that hides his lower part.
 * Movement is computed from the idle time at each painting and nothing is stored for it. Only the
 * tree and the cauldron are kept, built at their first use.
 */
#include "social/gang/GangGarden.h"

#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "platform/ui/Garden.h"
#include "platform/ui/Theme.h"

namespace GangGarden {

namespace {

// An NPC of the garden, drawn as a round wooden game piece; foot is the piece's lower end.
void DrawKeeper(Painter& painter, glm::vec2 foot, float radius, std::string_view sign, Color color, int number) {
    // The number selects the wave, so keepers with different numbers don't bob in step. The tilt
    // uses number + 9, which no caller passes as a number of its own, and a slower rate, so it
    // doesn't follow the bobbing.
    const glm::vec2 breath(0, 1.5f * Ink::Wave(number, Time::RealIdleTime() * 0.5f));
    // The shadow is painted before the Push and so stays on the ground while the piece moves above
    // it.
    painter.Ellipse(foot, glm::vec2(1, 0.28f) * radius, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
    painter.Push(foot + glm::vec2(0, radius * 0.97f) + breath,
                 1.2f * Ink::Wave(number + 9, Time::RealIdleTime() * 0.4f));
    Ink::DrawDisc(painter, {.sign = color}, radius, sign);
    painter.Pop();
}

// Converts pixels from the screen's upper left corner to interface units around its centre.
Ink::Polyline Places(std::initializer_list<glm::vec2> places) {
    // The y axis is turned over, as interface units grow upwards: (608, 500) becomes (-32, -140)
    // and the corner (0, 0) becomes (-640, 360).
    Ink::Polyline way;
    for (const glm::vec2 place : places) way.emplace_back(place.x - 640, 360 - place.y);
    return way;
}

// The first path is the trunk, and the others begin on it or close to it, except the last, which
// starts at (800, 190), a point of the third. When a path is moved, those that start from it must
// move along. The test for the title's corner works in converted units, not pixels: x < -330 and y
// > 248 are the pixels left of 310 and above 112.
const Garden::PeachTree& OldTree() {
    static const Garden::PeachTree tree(
        {{Places({{608, 500}, {600, 440}, {602, 400}, {624, 320}, {590, 240}, {560, 176}}), 62, 30, 2, 1},
         {Places({{596, 250}, {520, 196}, {430, 186}, {330, 150}, {220, 164}, {110, 150}}), 34, 6, 8, 2},
         {Places({{612, 300}, {690, 220}, {800, 190}, {900, 130}, {1010, 118}, {1110, 66}}), 36, 6, 7, 3},
         {Places({{566, 190}, {590, 120}, {640, 70}, {700, 30}}), 26, 6, 4, 4},
         {Places({{566, 190}, {520, 110}, {470, 60}, {420, 20}}), 24, 6, 4, 5},
         {Places({{800, 190}, {860, 200}, {930, 196}, {1000, 214}}), 16, 4, 3, 6}},
        // No plants in the upper left corner, behind the title.
        [](glm::vec2 place) { return place.x < -330 && place.y > 248; },
        Places({{582, 404},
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

// The shadow lies under the foot of the trunk and has to come before the tree. The petals come
// last and fall in front of the tree and the lanterns.
void PaintGround(Painter& painter) {
    Garden::DrawMeadow(painter, 4);
    painter.Ellipse({-20, -128}, {170, 26}, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
    OldTree().Draw(painter);
    for (const auto& [place, radius] :
         {std::pair(glm::vec2(76, 124), 15.0f), {{150, 130}, 17.0f}, {{-140, 138}, 15.0f}}) {
        // The origin is moved 40 above the lantern and the lantern is painted 40 below it, so it
        // swings from a point overhead instead of turning around its centre. The wave numbers are
        // 91, 167 and -125, different for each lantern, so they don't swing together.
        painter.Push(place + glm::vec2(0, 40),
                     3 * Ink::Wave(static_cast<int>(radius + place.x), Time::RealIdleTime() * 0.6f));
        Decor::DrawLantern(painter, {0, -40}, radius, true, 26);
        painter.Pop();
    }
    Garden::DrawFallingPetals(painter, 40, 11, Time::RealIdleTime());
}

void PaintDiceKeeper(Painter& painter) {
    DrawKeeper(painter, {0, 23}, 60, "骰", Ink::Red, 1);
    Decor::DrawTable(painter, {0, -9}, {250, 56}, Color::Bytes(168, 44, 38));
    painter.Ellipse({0, 1}, {92, 26}, Color::Bytes(250, 246, 236), Color::Bytes(206, 202, 198));
    // The inside of the bowl has its light and dark ends swapped against the outside, which makes
    // it look hollow.
    painter.Ellipse({0, 5}, {80, 20}, Color::Bytes(206, 200, 192), Color::Bytes(246, 242, 234));
    painter.Ring({0, 1}, {90, 25}, 2, Color::Bytes(62, 98, 150));
    constexpr int Dice = 6, Size = 22;
    for (int i = 0; i < Dice; ++i) {
        const auto number = static_cast<float>(i);
        // The dice lie from x = -58 to 57 in steps of 23. Every second one is 8 lower, and each is
        // turned 29 further than the one before, so they look thrown.
        painter.Push({number * 23 - 58, 8 - 8 * static_cast<float>(i % 2)}, number * 29 - 20);
        painter.Box({1.5f, -2}, glm::vec2(Size + 1), Size * 0.2f, Ink::Black.Faded(0.35f));
        painter.Box({0, 0}, glm::vec2(Size), Size * 0.2f, Color::Bytes(255, 252, 244), Color::Bytes(226, 216, 198));
        // Dice 2 and 5 show a single red dot, the other four show six black dots in two columns of
        // three.
        if (i % 3 == 2) {
            painter.Ellipse({0, 0}, {4, 4}, Ink::Red, Ink::Red);
        } else {
            for (const float x : {-5.0f, 5.0f})
                for (const float y : {-5.5f, 0.0f, 5.5f}) painter.Ellipse({x, y}, {2, 2}, Ink::Black, Ink::Black);
        }
        painter.Pop();
    }
}

void PaintSteward(Painter& painter) {
    DrawKeeper(painter, {4, -1}, 52, "帮", Ink::Red, 2);
    Decor::DrawTable(painter, {4, -9}, {196, 46}, Color::Bytes(92, 58, 44));
    // The bamboo slips with the members' names.
    constexpr int Slips = 15;
    // A slip takes 128 / 15, or about 8.5, so the centres run from -59.7 to 59.7.
    constexpr float Width = 128, Slip = Width / Slips;
    painter.Push({-10, -13});
    for (int i = 0; i < Slips; ++i) {
        const float x = Slip * (static_cast<float>(i) + 0.5f) - Width / 2;
        // The upper parts are shorter and drawn 5% closer to the middle than the lower ones, as if
        // they leaned back.
        painter.Box({x * 0.95f, 8}, {Slip * 0.84f, 18}, 1, Color::Bytes(250, 230, 184), Color::Bytes(238, 208, 152));
        painter.Box({x, -15}, {Slip * 0.88f, 30}, 1, Color::Bytes(238, 208, 152), Color::Bytes(206, 168, 112));
        for (int k = 0; k < 4; ++k) {
            const float y = -5 - 5.4f * static_cast<float>(k);
            // The random value depends on slip and mark alone, so the same marks are left out at
            // each painting and the writing doesn't flicker.
            if (Ink::SeededRandom(i, k) > 0.2f)
                painter.Line({x - 1.6f, y}, {x + 1.8f, y}, 2.2f, 1.8f, Ink::Black.Faded(0.8f));
        }
    }
    // The two cords are painted after the slips because they run across them.
    for (const float y : {-2.0f, -27.0f}) painter.Line({-Width / 2, y}, {Width / 2, y}, 1.8f, 1.8f, Ink::Red);
    painter.Pop();
}

void PaintChest(Painter& painter) {
    const glm::vec2 foot(0, -30);
    constexpr float Size = 58;
    const Color bright = Color::Bytes(224, 170, 70), brass = Color::Bytes(160, 108, 36);
    painter.Ellipse(foot, {Size * 0.7f, Size * 0.14f}, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
    for (int i = 0; i < 9; ++i) {
        // Coins 0 to 4 form the lower layer at x = -20 to 20, and coins 5 to 8 lie 5 higher at x =
        // -20 to 10. They are painted before the chest, whose front reaches 34.5 above the foot
        // and hides their lower halves.
        const int place = i % 5 - 2, layer = i / 5;
        Decor::DrawCoin(painter, foot + glm::vec2(10 * place, 37 + 5 * layer), 8);
    }
    painter.Box(foot + glm::vec2(0, 17), {Size, 35}, 4, Color::Bytes(150, 46, 38), Color::Bytes(96, 28, 26));
    for (const float x : {-21.0f, 21.0f}) painter.Box(foot + glm::vec2(x, 17), {6, 36}, 1, bright, brass);
    painter.Box(foot + glm::vec2(0, 32), {60, 6}, 2, bright, brass);
    painter.Text(foot + glm::vec2(0, 15), "捐", 21, Color::Bytes(255, 228, 170));
}

void PaintHost(Painter& painter) {
    DrawKeeper(painter, {0, 9}, 62, "宴", Ink::Gold, 3);
    Decor::DrawTable(painter, {0, -17}, {352, 62}, Color::Bytes(176, 48, 40));
    Decor::DrawJar(painter, {-136, 22}, 37);
    // The bronze cauldron.
    const glm::vec2 foot(-60, -15);
    // Static constants can be used in the lambda below without a capture, even where they are
    // passed by reference.
    static constexpr Color Bronze = Color::Bytes(146, 112, 62), Dark = Color::Bytes(70, 52, 38);
    Decor::DrawSteam(painter, foot + glm::vec2(0, 40), 104, Time::RealIdleTime());
    // The legs come before the body, which covers their upper ends.
    for (const float x : {-23.0f, 0.0f, 23.0f})
        painter.Line(foot + glm::vec2(x, 18), foot + glm::vec2(x * 1.1f, 0), 5.5f, 4, Dark);
    // Built once, in coordinates relative to the cauldron's foot. The Push below puts it in place,
    // so the cauldron can be moved by changing foot alone.
    static const Mesh cauldron = [] {
        constexpr glm::vec2 body[] = {{-33, 40}, {-28, 18}, {0, 9}, {28, 18}, {33, 40}};
        return Ink::Bulge(Ink::Curve(body), {-9, 32}, Color::Bytes(176, 146, 98), Dark);
    }();
    painter.Push(foot);
    painter.Draw(cauldron);
    painter.Ellipse({0, 40}, {34, 8}, Color::Bytes(196, 156, 92), Bronze);
    painter.Ellipse({0, 39}, {28, 5.5f}, Color::Bytes(226, 136, 64), Color::Bytes(150, 64, 36));
    for (const float side : {-30.0f, 30.0f}) painter.Ring({side, 47}, {6, 8}, 3, Bronze);
    painter.Pop();
    const glm::vec2 dish(66, -14);
    painter.Ellipse(dish, {30, 7}, Color::Bytes(250, 246, 236), Color::Bytes(206, 200, 190));
    // A pile of three, two and one, listed from the bottom up so that the higher peaches cover the
    // lower. In the bottom row the middle one comes last and overlaps both neighbours.
    for (const glm::vec2 peach : {glm::vec2(-15, 8), {15, 8}, {0, 8}, {-8, 20}, {8, 20}, {0, 31}})
        Decor::DrawPeach(painter, dish + peach, 10);
    Decor::DrawJar(painter, {140, 14}, 31);
}

void PaintTrader(Painter& painter) {
    Decor::DrawStall(painter, {0, -37}, 0.62f, Decor::AwningJade, Time::RealIdleTime());
}

void PaintPlayers(Painter& painter) {
    DrawKeeper(painter, {-51, -8}, 31, "丁", Ink::Indigo, 5);
    DrawKeeper(painter, {51, -8}, 31, "石", Ink::Indigo, 6);
    Decor::DrawTable(painter, {0, -12}, {74, 24}, Color::Bytes(150, 104, 64));
    for (int i = 0; i < 8; ++i) {
        // The stones run from x = -27 to 24.8, and their y repeats -6, -9, -12, so they look
        // scattered on the board. Even ones are light, odd ones black.
        const glm::vec2 stone(7.4f * static_cast<float>(i) - 27, -6 - 3 * static_cast<float>(i % 3));
        const Color color = i % 2 ? Ink::Black : Theme::OnDark;
        painter.Ellipse(stone, {3.2f, 2}, color, color);
    }
}

}  // namespace GangGarden
