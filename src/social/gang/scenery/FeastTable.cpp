/*
 * Paints one half of the party screen for a feast, in layers from back to front, with coordinates
 * centred on that half and y pointing up. DrawRoom lays wall, floor, windows and lanterns;
 * DrawTable then puts the table over them, with dishes or gold depending on the party's type. For
 * a closed feast DrawTable also veils what is already painted, so it has to run after DrawRoom.
 * Nothing is kept between frames except static meshes, which are built on first use in unit size
 * and scaled by Push.
 */
#include "social/gang/scenery/FeastTable.h"

#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"
#include "social/gang/GangPartyWindow.h"

namespace FeastTable {

namespace {

constexpr Color PorcelainBorderColor = Color::Bytes(52, 84, 140);

void DrawSoftShadow(Painter& painter, glm::vec2 center, glm::vec2 radii) {
    painter.Ellipse(center, radii, Ink::Black.WithAlpha(0.45f), Ink::Black.WithAlpha(0));
}

void DrawPlate(Painter& painter, glm::vec2 center, float radius) {
    // Plates are seen at an angle, so their height is 0.4 of their width: the goose's plate, with
    // radius 1.3 * 62 = 80.6, reaches about 32 up and down from its centre.
    const glm::vec2 flattening(1, 0.4f);
    DrawSoftShadow(painter, center - glm::vec2(0, radius * 0.12f), flattening * radius * 1.08f);
    // The same ellipse a little lower shows below the white one as the plate's thickness, 2.9
    // units at radius 48. The white one has to come second.
    painter.Ellipse(center - glm::vec2(0, radius * 0.06f), flattening * radius, Color::Bytes(176, 178, 184),
                    Color::Bytes(150, 152, 160));
    painter.Ellipse(center, flattening * radius, Color::Bytes(255, 255, 250), Color::Bytes(226, 228, 228));
    painter.Ring(center, flattening * radius * 0.93f, 2, PorcelainBorderColor);
    painter.Ellipse(center, flattening * radius * 0.74f, Color::Bytes(240, 240, 236), Color::Bytes(214, 216, 218));
}

void DrawTeaBowl(Painter& painter, glm::vec2 center, float radius) {
    DrawSoftShadow(painter, center - glm::vec2(0, radius * 0.7f), glm::vec2(1.1f, 0.4f) * radius);
    // The lower half of an ellipse in units of the bowl's radius, so that one mesh serves bowls of
    // radius 24 and 27. It is built once, so nothing that depends on the arguments may go into it.
    static const Mesh bowlSide =
        Ink::Shape(Ink::EllipsePoints({0, 0}, {1, 0.82f}, 16, 180, 360), Color::Bytes(222, 226, 228), 0.04f);
    painter.Push(center, 0, glm::vec2(radius));
    painter.Draw(bowlSide);
    painter.Ellipse({0, 0}, {1, 0.36f}, Color::Bytes(255, 255, 250), Color::Bytes(232, 234, 234));
    painter.Ring({0, 0}, {0.96f, 0.33f}, 0.07f, PorcelainBorderColor);
    painter.Ellipse({0, 0.04f}, {0.8f, 0.28f}, Color::Bytes(255, 252, 240), Color::Bytes(238, 228, 204));
    painter.Pop();
}

void DrawMesh(Painter& painter, const Mesh& mesh, glm::vec2 center, float size) {
    painter.Push(center, 0, glm::vec2(size));
    painter.Draw(mesh);
    painter.Pop();
}

void DrawGoose(Painter& painter, glm::vec2 center, float radius) {
    static const Mesh goose = [] {
        constexpr Color LightColor = Color::Bytes(240, 160, 78), DarkColor = Color::Bytes(140, 60, 28);
        constexpr glm::vec2 neck[] = {{-0.5f, 0.1f},  {-0.78f, 0.42f}, {-1.02f, 0.74f},
                                      {-1.12f, 0.7f}, {-0.98f, 0.4f},  {-0.74f, 0}};
        constexpr glm::vec2 body[] = {{-0.82f, 0},    {-0.5f, 0.42f}, {0.1f, 0.56f}, {0.66f, 0.34f},
                                      {0.94f, 0.02f}, {0.6f, -0.3f},  {0, -0.38f},   {-0.6f, -0.28f}};
        constexpr glm::vec2 leg[] = {{0.2f, 0.1f},  {0.5f, 0.34f},  {0.86f, 0.3f},   {1.12f, 0.44f},
                                     {1.2f, 0.34f}, {0.96f, 0.12f}, {0.62f, -0.12f}, {0.3f, -0.1f}};
        constexpr glm::vec2 wing[] = {{-0.44f, 0.12f}, {-0.1f, 0.26f}, {0.2f, 0.1f}, {0.02f, -0.12f}, {-0.34f, -0.12f}};
        Mesh mesh = Ink::Gradient(Ink::Curve(neck), LightColor, DarkColor, 0.03f);
        mesh.Add(
            Ink::RadialGradient(Ink::Curve(body), {-0.2f, 0.25f}, Ink::Lightened(LightColor, 0.2f), DarkColor, 0.03f));
        mesh.Add(Ink::RadialGradient(Ink::Curve(leg), {0.6f, 0.18f}, LightColor, DarkColor, 0.03f));
        mesh.Add(Ink::RadialGradient(Ink::Curve(wing), {-0.1f, 0.08f}, Ink::Lightened(LightColor, 0.15f),
                                     Color::Bytes(190, 100, 46), 0.03f));
        mesh.Add(Ink::Shape(Ink::Polyline{{1.1f, 0.44f}, {1.34f, 0.56f}, {1.38f, 0.48f}, {1.16f, 0.34f}},
                            Color::Bytes(250, 238, 214), 0.03f));
        return mesh;
    }();
    DrawPlate(painter, center, radius * 1.3f);
    // Raised by 0.34 * 62 = 21, the goose has its lowest body point, at -0.38 * 62 = -23.6, just
    // below the plate's centre, so it seems to lie on the plate.
    DrawMesh(painter, goose, center + glm::vec2(0, radius * 0.34f), radius);
}

void DrawFish(Painter& painter, glm::vec2 center, float radius) {
    static const Mesh fish = [] {
        constexpr glm::vec2 body[] = {{-0.9f, 0}, {-0.5f, 0.22f}, {0.1f, 0.22f},   {0.55f, 0.05f}, {0.92f, 0.26f},
                                      {0.84f, 0}, {0.9f, -0.2f},  {0.55f, -0.04f}, {0.1f, -0.18f}, {-0.5f, -0.18f}};
        Mesh mesh = Ink::Gradient(Ink::Curve(body), Color::Bytes(230, 120, 70), Color::Bytes(150, 50, 30), 0.03f);
        for (int i = 0; i < 4; ++i) {
            const float x = 0.2f * static_cast<float>(i) - 0.4f;
            mesh.Add(Ink::Shape(Ink::Polyline{{x, 0.16f}, {x + 0.05f, 0.02f}, {x, -0.14f}, {x + 0.02f, 0.02f}},
                                Color::Bytes(250, 214, 170), 0.02f));
        }
        return mesh;
    }();
    DrawPlate(painter, center, radius * 1.2f);
    DrawMesh(painter, fish, center + glm::vec2(0, radius * 0.1f), radius);
    // The eye isn't part of the mesh and has to follow it by hand: its 0.15 includes the 0.1 by
    // which the fish is raised above the plate's centre. Change both together.
    painter.Ellipse(center + glm::vec2(-0.66f, 0.15f) * radius, glm::vec2(radius * 0.04f), Theme::TextOnDark,
                    Theme::TextOnDark);
}

void DrawIngot(Painter& painter, glm::vec2 center, float radius) {
    static const Mesh ingot = [] {
        constexpr glm::vec2 body[] = {{-1, 0.42f},     {-0.82f, -0.12f}, {-0.5f, -0.42f}, {0, -0.48f}, {0.5f, -0.42f},
                                      {0.82f, -0.12f}, {1, 0.42f},       {0.6f, 0.22f},   {0, 0.12f},  {-0.6f, 0.22f}};
        return Ink::Gradient(Ink::Curve(body), Color::Bytes(255, 218, 116), Color::Bytes(170, 108, 28), 0.04f);
    }();
    DrawMesh(painter, ingot, center, radius);
    painter.Ellipse(center + glm::vec2(0, radius * 0.2f), glm::vec2(0.46f, 0.26f) * radius, Color::Bytes(255, 236, 160),
                    Color::Bytes(220, 160, 56));
}

void DrawCandle(Painter& painter, glm::vec2 basePoint, float remainingFraction, bool isLit) {
    // basePoint is the candle's foot. A full candle is 110 high, half of one 68, and at 0 a stub
    // of 26 remains to carry the wick. The fraction isn't limited here; it is expected to lie
    // between 0 and 1.
    const float height = 26 + 84 * remainingFraction;
    const glm::vec2 wickPosition = basePoint + glm::vec2(0, height);
    painter.Ellipse(basePoint, {24, 8}, Color::Bytes(238, 194, 100), Color::Bytes(160, 110, 40));
    painter.Box(basePoint + glm::vec2(0, height / 2), {17, height}, 3, Color::Bytes(224, 70, 52),
                Color::Bytes(160, 34, 30));
    painter.Ellipse(wickPosition, {8.5f, 3}, Color::Bytes(250, 150, 110), Color::Bytes(224, 90, 66));
    painter.Line(wickPosition, wickPosition + glm::vec2(0, 7), 2, 2, Ink::Black);
    if (!isLit) return;
    const float flicker = Ink::Wave(4, Time::RealIdleAnimationTime() * 3);
    Ink::DrawLight(painter, wickPosition + glm::vec2(0, 18), glm::vec2(120 + 6 * flicker),
                   Color::Bytes(255, 200, 100, 230));
    Decor::DrawFlame(painter, wickPosition + glm::vec2(0, 5), 36, Time::RealIdleAnimationTime());
}

// Positions are relative to the table's centre, which DrawTable has pushed. The dishes are painted
// from the back of the table to the front, roughly by falling y, so that nearer ones overlap those
// behind. A new dish belongs in that order too.
void DrawStaminaDishes(Painter& painter, const PartyItem& feast) {
    Decor::DrawJar(painter, {-160, 62}, 40);
    // RemainingFraction counts just for an open feast. A closed one gets 1, which gives an unlit
    // candle of full length.
    DrawCandle(painter, {96, 58}, feast.IsOpen() ? feast.RemainingFraction() : 1, feast.IsOpen());
    DrawGoose(painter, {-30, 22}, 62);
    Decor::DrawSteamer(painter, {178, 20}, 38, Time::RealIdleAnimationTime());
    DrawFish(painter, {-180, -14}, 52);
    DrawPlate(painter, {88, -34}, 48);
    for (const glm::vec2 peachPosition : {glm::vec2(66, -18), {108, -18}, {87, -24}})
        Decor::DrawPeach(painter, peachPosition, 21);
    for (const glm::vec2 bowlPosition : {glm::vec2(-124, -62), {150, -52}}) DrawTeaBowl(painter, bowlPosition, 24);
}

// Ten ingots in rows of 1, 2, 4 and 3, painted from the back row to the front. Neighbours in a row
// stand 62 apart but are 68 wide, so they overlap by 6 and look heaped.
void DrawGoldPile(Painter& painter, const PartyItem& feast) {
    for (const glm::vec2 ingotPosition :
         {glm::vec2(1, 88), {-30, 62}, {32, 62}, {-92, 24}, {-30, 30}, {32, 30}, {94, 24}, {-60, 0}, {2, 4}, {64, 0}})
        DrawIngot(painter, ingotPosition, 34);
    Decor::DrawCoins(painter, {-170, -20}, 16);
    Decor::DrawCoins(painter, {172, -20}, 16);
    Decor::DrawCoins(painter, {-110, -58}, 9);
    DrawCandle(painter, {178, 34}, feast.IsOpen() ? feast.RemainingFraction() : 1, feast.IsOpen());
}

}  // namespace

// Draws a gradient across the feast's half of the screen, up to the real edge.
static void DrawRoomHalf(Painter& painter, const PartyItem& feast, float centerY, float height, Color topColor,
                         Color bottomColor) {
    // Space beyond the minimum width goes to the outer side alone. If Width is 640 and half the
    // real screen is 700, the box becomes 700 wide and moves 30 outwards: its inner edge stays 320
    // from the centre, while the outer one moves from 320 to 380. A Power feast extends to the
    // left, the other type to the right.
    constexpr float Width = Screen::MinSize.x / 2;
    const float extraWidth = Screen::HalfSize().x - Width,
                horizontalSign = feast.party.type == GangPartyType::Power ? -1.0f : 1.0f;
    Ink::DrawWallGradient(painter, {horizontalSign * extraWidth / 2, centerY}, {Width + extraWidth, height}, topColor,
                          bottomColor);
}

void DrawRoom(Painter& painter, const PartyItem& feast) {
    // The wall reaches from y 360 down to -40 and the floor from -40 down to -360. Change both
    // together, or the seam opens or overlaps.
    DrawRoomHalf(painter, feast, 160, 400, Color::Bytes(64, 40, 34), Color::Bytes(96, 58, 44));
    DrawRoomHalf(painter, feast, -200, 320, Color::Bytes(86, 54, 42), Color::Bytes(50, 32, 28));
    const Color woodColor = Color::Bytes(44, 28, 26);
    for (const float windowX : {-186.0f, 186.0f}) {  // the room's two windows
        const glm::vec2 windowCenter(windowX, 216);
        painter.Box(windowCenter, {126, 190}, 0, Color::Bytes(70, 76, 100), Color::Bytes(104, 96, 104));
        for (int i = 0; i <= 4; ++i)
            painter.Box(windowCenter + glm::vec2(31.5f * static_cast<float>(i) - 63, 0), {4, 194}, 0, woodColor);
        for (int i = 0; i <= 6; ++i)
            painter.Box(windowCenter + glm::vec2(0, 32 * static_cast<float>(i) - 96), {130, 4}, 0, woodColor);
    }
    if (feast.IsOpen()) Ink::DrawLight(painter, {0, 90}, {330, 330}, Color::Bytes(255, 176, 90, 230));
    for (const float lanternX : {-235.0f, 235.0f})
        Decor::DrawLantern(painter, {lanternX, 236}, 36, feast.IsOpen(), 240);
}

void DrawTable(Painter& painter, const PartyItem& feast) {
    painter.Push({0, 20});
    DrawSoftShadow(painter, {0, -70}, {330, 110});
    painter.Ellipse({0, -24}, {286, 112}, Color::Bytes(48, 20, 18), Color::Bytes(48, 20, 18));
    painter.Ellipse({0, 0}, {286, 112}, Color::Bytes(150, 52, 40), Color::Bytes(96, 32, 26));
    painter.Ring({0, 0}, {276, 106}, 2.4f, Ink::Gold.Faded(0.7f));
    if (feast.party.type == GangPartyType::Power) {
        DrawStaminaDishes(painter, feast);
    } else {
        DrawGoldPile(painter, feast);
    }
    // The seat follows the state of the join button, so the button has to be switched on or off
    // before the table is painted.
    if (feast.joinBtn->ActiveSelf()) {  // an empty seat for the player
        painter.Ring({6, -80}, {50, 21}, 3, Ink::Light);
        Ink::DrawLight(painter, {6, -80}, {76, 40}, Ink::Light);
        DrawTeaBowl(painter, {6, -72}, 27);
    }
    painter.Pop();
    // This comes after Pop because veil and board are placed from the half's centre, not the
    // table's. The translucent veil darkens room and table together; the board is painted later
    // and keeps its brightness.
    if (!feast.IsOpen()) {
        DrawRoomHalf(painter, feast, 0, 720, Color::Bytes(24, 28, 58, 146), Color::Bytes(14, 14, 32, 176));
        Ink::DrawLight(painter, {0, 70}, {250, 130}, Color::Bytes(150, 176, 230, 70));  // moonlight in the dark room
    }
    // The board has a second line, the remaining time, while the feast is open.
    const float boardBottomY = feast.IsOpen() ? 244 : 282, boardTopY = 344;
    // The top edge stays at 344: the board is 62 high around y 313 for a closed feast and 100 high
    // around y 294 for an open one.
    Decor::DrawHangingBoard(painter, {0, (boardTopY + boardBottomY) / 2}, {230, boardTopY - boardBottomY});
}

// The pillar spans x -26 to 26. A translucent light strip from -21 to -15 and a dark one from 2 to
// 26 make the flat box look round, as if lit from the left.
void DrawPillar(Painter& painter) {
    Ink::DrawWallGradient(painter, {0, 0}, {52, 720}, Color::Bytes(150, 44, 36), Color::Bytes(104, 30, 26));
    Ink::DrawWallGradient(painter, {-18, 0}, {6, 720}, Color::Bytes(220, 110, 84, 110),
                          Color::Bytes(220, 110, 84, 110));
    Ink::DrawWallGradient(painter, {14, 0}, {24, 720}, Color::Bytes(40, 16, 16, 90), Color::Bytes(40, 16, 16, 90));
}

}  // namespace FeastTable
