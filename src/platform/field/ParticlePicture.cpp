/*
 * Draws single frames of particle effects from lines, ellipses, rings and fans. StyleOf() maps a
 * look to a drawing method and a layer; the method derives its frame from progress, taken to run
 * from 0 to 1, and from the sizes, colour and opacity that the picture holds. No particle is
 * stored: random numbers are looked up by a fixed seed and the particle's index, which is what
 * keeps its path steady from frame to frame. DrawStream() works without a picture and gets
 * everything as parameters.
 */
#include "platform/field/ParticlePicture.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/base/Numbers.h"
#include "platform/ui/Ink.h"

namespace {

glm::vec2 DirectionOf(float angle) {
    return {std::cos(angle), std::sin(angle)};
}

// Draws a five-pointed star with radius 1.
void DrawStar(Painter& painter, const Color& color) {
    for (int tipIndex = 0; tipIndex < 5; ++tipIndex) {
        // Tips are 72 degrees apart, starting at the top. Each is a kite between the centre and
        // two inner corners, 36 degrees to its sides, that it shares with its neighbours.
        const float angle = Pi * (0.5f + 0.4f * static_cast<float>(tipIndex));
        painter.Fan(std::array{DirectionOf(angle), DirectionOf(angle + 0.2f * Pi) * 0.42f, glm::vec2(0),
                               DirectionOf(angle - 0.2f * Pi) * 0.42f},
                    std::array{color, color, color, color});
    }
}

}  // namespace

// Sweep, Beam and Stream have no method, so the caller must test for null before calling it.
// Without a default case, a compiler can warn when a new look is missing here.
ParticlePicture::Style ParticlePicture::StyleOf(Particles::Look look) {
    using Look = Particles::Look;
    switch (look) {
        case Look::Splash: return {&ParticlePicture::DrawSplash, DrawLayer::Behind};
        case Look::Pearl: return {&ParticlePicture::DrawPearl};
        case Look::Spatter: return {&ParticlePicture::DrawSpatter, DrawLayer::AtRim};
        case Look::Gather: return {&ParticlePicture::DrawGatheringStrokes, DrawLayer::AtRim};
        case Look::Rings: return {&ParticlePicture::DrawGroundRings, DrawLayer::Behind};
        case Look::Eruption: return {&ParticlePicture::DrawEruption, DrawLayer::Behind};
        case Look::Sweep: return {nullptr, DrawLayer::Behind};
        case Look::Shout: return {&ParticlePicture::DrawShout, DrawLayer::AtRim};
        case Look::Rise: return {&ParticlePicture::DrawRisingDrops, DrawLayer::AtRim};
        case Look::Sink: return {&ParticlePicture::DrawSinkingDrops, DrawLayer::AtRim};
        case Look::Burst: return {&ParticlePicture::DrawBurst};
        case Look::Beam: return {nullptr, DrawLayer::Behind};
        case Look::Stream: return {nullptr, DrawLayer::Behind};
        case Look::Dust: return {&ParticlePicture::DrawDust, DrawLayer::AtRim};
        case Look::Flames: return {&ParticlePicture::DrawFlames, DrawLayer::AtRim};
        case Look::Arrow: return {&ParticlePicture::DrawArrow};
        case Look::Slash: return {&ParticlePicture::DrawSlash, DrawLayer::AtRim};
        case Look::Comet: return {&ParticlePicture::DrawComet};
        case Look::Stars: return {&ParticlePicture::DrawCirclingStars, DrawLayer::OnBody};
        case Look::Ball: return {&ParticlePicture::DrawGlowingBall, DrawLayer::OnBody};
        case Look::Shell: return {&ParticlePicture::DrawSphere, DrawLayer::OnBody};
        case Look::Bars: return {&ParticlePicture::DrawBars, DrawLayer::OnBody};
        case Look::Block: return {&ParticlePicture::DrawIceBlock, DrawLayer::OnBody};
        case Look::Paper: return {&ParticlePicture::DrawPaperCharm, DrawLayer::OnBody};
    }
    return {nullptr};
}

void ParticlePicture::DrawSplash() const {
    for (int i = 0; i < 14; ++i) {
        // The square root makes drops shoot out and then slow down: after a quarter of the time
        // they have gone half the way. The squared term below pulls them down like gravity.
        const float distance = radius * (0.6f + 1.1f * Ink::SeededRandom(1, i)) * std::sqrt(progress);
        const glm::vec2 position = DirectionOf(2 * Pi * Ink::SeededRandom(2, i)) * distance -
                                   glm::vec2(0, radius * progress * progress * 0.6f);
        const float dropRadius = radius * (0.06f + 0.17f * Ink::SeededRandom(3, i)) * (1 - 0.6f * progress);
        painter.Ellipse(position, glm::vec2(dropRadius), tint.Faded(0.85f * opacity), tint.Faded(0.6f * opacity));
    }
}

void ParticlePicture::DrawPearl() const {
    // Painted from the outside in, each shape on top of the one before: glow, red rim, ball and
    // highlight.
    painter.Ellipse({0, 0}, glm::vec2(2 * radius), tint, tint.WithAlpha(0));
    painter.Ellipse({0, 0}, glm::vec2(1.1f * radius), Fading(Ink::Red), Fading(Ink::Red));
    painter.Ellipse({0, 0}, glm::vec2(radius), Fading(Color::Bytes(255, 236, 180)), Fading(Color::Bytes(226, 120, 48)));
    painter.Ellipse(glm::vec2(-0.3f, 0.35f) * radius, glm::vec2(0.35f * radius), Fading(Ink::Paper),
                    Ink::Paper.WithAlpha(0));
}

void ParticlePicture::DrawSpatter() const {
    const float flashOpacity = std::max(0.0f, 1 - 2.5f * progress);
    painter.Ring(faceCenter, glm::vec2(faceRadius * 1.08f), faceRadius * 0.2f, tint.Faded(0.8f * flashOpacity));
    for (int i = 0; i < 16; ++i) {
        const float distance = faceRadius + radius * (0.1f + 1.1f * Ink::SeededRandom(1, i)) * std::sqrt(progress);
        // One drop per sixteenth of the circle, at a random angle within it, avoids large gaps.
        // Drops start at the rim of the face, not at its centre.
        const glm::vec2 position =
            faceCenter + DirectionOf(2 * Pi * (static_cast<float>(i) + Ink::SeededRandom(2, i)) / 16) * distance -
            glm::vec2(0, radius * progress * progress * 0.6f);
        const float dropRadius = radius * (0.06f + 0.15f * Ink::SeededRandom(3, i)) * (1 - 0.6f * progress);
        painter.Ellipse(position, glm::vec2(dropRadius), tint.Faded(0.85f * opacity), tint.Faded(0.6f * opacity));
    }
}

void ParticlePicture::DrawGatheringStrokes() const {
    for (int i = 0; i < 14; ++i) {
        // Random delays let strokes start at a progress between 0 and 1/3, and the clamp holds
        // those that have arrived. With a random number of 1, a progress of 0.5 gives 0.25.
        const float strokeProgress = std::clamp(1.5f * progress - 0.5f * Ink::SeededRandom(1, i), 0.0f, 1.0f);
        const glm::vec2 direction = DirectionOf(2 * Pi * (static_cast<float>(i) + Ink::SeededRandom(2, i)) / 14);
        // Squaring speeds the strokes up as they close in, from 2.1 face radii to 1.05, just
        // outside the face.
        const float distance = faceRadius * (2.1f - 1.05f * strokeProgress * strokeProgress);
        const float width = faceRadius * 0.12f * Ink::RiseAndFall(strokeProgress);
        painter.Line(faceCenter + direction * distance, faceCenter + direction * (distance + 0.45f * faceRadius), width,
                     0, tint.Faded(0.9f));
    }
}

void ParticlePicture::DrawGroundRings() const {
    for (int i = 0; i < 3; ++i) {
        float ringProgress = progress * (isLooping ? 1 : 1.4f) - i * (isLooping ? 1 / 3.0f : 0.2f);
        if (isLooping) ringProgress -= std::floor(ringProgress);
        if (ringProgress <= 0 || ringProgress >= 1) continue;
        painter.Ring({0, 0}, glm::vec2(radius, radius * 0.34f) * ringProgress,
                     radius * 0.07f * (1 - ringProgress) * std::min(1.0f, ringProgress * 4),
                     tint.Faded(0.8f * (1 - ringProgress)));
    }
}

// Starts with the ground rings and flattens its own shapes by the same 0.34. The square root
// brings the jets to their halfway point after a quarter of the time, so that they shoot up fast
// and sink slowly.
void ParticlePicture::DrawEruption() const {
    DrawGroundRings();
    const glm::vec2 groundRadii(radius, radius * 0.34f);
    painter.Ellipse({0, 0}, groundRadii, tint.Faded(0.45f * opacity), tint.WithAlpha(0));
    for (int i = 0; i < 18; ++i) {
        const glm::vec2 direction = DirectionOf(2 * Pi * (static_cast<float>(i) + 0.6f * Ink::SeededRandom(1, i)) / 18);
        const glm::vec2 foot = direction * groundRadii * (0.3f + 0.6f * std::sqrt(progress));
        const float height = radius * (0.3f + 0.3f * Ink::SeededRandom(2, i)) * Ink::RiseAndFall(std::sqrt(progress));
        painter.Line(foot, foot + glm::vec2(0.5f * direction.x, 1) * height, radius * 0.12f * opacity, 0,
                     tint.Faded(opacity));
    }
}

void ParticlePicture::DrawShout() const {
    for (int i = 0; i < 3; ++i) {
        // Each arc starts later than the one before, and the third ends exactly at progress 1, as
        // 1.5 - 2 * 0.25 = 1.
        const float arcProgress = 1.5f * progress - 0.25f * static_cast<float>(i);
        if (arcProgress <= 0 || arcProgress >= 1) continue;
        const float arcRadius = faceRadius * (1.2f + 1.3f * arcProgress);
        constexpr int SegmentCount = 8;
        const float width = faceRadius * 0.16f * Ink::RiseAndFall(arcProgress);
        for (const float side : {-1.0f, 1.0f}) {
            const auto pointAt = [&](int segment) {
                // Runs from -54 to 54 degrees; side mirrors the arc to the left of the face.
                const float angle = 0.9f * (static_cast<float>(segment) / SegmentCount - 0.5f) * Pi / 1.5f;
                return faceCenter + glm::vec2(side, 1) * DirectionOf(angle) * arcRadius;
            };
            for (int segment = 0; segment < SegmentCount; ++segment)
                painter.Line(pointAt(segment), pointAt(segment + 1), width, width, tint.Faded(1 - arcProgress));
        }
    }
}

// Draws glowing drops that move up or down to the left and right of the body, each with a tail behind it.
void ParticlePicture::DrawMovingDrops(int direction) const {
    // direction has to be 1 or -1, since it also serves as a factor for the drop's tip and tail.
    constexpr int DropCount = 12;
    for (int i = 0; i < DropCount; ++i) {
        // Keeps the fractional part, so that drops are spread along the path and a progress that
        // jumps from 1 back to 0 doesn't show.
        const float dropProgress = progress + Ink::SeededRandom(1, i) - std::floor(progress + Ink::SeededRandom(1, i));
        const float sideDistance = faceRadius * (1.02f + 0.36f * Ink::SeededRandom(2, i)),
                    height = direction > 0 ? dropProgress : 1 - dropProgress;
        const glm::vec2 position(i % 2 ? sideDistance : -sideDistance,
                                 faceCenter.y + faceRadius * (2.4f * height - 1.1f));
        const float dropRadius =
            faceRadius * (0.07f + 0.05f * Ink::SeededRandom(3, i)) * std::min(1.0f, 3 * Ink::RiseAndFall(dropProgress));
        const glm::vec2 top = position + glm::vec2(0, direction * dropRadius),
                        tailEnd = position - glm::vec2(0, direction * 6 * dropRadius);
        // The wider pale line comes first and remains visible as a rim around the coloured tail.
        painter.Line(top, tailEnd, 3 * dropRadius, 0, Fading(Ink::Paper).Faded(0.7f * opacity));
        painter.Line(position, tailEnd, 1.8f * dropRadius, 0, tint.Faded(opacity));
        painter.Ellipse(position, glm::vec2(dropRadius), tint.Faded(opacity), tint.Faded(opacity));
    }
}

void ParticlePicture::DrawBurst() const {
    painter.Ellipse({0, 0}, glm::vec2(radius * (0.4f + 0.8f * progress)), tint.Faded(0.35f * opacity),
                    tint.WithAlpha(0));
    for (int i = 0; i < 11; ++i) {
        const glm::vec2 direction = DirectionOf(2 * Pi * (i + 0.6f * Ink::SeededRandom(1, i)) / 11);
        // Both ends of a ray scale with this length, so it moves outwards while it grows.
        const float rayLength = radius * (0.8f + 0.9f * Ink::SeededRandom(2, i)) * std::sqrt(progress);
        painter.Line(direction * rayLength * 0.45f, direction * rayLength, radius * 0.16f * opacity, 0,
                     tint.Faded(opacity));
    }
}

void ParticlePicture::DrawDust() const {
    for (int i = 0; i < 7; ++i) {
        // Puffs are at different stages at the same time. Each rises, widens and has become
        // transparent when it starts again at the ground.
        const float puffProgress = progress + Ink::SeededRandom(1, i) - std::floor(progress + Ink::SeededRandom(1, i));
        const glm::vec2 position((Ink::SeededRandom(2, i) - 0.5f) * size * (0.7f + 0.5f * puffProgress),
                                 radius * 0.3f * puffProgress);
        painter.Ellipse(position, glm::vec2(radius * (0.2f + 0.3f * puffProgress)),
                        tint.Faded(0.5f * (1 - puffProgress)), tint.WithAlpha(0));
    }
}

void ParticlePicture::DrawFlames() const {
    for (int i = 0; i < 20; ++i) {
        // Four flickers per cycle. The factor must stay a whole number, or the flames would jump
        // when progress starts again from 0.
        const float flameProgress =
            4 * progress + Ink::SeededRandom(1, i) - std::floor(4 * progress + Ink::SeededRandom(1, i));
        const float height =
            radius * (0.35f + 0.5f * Ink::SeededRandom(3, i)) * (0.7f + 0.3f * Ink::RiseAndFall(flameProgress));
        const glm::vec2 basePoint((Ink::SeededRandom(2, i) - 0.5f) * size, 0);
        const glm::vec2 flameTip = basePoint + glm::vec2(0.25f * (flameProgress - 0.5f) * height, height);
        painter.Line(basePoint, flameTip, radius * 0.2f, 0, tint.Faded(0.85f * opacity));
        painter.Line(basePoint, glm::mix(basePoint, flameTip, 0.6f), radius * 0.1f, 0,
                     Ink::Gold.WithAlpha(0.9f * opacity));
    }
}

void ParticlePicture::DrawArrow() const {
    // One full sine wave per cycle, so the arrow bobs between 1.35 and 1.55 times size and loops
    // without a jump.
    const float y = size * (1.45f + 0.1f * std::sin(2 * Pi * progress));
    const float arrowheadLength = radius * 0.34f;
    painter.Line({-arrowheadLength, y + arrowheadLength}, {0, y}, arrowheadLength * 0.5f, arrowheadLength * 0.4f, tint);
    painter.Line({arrowheadLength, y + arrowheadLength}, {0, y}, arrowheadLength * 0.5f, arrowheadLength * 0.4f, tint);
}

// The crescent lies at the back of the body that is hit, where the attacker's piece doesn't cover it.
void ParticlePicture::DrawSlash() const {
    // The front edge of the slash moves quickly, and the trail fades out behind it.
    const float frontFraction = std::min(progress * 3, 1.0f), tailFraction = std::max(0.0f, progress * 1.6f - 0.6f);
    constexpr int SegmentCount = 12;
    const auto drawCrescent = [&](float innerRadius, float thickness, const Color& crescentColor) {
        const auto pointAt = [&](int i, float thicknessFraction) {
            // At progress 0.5, the front has arrived at 1 and the tail is at 0.2, so the crescent
            // covers the last 80 % of the arc. At 1 the tail has caught up and nothing is left.
            const float segmentFraction = static_cast<float>(i) / SegmentCount,
                        arcFraction = glm::mix(tailFraction, frontFraction, segmentFraction);
            // The arc runs from 112 degrees, above the face, down to -95 degrees, below it. The
            // thickness depends on the place within the visible part, so that both ends stay
            // pointed while it shrinks.
            return faceCenter + glm::vec2(-facingSign, 1) * DirectionOf(Pi * (0.62f - 1.15f * arcFraction)) *
                                    faceRadius *
                                    (innerRadius + thickness * thicknessFraction * Ink::RiseAndFall(segmentFraction));
        };
        for (int i = 0; i < SegmentCount; ++i)
            painter.Fan(std::array{pointAt(i, 0), pointAt(i + 1, 0), pointAt(i + 1, 1), pointAt(i, 1)},
                        std::array{crescentColor, crescentColor, crescentColor, crescentColor});
    };
    // At full thickness the tinted crescent spans 0.96 to 1.46 face radii and the pale one 1 to
    // 1.38, so the tint frames it on both edges.
    drawCrescent(0.96f, 0.5f, tint.Faded(0.7f * opacity));
    drawCrescent(1, 0.38f, Color::Bytes(255, 253, 246).WithAlpha(opacity));
}

void ParticlePicture::DrawComet() const {
    const glm::vec2 startPosition(-2.2f * size * facingSign, 3.2f * size), endPosition(0, 0.25f * size);
    // size must not be 0: start and end would coincide, and normalize() would divide by zero.
    const glm::vec2 headPosition = glm::mix(startPosition, endPosition, progress),
                    trailDirection = glm::normalize(startPosition - endPosition);
    const Color emberColor = Color::Bytes(206, 82, 30), coreColor = Color::Bytes(255, 246, 214);
    painter.Line(headPosition, headPosition + trailDirection * size * 1.3f, radius * 0.5f, 0, emberColor.Faded(0.75f));
    painter.Line(headPosition, headPosition + trailDirection * size, radius * 0.3f, 0, tint);
    painter.Line(headPosition, headPosition + trailDirection * size * 0.6f, radius * 0.12f, 0, coreColor);
    painter.Ellipse(headPosition, glm::vec2(radius * 0.6f), tint.Faded(0.8f), emberColor.WithAlpha(0));
    for (const auto& [scale, color] : {std::pair(0.44f, emberColor), std::pair(0.34f, coreColor)}) {
        // DrawStar() draws at radius 1, so the pushed scale sets the size. The star turns by 300
        // degrees during the flight.
        painter.Push(headPosition, 300 * progress * -facingSign, glm::vec2(radius * scale));
        DrawStar(painter, color);
        painter.Pop();
    }
}

void ParticlePicture::DrawCirclingStars() const {
    for (int i = 0; i < 3; ++i) {
        // One cycle is one full turn, so the loop has no seam. On the upper, far half of the flat
        // ellipse the sine is positive and stars shrink to as little as 0.15 radii; on the near
        // half they grow to 0.25.
        const float angle = 2 * Pi * (progress + static_cast<float>(i) / 3);
        painter.Push({std::cos(angle) * radius * 0.75f, size * 1.02f + std::sin(angle) * radius * 0.2f},
                     20 * std::sin(angle), glm::vec2(radius * (0.2f - 0.05f * std::sin(angle))));
        DrawStar(painter, tint);
        painter.Pop();
    }
}

void ParticlePicture::DrawGlowingBall() const {
    const glm::vec2 position(0, size * 1.05f);
    painter.Ellipse(position, glm::vec2(radius * (0.36f + 0.08f * Ink::RiseAndFall(progress))), tint.Faded(0.7f),
                    tint.WithAlpha(0));
    painter.Ellipse(position, glm::vec2(radius * 0.17f), tint, tint);
}

void ParticlePicture::DrawSphere() const {
    const glm::vec2 center(0, size * 0.5f), radii(radius * (1.12f + 0.05f * Ink::RiseAndFall(progress)));
    // Almost clear in the middle and denser at the rim, so that the body stays visible inside.
    painter.Ellipse(center, radii, tint.Faded(0.05f), tint.Faded(0.4f));
    painter.Ring(center, radii, radius * 0.08f, tint.Faded(0.9f));
}

// The bars are interrupted in front of the face.
void ParticlePicture::DrawBars() const {
    // The pale bars are drawn before the coloured ones, so that no pale edge cuts through a
    // coloured bar where they cross.
    for (const auto& [barColor, width] : {std::pair(Fading(Ink::Paper), 0.17f), std::pair(tint, 0.1f)}) {
        const float barWidth = radius * width;
        for (int i = -2; i <= 2; ++i) {
            // The gap is a circle around the middle of the body. The central bar is open for 0.72
            // radii up and down; the outermost ones, at 0.9 radii, miss the circle, so max()
            // avoids the root of a negative number and their halves meet.
            const float x = radius * 0.45f * static_cast<float>(i), freeRadius = radius * 0.72f,
                        freeHalfHeight = std::sqrt(std::max(0.0f, freeRadius * freeRadius - x * x));
            painter.Line({x, 0}, {x, size / 2 - freeHalfHeight}, barWidth, barWidth, barColor);
            painter.Line({x, size / 2 + freeHalfHeight}, {x, size}, barWidth, barWidth, barColor);
        }
        for (const float y : {0.04f, 0.96f})
            painter.Line({-radius, size * y}, {radius, size * y}, barWidth, barWidth, barColor);
    }
}

void ParticlePicture::DrawIceBlock() const {
    // Corners of the crystal; its facets meet slightly above the centre, where the ice is clear.
    constexpr std::array outline = {glm::vec2(-0.85f, -1.0f), glm::vec2(0.9f, -1.0f), glm::vec2(1.15f, -0.1f),
                                    glm::vec2(0.7f, 0.85f),   glm::vec2(-0.1f, 1.2f), glm::vec2(-0.8f, 0.8f),
                                    glm::vec2(-1.15f, 0.0f)};
    const glm::vec2 innerVertex(0.15f, 0.3f);
    painter.Push({0, size * 0.5f}, 0, glm::vec2(radius));
    for (size_t i = 0; i < outline.size(); ++i) {
        // The modulo closes the outline. As it has seven corners, the colours can't alternate all
        // the way around: facets 6 and 0 are both pale.
        const glm::vec2 from = outline[i], to = outline[(i + 1) % outline.size()];
        const Color facetColor = i % 2 ? tint : Fading(Ink::Paper), rimColor = facetColor.Faded(0.8f);
        painter.Fan(std::array{innerVertex, from, to}, std::array{facetColor.WithAlpha(0), rimColor, rimColor});
        painter.Line(from, to, 0.06f, 0.06f, tint);
    }
    painter.Pop();
}

void ParticlePicture::DrawPaperCharm() const {
    // Hangs at the back of the body and swings by 4 degrees to each side, once per cycle.
    painter.Push({0.86f * radius * -facingSign, size * 0.4f}, 4 * std::sin(2 * Pi * progress),
                 glm::vec2(0.8f * radius));
    const Color paperColor = Fading(Color::Bytes(238, 204, 110));
    painter.Fan(std::array{glm::vec2(-0.27f, -0.75f), glm::vec2(0.27f, -0.75f), glm::vec2(0.27f, 0.8f),
                           glm::vec2(-0.27f, 0.8f)},
                std::array{paperColor, paperColor, paperColor, paperColor});
    painter.Line({0, 0.68f}, {0, -0.62f}, 0.08f, 0.05f, tint);
    for (const float y : {0.45f, 0.1f, -0.25f}) painter.Line({-0.17f, y}, {0.17f, y}, 0.07f, 0.07f, tint);
    painter.Pop();
}

void ParticlePicture::DrawStream(Painter& painter, glm::vec2 from, glm::vec2 to, float unitsPerMeter, float progress,
                                 const Color& color) {
    constexpr int LeafCount = 18;
    const auto pointAt = [&](float fraction) {
        return glm::mix(from, to, fraction) + glm::vec2(0, 1.4f * unitsPerMeter * Ink::RiseAndFall(fraction));
    };
    for (int i = 0; i < LeafCount; ++i) {
        // The first leaves arrive after a third of the effect.
        const float fraction = 3 * progress - 2 * static_cast<float>(i) / LeafCount;
        // The last leaf sets off at progress 0.63 and arrives at 0.96, so the stream has ended
        // before the effect does.
        if (fraction <= 0 || fraction >= 1) continue;
        // Added to both ends of a leaf, so that it bobs as a whole and keeps its shape; the index
        // gives each leaf its own phase.
        const glm::vec2 sway(0, 0.25f * unitsPerMeter * std::sin(static_cast<float>(i) * 2.4f + 6 * fraction));
        const glm::vec2 front = pointAt(fraction) + sway, back = pointAt(fraction - 0.08f) + sway,
                        middle = glm::mix(front, back, 0.4f);
        const float width = 0.26f * unitsPerMeter * std::min(1.0f, 5 * Ink::RiseAndFall(fraction));
        for (const auto& [leafColor, scale] : {std::pair(Ink::Paper.WithAlpha(0.8f), 1.5f), std::pair(color, 1.0f)}) {
            // Two lines from the thickest point to pointed ends make up a leaf. The pale pass
            // comes first and is 1.5 times as wide, so it remains as an outline.
            painter.Line(middle, front, width * scale, 0, leafColor);
            painter.Line(middle, back, width * scale, 0, leafColor);
        }
    }
}
