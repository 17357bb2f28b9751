/*
 * Paints the chessboard behind the troop windows, the rows of pieces on it and the arrow button
 * beside a row. The geometry comes from a few distances measured from the river's centre, which
 * the rows convert to their own centre so that the pieces land on the carved lines. The board
 * paints its planks and grid once into meshes and reuses them, while rows and buttons draw from
 * their public fields on each call. A row's flag must be set, as Make does, before its troop
 * number can be shown.
 */
#include "modes/troops/scenery/TroopBoard.h"

#include <array>

#include "app/texts/IconData.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "platform/base/Text.h"
#include "platform/ui/Shapes.h"

namespace {

constexpr float RiverToFirstSlot = 124,
                SlotSpacing = 92;  // distance: river (board's middle) to first hero, and between heroes
constexpr int BeastSlot = 4;
constexpr float Top = TroopBoard::TroopRowY[0] + 56, Bottom = TroopBoard::TroopRowY[2] - 56;
constexpr Color CarvedColor = Color::Bytes(92, 56, 30);

// Ranks count outwards from the river: rank 0 is at 124, rank 2 at 308 and the beast's rank 4 at
// 492. The result is a distance without a side; callers add the sign.
constexpr float RiverToSlot(int rank) {
    return RiverToFirstSlot + SlotSpacing * static_cast<float>(rank);
}

// The board's five planks with their grain.
Mesh PaintPlanks() {
    constexpr float PlankEdges[] = {360, 262, 98, -70, -238, -360};
    Mesh mesh;
    for (int i = 0; i < 5; ++i) {
        const Color shade =
            Color::Mix(Color::Bytes(220, 178, 118), Color::Bytes(204, 160, 102), Ink::SeededRandom(71, i));
        mesh.Add(Ink::FullScreenGradient(
            {{PlankEdges[i], Ink::Lightened(shade, 0.06f)}, {PlankEdges[i + 1], Ink::Darkened(shade, 0.07f)}}));
    }
    for (int i = 0; i < 60; ++i) {
        const float y = 356 - 12.2f * static_cast<float>(i) + 6 * Ink::SeededRandom(1, i);
        const float from = -860 + 660 * Ink::SeededRandom(4, i), reach = 500 + 900 * Ink::SeededRandom(5, i);
        Ink::Polyline grainPath;
        for (int k = 0; k <= 12; ++k) {
            const float part = static_cast<float>(k) / 12;
            // i / 4 is an integer division, so four neighbouring lines, such as 0 to 3, share one
            // wave and bend alike.
            grainPath.emplace_back(from + reach * part, y + 3.5f * Ink::Wave(40 + i / 4, part * 5.4f));
        }
        const Color grain = Color::Bytes(146, 96, 50).WithAlpha(0.08f + 0.16f * Ink::SeededRandom(3, i));
        mesh.Add(Ink::WoodGrainLine(grainPath, 1 + 1.6f * Ink::SeededRandom(2, i), grain));
    }
    for (int i = 1; i < 5; ++i)
        mesh.Add(Ink::StraightLine({-840, PlankEdges[i]}, {840, PlankEdges[i]}, 1.6f, Color::Bytes(110, 70, 38, 90)));
    return mesh;
}

// The lines of the board and the river, centred on the river.
Mesh PaintGrid() {
    Mesh mesh;
    constexpr float Edge = RiverToFirstSlot - 22;
    mesh.Add(Ink::Gradient({{-Edge, Top + 9}, {Edge, Top + 9}, {Edge, Bottom - 9}, {-Edge, Bottom - 9}},
                           Color::Bytes(146, 184, 180), Color::Bytes(108, 152, 156), 1.5f));
    constexpr int RippleCount = 34;
    for (int i = 0; i < RippleCount; ++i) {
        const float reach = 30 + 44 * Ink::SeededRandom(65, i);
        // Subtracting reach and 20 keeps a ripple 10 away from both banks for random factors from
        // 0 to 1. In y the ripples are spread evenly: each starts in the middle of its own band of
        // 448 / 34, about 13.
        const glm::vec2 at(-Edge + 10 + (2 * Edge - reach - 20) * Ink::SeededRandom(64, i),
                           Top - (Top - Bottom) * (static_cast<float>(i) + 0.5f) / RippleCount);
        mesh.Add(Ink::WoodGrainLine(
            {at, at + glm::vec2(reach * 0.3f, 2.6f), at + glm::vec2(reach * 0.65f, -1), at + glm::vec2(reach, 1)}, 1.4f,
            Color::Bytes(250, 248, 232, 170)));
    }
    // The light copy goes in first, shifted to the lower right, so that the dark line covers most
    // of it and leaves a bright rim like the edge of a groove.
    const auto carveLine = [&](glm::vec2 from, glm::vec2 to, float width = 2) {
        const glm::vec2 highlightOffset(0.8f, -1.4f);
        mesh.Add(
            Ink::StraightLine(from + highlightOffset, to + highlightOffset, width, Color::Bytes(255, 234, 190, 120)));
        mesh.Add(Ink::StraightLine(from, to, width, CarvedColor.Faded(0.78f)));
    };
    constexpr int FileCount = 8;
    constexpr float Step = (Top - Bottom) / FileCount, Middle = (Top + Bottom) / 2,
                    OuterX = RiverToSlot(BeastSlot) + 10;
    for (const float side : {-1.0f, 1.0f}) {
        const auto x = [side](int rank) { return side * RiverToSlot(rank); };
        mesh.Add(
            Ink::StraightLine({side * Edge, Top + 9}, {side * Edge, Bottom - 9}, 2.6f, Color::Bytes(60, 84, 84, 190)));
        for (int rank = 0; rank <= BeastSlot; ++rank) carveLine({x(rank), Top}, {x(rank), Bottom});
        for (int file = 0; file <= FileCount; ++file) {
            const float y = Top - Step * static_cast<float>(file);
            carveLine({side * (Edge + 1), y}, {x(BeastSlot), y});
        }
        // Diagonals of the palace, as on a Chinese chessboard.
        carveLine({x(BeastSlot), Middle + Step}, {x(2), Middle - Step}, 1.6f);
        // The two diagonals cross at rank 3 on the middle troop's line, at (400, 14) on the right
        // side, as they span x 308 to 492 and y -42 to 70.
        carveLine({x(BeastSlot), Middle - Step}, {x(2), Middle + Step}, 1.6f);
        // Reaches 1.5 beyond the horizontal frame lines below, nearly half their width, so that
        // the corners close.
        carveLine({side * OuterX, Top + 11.5f}, {side * OuterX, Bottom - 11.5f}, 3.4f);
    }
    carveLine({-OuterX, Top + 10}, {OuterX, Top + 10}, 3.4f);
    carveLine({-OuterX, Bottom - 10}, {OuterX, Bottom - 10}, 3.4f);
    return mesh;
}

// A hero's piece on the board, seen from above.
void DrawHero(Painter& painter, glm::vec2 at, const TroopRow::Hero& hero, bool isEnemy, float lift) {
    constexpr float Radius = 42, StarSize = 14.5f;
    const Color shadow = Color::Bytes(50, 26, 10, 160);
    // Uses the position without the lift: while a selected piece rises by 14, its shadow slides
    // away to (19, -31.4), and the gap makes the piece look raised.
    painter.Ellipse(at + glm::vec2(5 + lift, -9 - 1.6f * lift), glm::vec2(Radius * 1.22f), shadow, shadow.Faded(0));
    const Seal seal = Skin::SealOf(hero.icon);
    painter.Push(at + glm::vec2(0, lift));
    const bool hasPaleSign = isEnemy && seal.color != Ink::Gold;
    Ink::DrawDisc(painter,
                  {.material = isEnemy ? Ink::DiscMaterial::Lacquer : Ink::DiscMaterial::Ivory,
                   .signColor = hasPaleSign ? Ink::Paper : seal.color,
                   .ringColor = Skin::StageColor(hero.stage),
                   .sideOffset = {0, -0.11f}},
                  Radius, seal.text);
    const float stars = static_cast<float>(hero.star);
    painter.Box({0, -Radius - 3}, {StarSize * stars + 12, 20}, 10, Ink::Black.Faded(0.86f));
    for (int i = 0; i < hero.star; ++i) {
        painter.Push({(static_cast<float>(i) - (stars - 1) / 2) * StarSize, -Radius - 3});
        Skin::Draw(painter, Skin::Star, glm::vec2(StarSize), Color::Bytes(255, 220, 160));
        painter.Pop();
    }
    const glm::vec2 levelPosition(Radius * 0.72f, Radius * 0.74f);
    painter.Box(levelPosition, {36, 25}, 12, Ink::Black.Faded(0.84f));
    painter.Text(levelPosition, std::to_string(hero.level), 19, Theme::TextOnDark);
    painter.Pop();
}

}  // namespace

TroopArrowBtn* TroopArrowBtn::Make(Layout& ui) {
    constexpr float ButtonToFirstSlot = 78;  // distance to the first hero
    TroopArrowBtn* button = nullptr;
    // This is x 325, which is 78 from the first hero of a player's row (247) towards the river.
    // With radii of 42 and 27, a gap of 9 stays free between piece and button.
    ui.At(TroopRow::CenterToRiver - RiverToFirstSlot + ButtonToFirstSlot, 0,
          [&] { button = ui.Add<TroopArrowBtn>(2 * Radius, 2 * Radius); });
    ClickListener::Of(button->gameObject)->isButton = true;
    return button;
}

void TroopArrowBtn::Draw(Painter& painter) {
    painter.Ellipse({0, 0}, glm::vec2(Radius), Ink::Jade, Ink::Darkened(Ink::Jade, 0.15f));
    painter.Ring({0, 0}, glm::vec2(Radius), 2, Theme::TextOnDark);
    const auto drawArrow = [&](float x, float direction) {
        const glm::vec2 tail(x, -12 * direction), tip(x, 15 * direction);
        painter.Line(tail, tip - glm::vec2(0, 7 * direction), 4, 4, Theme::TextOnDark);
        const std::array arrowHead{tip, tip + glm::vec2(8, -10 * direction), tip + glm::vec2(-8, -10 * direction)};
        painter.Fan(arrowHead, std::array{Theme::TextOnDark, Theme::TextOnDark, Theme::TextOnDark});
    };
    if (isSwapButton) {
        drawArrow(-7, -1);
        drawArrow(7, 1);
    } else {
        drawArrow(0, 1);
    }
}

void TroopBoard::Draw(Painter& painter) {
    // Both meshes are made together at the first draw, so testing one is enough. They don't depend
    // on riverX, which only shifts the grid through Push, so the river can move without a repaint.
    if (m_planks.IsEmpty()) {
        m_planks = PaintPlanks();
        m_grid = PaintGrid();
    }
    painter.Draw(m_planks);
    Ink::DrawLight(painter, {riverX, 40}, {820, 460}, Color::Bytes(252, 226, 172, 130));
    painter.Push({riverX, 0});
    painter.Draw(m_grid);
    const Color textColor = Color::Bytes(36, 54, 56);
    painter.Text({0, 98}, "楚 河", 46, textColor);
    painter.Text({0, -70}, "汉 界", 46, textColor);
    painter.Pop();
}

TroopRow* TroopRow::Make(Layout& ui, int troopIndex, bool isEnemy) {
    constexpr float FlagHeight = 118, FlagPoleX = 622 - CenterToRiver;
    const float side = isEnemy ? 1.0f : -1.0f;
    auto* row = ui.Add<TroopRow>(540, 150, [&] {
        ui.At(side * (FlagPoleX - FlagHeight * Flag::PoleToCenter), 5, [&] { ui.Flag("", FlagHeight); });
    });
    row->flag = row->gameObject->FindInSubtree<::Flag>();
    row->flag->kind = ::Flag::Kind::General;
    row->flag->isMirrored = isEnemy;
    row->isEnemy = isEnemy;
    row->ShowTroopNumber(troopIndex);
    return row;
}

void TroopRow::ShowTroopNumber(int troopIndex) {
    const Seal sign = Skin::SealOf(IconData::GetFriendFighterTroopIcon(troopIndex));
    flag->text = Text::Substring(sign.text, 0, 1);
    flag->color = sign.color;
}

void TroopRow::ShowBeast(int beastTypeId) {
    const BeastConfig* beast = ConfigManager::beastConfig.GetConfigByID(beastTypeId);
    // An unknown id gives an empty seal, which also removes a beast shown earlier, as Draw skips a
    // seal without text.
    m_beastSeal = beast ? Skin::SealOf(std::to_string(beast->type)) : Seal{};
}

float TroopRow::SlotX(int rank) const {
    // In the player's row rank 0 is at 247 and rank 4 at -121. An enemy's row mirrors this with
    // -247 and 121, so rank 0 is nearest to the river in both.
    return (isEnemy ? 1.0f : -1.0f) * (RiverToSlot(rank) - CenterToRiver);
}

void TroopRow::Draw(Painter& painter) {
    const float lift = isSelected ? 14 : 0;
    if (isSelected) {
        painter.Push({SlotX(2), lift - 4});
        painter.Box({0, 0}, {500, 122}, 56, Ink::Light.Faded(0.34f));
        Ink::DrawGlow(painter, {500, 122}, 56, 26);
        painter.Pop();
    }
    int rank = 0;
    // The order of the list is the rank, starting at the river. Rank 4 is the beast's, so four
    // heroes fit beside it.
    for (const Hero& hero : heroes) DrawHero(painter, {SlotX(rank++), 0}, hero, isEnemy, lift);
    if (!m_beastSeal.text.empty()) {
        const glm::vec2 at(SlotX(BeastSlot), lift);
        const Color shadow = Color::Bytes(50, 26, 10, 150);
        painter.Ellipse(at + glm::vec2(3, -5), glm::vec2(38), shadow, shadow.Faded(0));
        painter.Ellipse(at, glm::vec2(31), Color::Mix(m_beastSeal.color, Ink::Gold, 0.18f), m_beastSeal.color);
        painter.Ring(at, glm::vec2(31), 2, Theme::TextOnDark.Faded(0.55f));
        painter.Text(at, m_beastSeal.text, 36, Theme::TextOnDark);
    }
}
