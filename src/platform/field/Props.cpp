/*
 * Paints scenery from lines, boxes, ellipses and filled fans, working only from the arguments and
 * fixed constants and keeping nothing between calls. Outlines shaded from top to bottom go through
 * DrawGradientPolygon; a brazier contains a whole flame, which in turn is stacked from
 * DrawFlameTongue shapes. Movement comes from the `time` argument alone, so a caller animates an
 * object by passing a growing time. What is painted later covers what came before, so the order of
 * the calls within a function decides what lies in front.
 */
#include "platform/field/Props.h"

#include <array>
#include <cmath>
#include <glm/common.hpp>

#include "platform/field/Landscape.h"
#include "platform/ui/Ink.h"

namespace {

// Colours each corner by its height between the lowest and highest point, and lets the painter
// blend between them. The outline may have at most 12 points, the size of the local colour array;
// the longest one here has 7.
void DrawGradientPolygon(Painter& painter, std::span<const glm::vec2> outline, const Color& topColor,
                         const Color& bottomColor) {
    float maxY = -1e9f, minY = 1e9f;
    for (const glm::vec2& point : outline) maxY = std::max(maxY, point.y), minY = std::min(minY, point.y);
    std::array<Color, 12> colors;
    // With corners between 0 and 2 m, one at 0.5 m gets a quarter of the top colour. The lower
    // limit of 0.001 prevents a division by zero when all points are at one height; they then get
    // the bottom colour.
    for (size_t i = 0; i < outline.size(); ++i)
        colors[i] = Color::Mix(bottomColor, topColor, (outline[i].y - minY) / std::max(maxY - minY, 0.001f));
    painter.Fan(outline, std::span(colors.data(), outline.size()));
}

// A flame: wide at the bottom, with its tip bent by the wind.
void DrawFlameTongue(Painter& painter, glm::vec2 basePoint, float width, float height, float tipOffset,
                     const Color& topColor, const Color& bottomColor) {
    // The tip moves by the whole offset, the left shoulder by 0.4 of it and the right one by 0.2,
    // while the points near the ground stay put. So the flame bends but remains rooted at its
    // base.
    const std::array<glm::vec2, 7> outline = {{basePoint + glm::vec2(0, height * 0.1f),
                                               basePoint + glm::vec2(-width * 0.35f, 0),
                                               basePoint + glm::vec2(-width * 0.5f, height * 0.28f),
                                               basePoint + glm::vec2(-width * 0.2f + tipOffset * 0.4f, height * 0.62f),
                                               basePoint + glm::vec2(tipOffset, height),
                                               basePoint + glm::vec2(width * 0.42f + tipOffset * 0.2f, height * 0.36f),
                                               basePoint + glm::vec2(width * 0.35f, 0)}};
    DrawGradientPolygon(painter, outline, topColor, bottomColor);
}

}  // namespace

void Props::DrawPalisade(Painter& painter, float width, Color woodColor, int variation) {
    constexpr float Step = 0.62f;
    // Stakes start at the left edge and stop before the right one: a width of 2 gives four, at -1,
    // -0.38, 0.24 and 0.86. A width of zero gives none.
    for (int i = 0; static_cast<float>(i) * Step < width; ++i) {
        const float x = static_cast<float>(i) * Step - width / 2;
        const float height = 2.5f + 0.9f * Ink::SeededRandom(variation, i);
        // The seed `variation + 1` draws other numbers than the height does, so that the lean of a
        // stake isn't tied to its length.
        const float tipOffset = 0.25f * (Ink::SeededRandom(variation + 1, i) - 0.5f);
        painter.Line({x, 0}, {x + tipOffset, height}, 0.3f, 0.06f, woodColor);
    }
    // The crossbar comes after the stakes so that it lies over them.
    painter.Line({-width / 2, 1.2f}, {width / 2, 1.25f}, 0.16f, 0.16f, woodColor);
}

void Props::DrawWatchTower(Painter& painter, float height, Color woodColor) {
    // Everything except the thickness of the beams scales with the height: a tower of 10 m has its
    // platform at 6 m and its eaves at 8.2 m.
    const float halfWidth = height * 0.16f, platformY = height * 0.6f, roofY = height * 0.82f;
    for (float side : {-1.0f, 1.0f}) {
        painter.Line({side * halfWidth * 1.3f, 0}, {side * halfWidth * 0.85f, roofY}, 0.24f, 0.2f, woodColor);
        // Each brace ends on the opposite side, so the two passes of the loop form a cross between
        // the legs.
        painter.Line({side * halfWidth * 1.2f, height * 0.08f}, {-side * halfWidth, platformY}, 0.12f, 0.12f,
                     woodColor);
    }
    painter.Box({0, platformY}, {halfWidth * 2.5f, height * 0.03f}, 0, woodColor);
    // Boxes are placed by their centre. At a height of 10 m this parapet reaches from 6.25 to 7.15
    // m, just above the platform's upper edge at 6.15 m.
    painter.Box({0, platformY + height * 0.07f}, {halfWidth * 2.4f, height * 0.09f}, 0, woodColor.Faded(0.85f));
    const std::array<glm::vec2, 4> roofOutline = {{{0, height},
                                                   {halfWidth * 1.7f, roofY - height * 0.01f},
                                                   {0, roofY + height * 0.02f},
                                                   {-halfWidth * 1.7f, roofY - height * 0.01f}}};
    DrawGradientPolygon(painter, roofOutline, woodColor, woodColor);
}

void Props::DrawBanner(Painter& painter, float height, Color clothColor, Color poleColor, float time) {
    painter.Line({0, 0}, {0, height}, 0.14f, 0.1f, poleColor);
    const float length = height * 0.42f, clothHeight = height * 0.24f;
    // The factor lengthFraction keeps the cloth still at the pole and lets it swing most at the
    // free end. Because the phase falls along the length, the waves run away from the pole.
    const auto waveOffset = [&](float lengthFraction) {
        return clothHeight * 0.16f * lengthFraction * std::sin(time * 4 - lengthFraction * 4);
    };
    glm::vec2 upperPoint(0, height * 0.98f), lowerPoint(0, height * 0.98f - clothHeight);
    constexpr int SegmentCount = 5;
    for (int i = 1; i <= SegmentCount; ++i) {
        const float lengthFraction = static_cast<float>(i) / SegmentCount;
        // The last segment is torn by a fixed 0.35: at a height of 10 m its lower corner is drawn
        // back by 0.59 m, and the end is 1.56 m high instead of 2.4 m. The other segments get only
        // small notches.
        const float tornFraction = i == SegmentCount ? 0.35f : 0.08f * Ink::SeededRandom(5, i);
        const glm::vec2 nextUpperPoint(
            length * lengthFraction, height * 0.98f + waveOffset(lengthFraction) - clothHeight * 0.1f * lengthFraction);
        const glm::vec2 nextLowerPoint =
            nextUpperPoint - glm::vec2(length * tornFraction * 0.4f, clothHeight * (1 - tornFraction));
        // Uses the same phase as waveOffset, so the dark folds travel with the waves. The share of
        // black ranges from 0 to 0.28.
        const Color segmentColor =
            Color::Mix(clothColor, Ink::Black, 0.14f * (1 + std::sin(time * 4 - lengthFraction * 4)));
        painter.Fan(std::array{upperPoint, nextUpperPoint, nextLowerPoint, lowerPoint},
                    std::array{clothColor, segmentColor, segmentColor, clothColor});
        // The next segment starts at this one's end points, which keeps the cloth free of gaps.
        upperPoint = nextUpperPoint, lowerPoint = nextLowerPoint;
    }
}

void Props::DrawTent(Painter& painter, float width, Color clothColor, Color shadowColor) {
    const float height = width * 0.62f;
    const std::array<glm::vec2, 4> litSideOutline = {
        {{-width * 0.08f, height}, {-width / 2, 0}, {0, 0}, {width * 0.1f, height * 0.5f}}};
    // Shares the peak with the lit side, and starts slightly left of the middle at the ground so
    // that the two sides overlap there.
    const std::array<glm::vec2, 4> darkSideOutline = {
        {{-width * 0.08f, height}, {width * 0.2f, height * 0.42f}, {width / 2, 0}, {-width * 0.02f, 0}}};
    DrawGradientPolygon(painter, litSideOutline, clothColor, Color::Mix(clothColor, shadowColor, 0.4f));
    DrawGradientPolygon(painter, darkSideOutline, Color::Mix(clothColor, shadowColor, 0.6f), shadowColor);
    const std::array<glm::vec2, 3> doorOutline = {
        {{-width * 0.1f, height * 0.62f}, {-width * 0.22f, 0}, {-width * 0.06f, 0}}};
    DrawGradientPolygon(painter, doorOutline, shadowColor, Ink::Black);
}

void Props::DrawFlame(Painter& painter, float height, float time, int variation) {
    constexpr Color Red = Color::Bytes(196, 52, 30), Orange = Color::Bytes(240, 132, 44),
                    Yellow = Color::Bytes(255, 216, 128);
    // The glow comes first, behind the tongues, and fades to nothing at its rim.
    painter.Ellipse({0, height * 0.35f}, {height * 1.3f, height * 1.1f}, Orange.WithAlpha(0.4f), Orange.WithAlpha(0));
    for (int i = 0; i < 3; ++i) {
        // The random number changes both the speed and the phase, so the three tongues don't
        // flicker in step.
        const float tongueVariation = Ink::SeededRandom(variation, i),
                    flicker = std::sin(time * (5 + 3 * tongueVariation) + 9 * tongueVariation);
        // The middle tongue has the full height, the outer ones 0.62 of it. For a height of 2 m
        // the middle one varies between 1.72 and 2.28 m, and its tip bends by 0 to 0.4 m; the bend
        // is never negative, so the wind seems to come from one side.
        const float tongueHeight = height * (i == 1 ? 1 : 0.62f) * (1 + 0.14f * flicker),
                    tongueBend = height * 0.1f * (flicker + 1);
        const glm::vec2 basePoint(height * 0.3f * (static_cast<float>(i) - 1), 0);
        DrawFlameTongue(painter, basePoint, height * 0.46f, tongueHeight, tongueBend, Red.Faded(0.9f), Orange);
        // The inner tongue reuses the flicker of the outer one at a smaller size, so both move
        // together.
        DrawFlameTongue(painter, basePoint, height * 0.24f, tongueHeight * 0.55f, tongueBend * 0.5f, Orange, Yellow);
    }
}

void Props::DrawBrazier(Painter& painter, float height, float time, int variation) {
    const Color ironColor = Color::Bytes(38, 32, 34);
    for (float side : {-1.0f, 0.0f, 1.0f})
        painter.Line({side * height * 0.26f, 0}, {side * height * 0.1f, height * 0.6f}, height * 0.05f, height * 0.05f,
                     ironColor);
    // Lifts the flame's origin to a height inside the bowl, which spans 0.54 to 0.74 of the
    // height. The bowl is painted afterwards to hide the flame's base, and needs the Pop first
    // because its points are measured from the ground.
    painter.Push({0, height * 0.68f}, 0, glm::vec2(1));
    DrawFlame(painter, height * 0.75f, time, variation);
    painter.Pop();
    const std::array<glm::vec2, 4> bowlOutline = {{{-height * 0.3f, height * 0.74f},
                                                   {height * 0.3f, height * 0.74f},
                                                   {height * 0.17f, height * 0.54f},
                                                   {-height * 0.17f, height * 0.54f}}};
    DrawGradientPolygon(painter, bowlOutline, Color::Mix(ironColor, Ink::Red, 0.35f), ironColor);
}

void Props::DrawShip(Painter& painter, float length, Color hullColor, Color sailColor, float time, int variation) {
    // The whole ship bobs and rolls in this frame until the Pop at the end. Here `variation` only
    // shifts the phase, so that ships next to each other don't move in unison; the different rates
    // keep bobbing and rolling from repeating together.
    painter.Push({0, 0.1f * std::sin(time + static_cast<float>(variation))},
                 1.2f * std::sin(time * 0.8f + static_cast<float>(variation)), glm::vec2(1));
    const float halfLength = length / 2, deckHeight = length * 0.13f;
    // Two masts, each with a ribbed sail that is curved by the wind.
    for (float mastOffset : {-0.2f, 0.24f}) {
        const float mastHeight = length * (mastOffset < 0 ? 0.85f : 0.66f),
                    sailWidth = length * (mastOffset < 0 ? 0.2f : 0.15f);
        const float x = mastOffset * length;
        painter.Line({x, deckHeight}, {x, mastHeight * 1.06f}, 0.22f, 0.14f, hullColor);
        constexpr int RibCount = 5;
        for (int i = 0; i < RibCount; ++i) {
            // Edge point for a rib, from 0 at the top of the sail to RibCount at its foot. The
            // sine makes the sail bulge below the middle: a sailWidth of 4 gives 2.5 at the top,
            // about 4.5 at rib 3 and 3.8 at the foot. Adjacent panels share these points and
            // therefore join.
            const auto sailEdgeAt = [&](int ribIndex) {
                const float heightFraction = static_cast<float>(ribIndex) / RibCount;
                return glm::vec2(sailWidth * (0.62f + 0.5f * std::sin(heightFraction * 2.4f)),
                                 mastHeight - (mastHeight - deckHeight * 1.7f) * heightFraction);
            };
            const glm::vec2 upperEdgePoint = sailEdgeAt(i), lowerEdgePoint = sailEdgeAt(i + 1);
            painter.Fan(std::array{glm::vec2(x - upperEdgePoint.x * 0.6f, upperEdgePoint.y),
                                   glm::vec2(x + upperEdgePoint.x, upperEdgePoint.y + 0.1f),
                                   glm::vec2(x + lowerEdgePoint.x, lowerEdgePoint.y + 0.1f),
                                   glm::vec2(x - lowerEdgePoint.x * 0.6f, lowerEdgePoint.y)},
                        std::array{sailColor, Color::Mix(sailColor, hullColor, 0.3f),
                                   Color::Mix(sailColor, hullColor, 0.42f), Color::Mix(sailColor, hullColor, 0.1f)});
            painter.Line({x - upperEdgePoint.x * 0.6f, upperEdgePoint.y},
                         {x + upperEdgePoint.x, upperEdgePoint.y + 0.1f}, 0.1f, 0.1f, hullColor.Faded(0.8f));
        }
    }
    // Begins at the middle of the keel and leaves out the lower corner at the right end, which the
    // triangle after it fills in.
    const std::array<glm::vec2, 6> hullOutline = {{{0, 0},
                                                   {-halfLength * 0.78f, 0},
                                                   {-halfLength * 1.05f, deckHeight * 1.6f},
                                                   {-halfLength * 0.7f, deckHeight},
                                                   {halfLength * 0.74f, deckHeight},
                                                   {halfLength, deckHeight * 1.9f}}};
    DrawGradientPolygon(painter, hullOutline, Color::Mix(hullColor, sailColor, 0.14f), hullColor);
    painter.Fan(std::array{glm::vec2(0, 0), glm::vec2(halfLength, deckHeight * 1.9f), glm::vec2(halfLength * 0.8f, 0)},
                std::array{hullColor, hullColor, hullColor});
    // The cabin's lower edge is at 0.95 of the deck height, slightly inside the hull, so no gap
    // shows beneath it.
    painter.Box({halfLength * 0.5f, deckHeight * 1.5f}, {length * 0.2f, deckHeight * 1.1f}, 0,
                Color::Mix(hullColor, sailColor, 0.25f), hullColor);
    const Color lampColor = Color::Bytes(255, 196, 110);
    painter.Ellipse({halfLength * 0.9f, deckHeight * 2.5f}, glm::vec2(length * 0.09f), lampColor.WithAlpha(0.7f),
                    lampColor.WithAlpha(0));
    painter.Ellipse({halfLength * 0.9f, deckHeight * 2.5f}, glm::vec2(length * 0.014f), lampColor, lampColor);
    painter.Pop();
}

void Props::DrawWall(Painter& painter, float width, float height, Color stoneColor) {
    const Color bottomColor = Color::Mix(stoneColor, Ink::Black, 0.3f),
                jointColor = Color::Mix(stoneColor, Ink::Black, 0.5f);
    painter.Box({0, height / 2}, {width, height}, 0, stoneColor, bottomColor);
    constexpr float Step = 2.2f;
    // Starting half a step from the edge centres the battlements when the width is a multiple of
    // Step: 11 m gives five, at -4.4, -2.2, 0, 2.2 and 4.4. Each reaches 0.05 m down into the wall
    // to hide the seam.
    for (float x = -width / 2 + Step / 2; x < width / 2; x += Step)
        painter.Box({x, height + 0.45f}, {Step * 0.58f, 1}, 0, stoneColor);
    painter.Box({0, height - 0.3f}, {width, 0.22f}, 0, jointColor.Faded(0.6f));
    // Thin dark lines that suggest courses of stone.
    for (int i = 0; i < static_cast<int>(width / 3); ++i) {
        const glm::vec2 position(width * (Ink::SeededRandom(3, i) - 0.5f), height * 0.9f * Ink::SeededRandom(4, i));
        // Cuts the line off at the wall's right edge: on a wall 10 m wide, a line that starts at 4
        // is at most 1 m long.
        const float jointLength = std::min(1 + 2 * Ink::SeededRandom(5, i), width / 2 - position.x);
        painter.Line(position, position + glm::vec2(jointLength, 0), 0.06f, 0.02f, jointColor.Faded(0.45f));
    }
}
