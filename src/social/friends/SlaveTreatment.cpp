/*
 * Draws a small picture for each of six treatments, and gives its name and whether it is kind.
 * Name and picture come from one table, indexed by the distance of the enum value from the first
 * treatment, while the kind is decided by a comparison, so both depend on the order of the enum.
 * The pictures are painted from back to front around the origin, with y pointing up. Some shapes
 * are static meshes, built when their picture is first drawn; the rest is painted anew on each
 * call.
 */
#include "social/friends/SlaveTreatment.h"

#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include "platform/scene/Time.h"
#include "platform/ui/Decor.h"

using enum TextConfigType;
using Ink::Darkened, Ink::Lightened, Ink::Polyline;

namespace {

// Call it before the object is painted, or the shadow covers it. The height follows from the
// width, so 62 gives radii of 62 and about 16. It is moved 3 units to the right of the picture's
// middle.
void DrawShadow(Painter& painter, float y, float width) {
    painter.Ellipse({3, y}, {width, width * 0.26f}, Ink::Black.WithAlpha(0.38f), Ink::Black.WithAlpha(0));
}

void DrawTea(Painter& painter) {
    // The lower half of an ellipse: it reaches from the rim at y = 11 down to 11 - 45 = -34, the
    // middle of the saucer's lower ellipse. Its flat upper edge is hidden by the rim ellipse,
    // which has the same center and the same half width of 41.
    static const Mesh bowl = Ink::Gradient(Ink::EllipsePoints({0, 11}, {41, 45}, 18, 180, 360),
                                           Color::Bytes(220, 238, 220), Color::Bytes(126, 166, 144), 1);
    DrawShadow(painter, -37, 62);
    painter.Ellipse({0, -34}, {54, 16}, Color::Bytes(150, 184, 162), Color::Bytes(110, 148, 128));
    painter.Ellipse({0, -31}, {53, 15}, Color::Bytes(206, 228, 208), Color::Bytes(168, 200, 178));
    painter.Draw(bowl);
    painter.Ellipse({0, 11}, {41, 13}, Color::Bytes(232, 244, 230), Color::Bytes(204, 226, 206));
    painter.Ellipse({0, 10}, {35, 10}, Color::Bytes(206, 168, 84), Color::Bytes(172, 128, 56));
    // Depends on the current time and so can't be part of a static mesh. The steam only moves if
    // the picture is painted again.
    Decor::DrawSteam(painter, {0, 22}, 54, Time::RealIdleAnimationTime());
}

void DrawChess(Painter& painter) {
    constexpr int CellsPerSide = 6;
    struct Stone {
        int column, row;
        bool isBlack;
    };
    // Columns and rows count grid lines from 0 to 6, not cells, so the stones lie on crossings.
    // Within a column, farther stones come before nearer ones, because neighbors overlap slightly
    // and the nearer one must be painted last.
    static constexpr Stone stones[] = {{1, 4, true}, {2, 4, false}, {3, 3, true},  {4, 4, false}, {2, 2, false},
                                       {3, 2, true}, {4, 2, true},  {4, 1, false}, {1, 1, true},  {5, 3, false}};
    const Color woodColor = Color::Bytes(226, 178, 106), paleColor = Lightened(woodColor, 0.2f),
                edgeColor = Darkened(woodColor, 0.4f);
    // Converts a point of the game board to its position in the picture. The board's far side is drawn shorter than the
    // near one.
    const auto boardPoint = [](float column, float row) {
        // Column runs from -1 (left) to 1 (right), row from 0 (near) to 1 (far). Half the grid's
        // width shrinks from 58 to 41 on the way, so the right near corner is (58, -24) and the
        // right far one (41, 29).
        return glm::vec2(glm::mix(58.0f, 41.0f, row) * column, glm::mix(-24.0f, 29.0f, row));
    };
    DrawShadow(painter, -33, 72);
    painter.Fan(std::array{glm::vec2(-65, -28), glm::vec2(65, -28), glm::vec2(65, -40), glm::vec2(-65, -40)},
                std::array{edgeColor, edgeColor, Darkened(woodColor, 0.6f), Darkened(woodColor, 0.6f)});
    painter.Fan(std::array{glm::vec2(-46, 33), glm::vec2(46, 33), glm::vec2(65, -28), glm::vec2(-65, -28)},
                std::array{paleColor, paleColor, woodColor, woodColor});
    // Six cells need seven lines in each direction, hence the <=. The same fraction places a line
    // from front to back and one from left to right.
    for (int i = 0; i <= CellsPerSide; ++i) {
        const float lineFraction = static_cast<float>(i) / CellsPerSide;
        painter.Line(boardPoint(2 * lineFraction - 1, 0), boardPoint(2 * lineFraction - 1, 1), 1, 1,
                     Darkened(woodColor, 0.65f));
        painter.Line(boardPoint(-1, lineFraction), boardPoint(1, lineFraction), 1, 1, Darkened(woodColor, 0.65f));
    }
    for (const Stone& stone : stones) {
        // Brings the grid numbers into the ranges of boardPoint. Column 1, row 4 becomes (-0.67,
        // 0.67), which lies at about (-31, 11) in the picture.
        const glm::vec2 stonePosition =
            boardPoint(static_cast<float>(stone.column) / 3 - 1, static_cast<float>(stone.row) / CellsPerSide);
        painter.Ellipse(stonePosition + glm::vec2(1, -2), {8, 5}, Ink::Black.WithAlpha(0.5f),
                        Ink::Black.WithAlpha(0.2f));
        if (stone.isBlack)
            painter.Ellipse(stonePosition, {7.2f, 4.6f}, Color::Bytes(90, 90, 96), Color::Bytes(24, 24, 28));
        else
            painter.Ellipse(stonePosition, {7.2f, 4.6f}, Color::Bytes(255, 255, 252), Color::Bytes(222, 222, 216));
    }
}

void DrawGourd(Painter& painter) {
    static const Mesh gourdMesh = [] {
        constexpr glm::vec2 rightOutline[] = {{7, 57},   {9, 48},   {25, 33},  {24, 15}, {13, 4},
                                              {37, -11}, {42, -34}, {22, -57}, {0, -61}};
        Polyline outline = Ink::Curve(rightOutline);
        // Mirrors the right half from bottom to top to close the outline. The given points end at
        // x = 0, where a mirrored point would coincide with its original, so the loop starts one
        // point earlier. The index must be signed, or the condition i >= 0 would always hold.
        for (int i = static_cast<int>(outline.size()) - 2; i >= 0; --i)
            outline.push_back(outline[i] * glm::vec2(-1, 1));
        return Ink::RadialGradient(outline, {-10, 6}, Color::Bytes(250, 206, 118), Color::Bytes(160, 100, 42), 1);
    }();
    DrawShadow(painter, -57, 49);
    painter.Draw(gourdMesh);
    painter.Box({0, 61}, {13, 11}, 3, Color::Bytes(150, 100, 50), Color::Bytes(104, 66, 34));
    painter.Box({0, 4}, {30, 6}, 3, Ink::Red, Darkened(Ink::Red, 0.3f));
    painter.Line({13, 3}, {28, -20}, 3, 3, Ink::Red);
    painter.Line({28, -20}, {29, -33}, 3, 8, Ink::Red);
    painter.Ellipse({0, -26}, glm::vec2(20), Color::Bytes(250, 240, 216), Color::Bytes(250, 240, 216));
    painter.Text({0, -26}, "药", 27, Ink::Red);
}

void DrawFirewood(Painter& painter) {
    static const Mesh axeBlade =
        Ink::Shape(Polyline{{-3, 33}, {-33, 41}, {-37, 20}, {-33, 1}, {-3, 13}, {9, 13}, {9, 33}},
                   std::array{Color::Bytes(120, 126, 134), Color::Bytes(238, 242, 246), Color::Bytes(255, 255, 255),
                              Color::Bytes(238, 242, 246), Color::Bytes(120, 126, 134), Color::Bytes(88, 92, 100),
                              Color::Bytes(88, 92, 100)});
    const Color barkColor = Color::Bytes(112, 76, 50);
    DrawShadow(painter, -42, 66);
    // The ends of the logs, lower layers first: three, two, then one on top. Each log thus covers
    // parts of those below it.
    for (const glm::vec2 logEnd : {glm::vec2(-33, -28), glm::vec2(3, -28), glm::vec2(36, -28), glm::vec2(-16, 0),
                                   glm::vec2(20, 0), glm::vec2(3, 26)}) {
        // The log's body runs back to the upper right. It is painted before the end face, which
        // has a radius of 17 and hides the front end of the 33 wide line.
        painter.Line(logEnd, logEnd + glm::vec2(14, 13), 33, 33, Darkened(barkColor, 0.35f));
        painter.Ellipse(logEnd, glm::vec2(17), Color::Bytes(240, 204, 150), Color::Bytes(206, 158, 104));
        painter.Ring(logEnd, glm::vec2(17), 3.3f, Darkened(barkColor, 0.2f));
        for (const float ringRadius : {10.0f, 4.6f})
            painter.Ring(logEnd, glm::vec2(ringRadius), 1.3f, Darkened(barkColor, 0.1f).Faded(0.6f));
    }
    // The axe is drawn upright in its own coordinates, and this moves and turns it as a whole.
    // Without the matching Pop, whatever is painted later would be turned too.
    painter.Push({28, 24}, -38);
    painter.Box({0, -13}, {7, 99}, 3, Color::Bytes(190, 140, 84), Color::Bytes(136, 92, 54));
    painter.Draw(axeBlade);
    painter.Pop();
}

void DrawRock(Painter& painter) {
    static const Mesh rock = [] {
        const Polyline outline{{-59, -33}, {-55, 1}, {-33, 34}, {4, 49}, {41, 32}, {61, -4}, {57, -37}, {0, -45}};
        Mesh mesh = Ink::Shape(
            outline, std::array{Color::Bytes(130, 130, 128), Color::Bytes(180, 180, 174), Color::Bytes(224, 222, 212),
                                Color::Bytes(226, 224, 214), Color::Bytes(150, 150, 148), Color::Bytes(96, 98, 100),
                                Color::Bytes(74, 76, 80), Color::Bytes(88, 90, 92)});
        // A translucent shade on the right side. Its first four points repeat points of the
        // outline, so change them together, or the shade no longer ends at the rock's edge.
        mesh.Add(Ink::Shape(Polyline{{4, 49}, {41, 32}, {61, -4}, {57, -37}, {20, -7}}, Color::Bytes(60, 62, 68, 110)));
        return mesh;
    }();
    const Color ropeColor = Color::Bytes(214, 176, 118);
    DrawShadow(painter, -42, 72);
    painter.Draw(rock);
    for (const auto& [from, to] : {std::pair(glm::vec2(-41, 26), glm::vec2(7, -41)), {{37, 35}, {-24, -39}}}) {
        // A wider, darker line one unit lower gives the rope its shaded edge, so it must come
        // before the light one.
        painter.Line(from - glm::vec2(0, 1), to - glm::vec2(0, 1), 7, 7, Darkened(ropeColor, 0.4f));
        painter.Line(from, to, 4.6f, 4.6f, ropeColor);
    }
}

void DrawFan(Painter& painter) {
    constexpr int FoldCount = 14;
    // Static, because foldPoint captures nothing and the vector operators take their arguments by
    // reference.
    static constexpr glm::vec2 PinPosition{0, -33};
    const Color silkColor = Color::Bytes(222, 96, 104), ribColor = Color::Bytes(120, 74, 50);
    const auto foldPoint = [](int fold, float radius) {
        // The fan spans 144 degrees, evenly about the vertical: fold 0 is at 18 degrees, fold 7 at
        // 90 and fold 14 at 162.
        const float angle = glm::radians(18 + 144 * static_cast<float>(fold) / FoldCount);
        return PinPosition + radius * glm::vec2(std::cos(angle), std::sin(angle));
    };
    // There is one more rib than there are silk panels, so the last pass paints only a rib. Rib i
    // lies on the border of panels i - 1 and i and comes after both; otherwise a panel would cover
    // half of it.
    for (int i = 0; i <= FoldCount; ++i) {
        const Color foldColor = i % 2 ? Lightened(silkColor, 0.3f) : silkColor,
                    outerColor = Lightened(foldColor, 0.25f);
        if (i < FoldCount)
            painter.Fan(std::array{foldPoint(i, 33), foldPoint(i, 80), foldPoint(i + 1, 80), foldPoint(i + 1, 33)},
                        std::array{foldColor, outerColor, outerColor, foldColor});
        painter.Line(PinPosition, foldPoint(i, 79), 3, 1.4f, ribColor);
    }
    for (const glm::vec2 blossomCenter : {glm::vec2(-24, 22), glm::vec2(7, 29), glm::vec2(33, 13)}) {
        for (const glm::vec2 petalCenter : Ink::EllipsePoints(blossomCenter, glm::vec2(5), 5))
            painter.Ellipse(petalCenter, glm::vec2(4), Color::Bytes(255, 250, 240), Color::Bytes(255, 236, 226));
    }
    painter.Ellipse(PinPosition, glm::vec2(4.6f), Ink::Gold, Darkened(Ink::Gold, 0.3f));
    painter.Line(PinPosition - glm::vec2(0, 3), PinPosition - glm::vec2(-1, 28), 2, 7, Ink::Red);
}

struct Treatment {
    TextConfigType type;
    const char* name;
    void (*draw)(Painter&);
};
// The entries must be in the order of the enum, whose six values must follow each other without a
// gap, since FindTreatment uses the distance from Friend_Placate1 as the index.
constexpr Treatment AllTreatments[] = {{Friend_Placate1, "端茶", DrawTea},   {Friend_Placate2, "对弈", DrawChess},
                                       {Friend_Placate3, "疗伤", DrawGourd}, {Friend_Bully1, "劈柴", DrawFirewood},
                                       {Friend_Bully2, "扛石", DrawRock},    {Friend_Bully3, "献舞", DrawFan}};

// Only valid for the six treatments, although the enum type also allows other texts; the index
// isn't checked. Friend_Placate1 gives entry 0 and Friend_Placate3 entry 2.
const Treatment& FindTreatment(TextConfigType type) {
    return AllTreatments[static_cast<size_t>(type) - static_cast<size_t>(Friend_Placate1)];
}

}  // namespace

const char* SlaveTreatment::GetTreatmentName(TextConfigType treatment) {
    return FindTreatment(treatment).name;
}

// Relies on the kind treatments coming before the harsh ones in the enum. The answer has a meaning
// only for the six treatments.
bool SlaveTreatment::IsKindTreatment(TextConfigType treatment) {
    return treatment <= Friend_Placate3;
}

void SlaveTreatment::Draw(Painter& painter, TextConfigType treatment) {
    FindTreatment(treatment).draw(painter);
}
