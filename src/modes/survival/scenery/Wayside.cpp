/*
 * Paints the scenery of survival mode from strokes, gradients and discs. Shapes that stay the same
 * are collected in meshes at the first Draw and reused afterwards, while mist, shadows, lettering
 * and the carriage's wheel are drawn anew each time. An island also rebuilds its meshes when its
 * seed, progress or reached state changes. Its shapes vary only with seeded random numbers, so a
 * rebuild gives the same mountains and grass again. Later shapes cover earlier ones, so the order
 * of the calls is part of the picture.
 */
#include "modes/survival/scenery/Wayside.h"

#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/ui/Land.h"
#include "platform/ui/Shapes.h"
#include "platform/ui/Theme.h"

using Ink::Darkened;
using Ink::Lightened;

// Colour of the silk behind the islands.
static Color SilkColorAt(float y) {
    // Runs from the darker colour at Bottom to the lighter one at Top; y = 15 is exactly halfway.
    // SilkScroll paints its silk with the same two ends, so mountains that take their colours from
    // here match what is behind them.
    return Color::Mix(Color::Bytes(222, 204, 166), Color::Bytes(244, 234, 212),
                      (y - SilkScroll::Bottom) / (SilkScroll::Top - SilkScroll::Bottom));
}

// One full sine wave per island: -66 at both ends, -56 at a quarter and -76 at three quarters.
// Equal height and slope at the ends let the roads of neighbouring islands join without a step.
float IslandPainting::RoadY(float roadFraction) {
    return -66 + 10 * std::sin(roadFraction * 2 * Pi);
}

void IslandPainting::Paint() {
    const float half = size.x / 2, won = isReached ? 1.0f : 0.0f;
    for (int i = 0; i < 2; ++i) {
        // The mountains get separate seeds through 3 * seed + i: island 1 uses 3 and 4, island 2
        // uses 6 and 7. The right one is added second and so covers the left where they meet.
        const float width = size.x * (0.72f + 0.2f * Ink::SeededRandom(seed, i)),
                    height = 96 + 64 * Ink::SeededRandom(seed + 7, i);
        constexpr float FootY = 34;
        Mesh mountain = Land::PaintOpaqueMountain({width, height}, 3 * seed + i, won, false,
                                                  SilkColorAt(FootY + height), SilkColorAt(FootY));
        m_mountains.Add(Ink::Translated(std::move(mountain), {half * (i ? 0.42f : -0.46f), FootY}));
    }
    // Adds the part of the road between two fractions, as a stroke through 25 points on RoadY.
    // Fraction 0.5 is the middle of the widget.
    const auto addRoad = [&](float width, Color color, float from, float to) {
        constexpr int Steps = 24;
        Ink::Polyline path;
        for (int i = 0; i <= Steps; ++i) {
            const float roadFraction = from + (to - from) * static_cast<float>(i) / Steps;
            path.emplace_back((roadFraction - 0.5f) * size.x, RoadY(roadFraction));
        }
        m_roadAndGrass.Add(
            Ink::Recolored(Ink::PaintStroke(path, {.width = width, .wetFraction = 1, .hasRoundStart = false}), color));
    };
    // Starts a little before the left edge, as roadEnd by default lies a little past the right
    // one. On an island 1000 wide the road begins at -510 instead of -500.
    addRoad(56, Color::Bytes(230, 209, 166), -0.01f, roadEnd);
    // Without this check, an island with no progress would still show a red stub from -0.01 to 0.
    // The pale stroke is 6 wider than the red one and leaves a rim of 3 on either side.
    if (travelledFraction > 0) {
        addRoad(16, Ink::Paper.WithAlpha(0.7f), -0.01f, travelledFraction);
        addRoad(10, Ink::Red, -0.01f, travelledFraction);
    }
    const Color grass = (isReached ? Color::Bytes(116, 128, 84) : Color::Bytes(140, 134, 118)).WithAlpha(0.62f);
    for (int i = 0; i < 18; ++i) {
        // The tufts begin at -116, below the road, whose lower edge comes down to about -104 (-76
        // less half its width of 56).
        const glm::vec2 at((Ink::SeededRandom(seed + 81, i) * roadEnd - 0.5f) * size.x,
                           -116 - 62 * Ink::SeededRandom(seed + 82, i));
        for (const float blade : {-1.0f, 0.0f, 1.0f})
            m_roadAndGrass.Add(
                Ink::Line({at, at + glm::vec2(2.5f * blade, 8), at + glm::vec2(7 * blade, 14 - 3 * std::abs(blade))}, 2,
                          grass, 1, 0.1f));
    }
}

void IslandPainting::Draw(Painter& painter) {
    // Packs all three values into one number: seed 3, a quarter travelled and reached gives 2 *
    // (6000 + 250) + 1 = 12501. Fractions up to 1 stay below the step of 2000 between seeds.
    // Progress of less than a thousandth causes no rebuild. Size and roadEnd aren't part of the
    // key, so set them before the first Draw.
    const int meshKey = 2 * (2000 * seed + static_cast<int>(travelledFraction * 1000)) + isReached;
    if (std::exchange(m_meshKey, meshKey) != meshKey) {
        // Paint only adds to the meshes, so the old picture has to be cleared first.
        m_mountains = m_roadAndGrass = {};
        Paint();
    }
    const Color mist = Color::Bytes(248, 238, 214, 230);
    painter.Draw(m_mountains);
    // The mist lies over the feet of the mountains, but is drawn before the road so that it
    // doesn't veil it.
    for (const float x : {-0.34f, 0.0f, 0.34f})
        painter.Ellipse({x * size.x, 38}, {size.x * 0.3f, 34}, mist, mist.WithAlpha(0));
    painter.Draw(m_roadAndGrass);
}

void IslandTitle::Draw(Painter& painter) {
    const float font = state == Here ? 42 : 31, step = font * 1.1f;
    // One entry per character, because the name is written downwards and the slip's height depends
    // on their number. The bytes of the string would give too many rows.
    const std::u32string characters = Text::Characters(text);
    const glm::vec2 backgroundSize(font * 1.5f, step * static_cast<float>(characters.size()) + 16);
    // Keeps the slip's upper edge at the top of the widget, so a longer name grows downwards. Two
    // characters at size 42 need 2 * 46.2 + 16 = 108.4.
    const glm::vec2 middle(0, size.y / 2 - backgroundSize.y / 2);
    if (state == Here) {
        painter.Shadow(middle, backgroundSize, 5, 8, Ink::Black.WithAlpha(0.3f));
        painter.Box(middle, backgroundSize, 5, Ink::Red, Darkened(Ink::Red, 0.15f));
        painter.Frame(middle, backgroundSize - 8.0f, 3, 1.2f, Theme::TextOnDark.Faded(0.5f));
    } else {
        const float strength = state == Ahead ? 0.55f : 0.9f;
        painter.Box(middle, backgroundSize, 5, Color::Bytes(252, 246, 230).WithAlpha(strength));
        painter.Frame(middle, backgroundSize, 5, 1.2f, Ink::Black.WithAlpha(strength / 2));
    }
    const Color textColor = state == Here ? Theme::TextOnDark : state == Ahead ? Theme::SecondaryText : Theme::Text;
    for (size_t i = 0; i < characters.size(); ++i) {
        std::string sign;
        Text::Append(sign, characters[i]);
        painter.Text({0, size.y / 2 - 8 - step * (static_cast<float>(i) + 0.5f)}, sign, font, textColor);
    }
}

void Carriage::Draw(Painter& painter) {
    const Color wood = Color::Bytes(116, 74, 46), dark = Color::Bytes(62, 40, 30);
    // The body is built once, in units where the ground is y = 0 and the whole carriage is 140
    // high.
    if (m_mesh.IsEmpty()) {
        m_mesh.Add(Ink::Line({{-20, 27}, {48, 30}, {72, 40}}, 5, dark, 1, 0.7f));  // shaft of the carriage
        m_mesh.Add(
            Ink::Gradient({{-56, 28}, {34, 28}, {38, 44}, {-58, 44}}, Lightened(wood, 0.1f), Darkened(wood, 0.3f)));
        for (const float x : {-50.0f, 28.0f}) m_mesh.Add(Ink::Line({{x, 44}, {x + 1, 104}}, 4.5f, dark));
        m_mesh.Add(Ink::Gradient({{-72, 98},
                                  {-58, 110},
                                  {-34, 121},
                                  {-11, 127},
                                  {12, 121},
                                  {36, 110},
                                  {50, 98},
                                  {30, 102},
                                  {-11, 105},
                                  {-52, 102}},
                                 Lightened(Ink::Red, 0.08f), Darkened(Ink::Red, 0.4f)));
        for (int i = 0; i < 9; ++i) {
            const float x = -62 + 12.8f * static_cast<float>(i);
            m_mesh.Add(Ink::Line({{x, 101}, {x, 92}}, 4, Color::Bytes(222, 176, 84)));
        }
        m_mesh.Add(Ink::Line({{-11, 126}, {-11, 136}}, 5, Ink::Gold));
    }
    // Moves the origin to the middle of the lower edge, shifted by wheelPosition, and scales to
    // the widget: at a height of 70 everything is half as large.
    painter.Push(wheelPosition - glm::vec2(0, size.y / 2), 0, glm::vec2(size.y / 140));
    painter.Ellipse({14, 0}, {92, 13}, Ink::Black.WithAlpha(0.4f), Ink::Black.WithAlpha(0));
    painter.Draw(m_mesh);
    painter.Push({-11, 69});
    Ink::DrawDisc(painter, {}, 24, "主");
    painter.Pop();
    const glm::vec2 hub(-12, 26);
    painter.Ellipse(hub, glm::vec2(27), dark, dark);
    painter.Ellipse(hub, glm::vec2(22), Color::Bytes(206, 180, 138), Color::Bytes(196, 168, 124));
    // Eight spokes, 45 degrees apart. The rim and the hub drawn after them hide their outer ends
    // and their crossing.
    for (int i = 0; i < 8; ++i) {
        const float angle = static_cast<float>(i) * Pi / 4 + 0.2f;
        painter.Line(hub, hub + 24.0f * glm::vec2(std::cos(angle), std::sin(angle)), 3, 3, dark);
    }
    painter.Ring(hub, glm::vec2(27), 5, wood);
    painter.Ellipse(hub, glm::vec2(6), Ink::Gold, Ink::Gold);
    if (hasHorse) {
        painter.Push({74, 26});
        Ink::DrawDisc(painter, {.signColor = Ink::Black}, 23, "马");
        painter.Pop();
    }
    painter.Pop();
}

void SilkScroll::Draw(Painter& painter) {
    // Tests only m_table, because both meshes are filled together.
    if (m_table.IsEmpty()) {
        m_table = Ink::FullScreenGradient({{360, Color::Bytes(46, 38, 36)}, {-360, Color::Bytes(30, 25, 24)}});
        m_silk = Ink::Gradient(
            {{-HalfWidth, Top + 28}, {HalfWidth, Top + 28}, {HalfWidth, Bottom - 28}, {-HalfWidth, Bottom - 28}},
            Color::Bytes(66, 92, 92), Color::Bytes(52, 74, 78));
        for (int i = 0; i < 56; ++i) {
            const float x = -HalfWidth + 10 + 20.2f * static_cast<float>(i);
            for (const float y : {Top + 14, Bottom - 14})
                m_silk.Add(Ink::Shape(Ink::Polyline{{x - 7, y}, {x, y + 6}, {x + 7, y}, {x, y - 6}},
                                      Color::Bytes(176, 160, 104, 120)));
        }
        // Covers the middle of the darker silk and leaves a border of 28 above and below, where
        // the lozenges are.
        m_silk.Add(Ink::Gradient({{-HalfWidth, Top}, {HalfWidth, Top}, {HalfWidth, Bottom}, {-HalfWidth, Bottom}},
                                 SilkColorAt(Top), SilkColorAt(Bottom)));
    }
    const Color lampGlow = Color::Bytes(120, 84, 54, 120);
    painter.Draw(m_table);
    painter.Ellipse({0, 20}, {900, 460}, lampGlow, lampGlow.WithAlpha(0));
    painter.Shadow({0, (Top + Bottom) / 2 - 8}, {2 * HalfWidth, Top - Bottom + 70}, 2, 22, Ink::Black.WithAlpha(0.6f));
    painter.Draw(m_silk);
}

static Mesh PaintRoll(float middle, float half) {
    Mesh roll;
    for (int i = 0; i <= 8; ++i) {
        // t runs from -1 to 1 across the roll. The light is strongest at -0.35, left of the
        // middle, and almost gone at the right edge, which makes the flat strip look round.
        const float t = -1 + static_cast<float>(i) / 4, light = std::exp(-(t + 0.35f) * (t + 0.35f) * 3);
        const int firstVertex = roll.Add({middle + t * half, SilkScroll::Top + 30},
                                         Color::Mix(Color::Bytes(40, 56, 60), Color::Bytes(120, 146, 140), light));
        roll.Add({middle + t * half, SilkScroll::Bottom - 30},
                 Color::Mix(Color::Bytes(30, 42, 46), Color::Bytes(104, 128, 124), light));
        // Each column adds its top and then its bottom vertex, so the previous pair has the two
        // indices before firstVertex. For i = 1 the quad is 0, 2, 3, 1. The first column has
        // nothing to join.
        if (i) roll.AddQuad(firstVertex - 2, firstVertex, firstVertex + 1, firstVertex - 1);
    }
    return roll;
}

void SilkScrollRolls::Draw(Painter& painter) {
    // The right roll is thicker, as it holds what is still to come. Both reach inwards past the
    // silk's edge at 566 and hide it: the left one to -554, the right one to 546.
    constexpr float RollX = SilkScroll::HalfWidth + 8, ReadRollHalfWidth = 20, UnreadRollHalfWidth = 28;
    if (m_rolls.IsEmpty()) {
        m_rolls = PaintRoll(-RollX, ReadRollHalfWidth);
        m_rolls.Add(PaintRoll(RollX, UnreadRollHalfWidth));
    }
    painter.Draw(m_rolls);
    for (const auto& [x, half] : {std::pair(-RollX, ReadRollHalfWidth), {RollX, UnreadRollHalfWidth}}) {
        for (const float y : {SilkScroll::Top + 42, SilkScroll::Bottom - 42}) {
            painter.Box({x, y}, {half * 0.9f, 26}, 4, Color::Bytes(150, 98, 56), Color::Bytes(86, 52, 32));
            // The gold cap sits on the outer side of the knob: above it at the top, below it at
            // the bottom.
            painter.Box({x, y + (y > 0 ? 14 : -14)}, {half * 1.25f, 9}, 4, Ink::Gold, Color::Bytes(140, 96, 32));
        }
    }
}
