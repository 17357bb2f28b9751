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
        const float angle = Pi * (0.5f + 0.4f * static_cast<float>(tipIndex));
        painter.Fan(std::array{DirectionOf(angle), DirectionOf(angle + 0.2f * Pi) * 0.42f, glm::vec2(0),
                               DirectionOf(angle - 0.2f * Pi) * 0.42f},
                    std::array{color, color, color, color});
    }
}

}  // namespace

ParticlePicture::Style ParticlePicture::StyleOf(Particles::Look look) {
    using Look = Particles::Look;
    switch (look) {
        case Look::Splash: return {&ParticlePicture::DrawSplash};
        case Look::Rings: return {&ParticlePicture::DrawGroundRings, DrawLayer::OnGround};
        case Look::Sweep: return {nullptr, DrawLayer::OnGround};
        case Look::Rise: return {&ParticlePicture::DrawRisingSparks};
        case Look::Burst: return {&ParticlePicture::DrawBurst};
        case Look::Beam: return {nullptr};
        case Look::Dust: return {&ParticlePicture::DrawDust};
        case Look::Flames: return {&ParticlePicture::DrawFlames};
        case Look::Arrow: return {&ParticlePicture::DrawArrow};
        case Look::Slash: return {&ParticlePicture::DrawSlash};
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
        const float distance = radius * (0.6f + 1.1f * Ink::SeededRandom(1, i)) * std::sqrt(progress);
        const glm::vec2 position = DirectionOf(2 * Pi * Ink::SeededRandom(2, i)) * distance -
                                   glm::vec2(0, radius * progress * progress * 0.6f);
        const float dropRadius = radius * (0.06f + 0.17f * Ink::SeededRandom(3, i)) * (1 - 0.6f * progress);
        painter.Ellipse(position, glm::vec2(dropRadius), tint.Faded(0.85f * opacity), tint.Faded(0.6f * opacity));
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

void ParticlePicture::DrawRisingSparks() const {
    for (int i = 0; i < 16; ++i) {
        const float sparkProgress = progress + Ink::SeededRandom(1, i) - std::floor(progress + Ink::SeededRandom(1, i));
        // The sparks rise to the left and right of the body, and leave its centre free.
        const float sideDistance = radius * (0.78f + 0.4f * Ink::SeededRandom(2, i));
        const glm::vec2 position(i % 2 ? sideDistance : -sideDistance, size * sparkProgress);
        const float sparkWidth = radius * 0.15f * Ink::RiseAndFall(sparkProgress);
        const glm::vec2 tipPosition = position + glm::vec2(0, sparkWidth * 5);
        painter.Line(position, tipPosition, sparkWidth * 1.6f, sparkWidth * 0.4f,
                     Ink::Paper.WithAlpha(opacity * 0.7f));  // light outline, visible on dark backgrounds
        painter.Line(position, tipPosition, sparkWidth, 0, tint.Faded(opacity));
    }
}

void ParticlePicture::DrawBurst() const {
    painter.Ellipse({0, 0}, glm::vec2(radius * (0.4f + 0.8f * progress)), tint.Faded(0.35f * opacity),
                    tint.WithAlpha(0));
    for (int i = 0; i < 11; ++i) {
        const glm::vec2 direction = DirectionOf(2 * Pi * (i + 0.6f * Ink::SeededRandom(1, i)) / 11);
        const float rayLength = radius * (0.8f + 0.9f * Ink::SeededRandom(2, i)) * std::sqrt(progress);
        painter.Line(direction * rayLength * 0.45f, direction * rayLength, radius * 0.16f * opacity, 0,
                     tint.Faded(opacity));
    }
}

void ParticlePicture::DrawDust() const {
    for (int i = 0; i < 7; ++i) {
        const float puffProgress = progress + Ink::SeededRandom(1, i) - std::floor(progress + Ink::SeededRandom(1, i));
        const glm::vec2 position((Ink::SeededRandom(2, i) - 0.5f) * size * (0.7f + 0.5f * puffProgress),
                                 radius * 0.3f * puffProgress);
        painter.Ellipse(position, glm::vec2(radius * (0.2f + 0.3f * puffProgress)),
                        tint.Faded(0.5f * (1 - puffProgress)), tint.WithAlpha(0));
    }
}

void ParticlePicture::DrawFlames() const {
    for (int i = 0; i < 20; ++i) {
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
    const float y = size * (1.45f + 0.1f * std::sin(2 * Pi * progress));
    const float arrowheadLength = radius * 0.34f;
    painter.Line({-arrowheadLength, y + arrowheadLength}, {0, y}, arrowheadLength * 0.5f, arrowheadLength * 0.4f, tint);
    painter.Line({arrowheadLength, y + arrowheadLength}, {0, y}, arrowheadLength * 0.5f, arrowheadLength * 0.4f, tint);
}

void ParticlePicture::DrawSlash() const {
    // The front edge of the slash moves quickly, and the trail fades out behind it.
    const float frontFraction = std::min(progress * 3, 1.0f), tailFraction = std::max(0.0f, progress * 1.6f - 0.6f);
    constexpr int SegmentCount = 12;
    const auto pointAt = [&](int i, float innerOffset) {
        const float arcFraction = glm::mix(tailFraction, frontFraction, static_cast<float>(i) / SegmentCount);
        const float thickness = innerOffset * 0.34f * Ink::RiseAndFall(static_cast<float>(i) / SegmentCount);
        return DirectionOf(Pi * (0.62f - 1.15f * arcFraction)) * radius * (1.05f - thickness);
    };
    for (const float edgeScale : {1.25f, 1.0f}) {
        const Color layerColor =
            edgeScale > 1 ? tint.Faded(0.55f * opacity) : Color::Bytes(255, 253, 246).WithAlpha(opacity);
        for (int i = 0; i < SegmentCount; ++i) {
            painter.Fan(
                std::array{pointAt(i, 0) * (edgeScale * 0.1f + 0.9f), pointAt(i + 1, 0) * (edgeScale * 0.1f + 0.9f),
                           pointAt(i + 1, edgeScale), pointAt(i, edgeScale)},
                std::array{layerColor, layerColor, layerColor, layerColor});
        }
    }
}

void ParticlePicture::DrawComet() const {
    const glm::vec2 startPosition(-2.2f * size * facingSign, 3.2f * size), endPosition(0, 0.25f * size);
    const glm::vec2 headPosition = glm::mix(startPosition, endPosition, progress),
                    trailDirection = glm::normalize(startPosition - endPosition);
    const Color emberColor = Color::Bytes(206, 82, 30), coreColor = Color::Bytes(255, 246, 214);
    painter.Line(headPosition, headPosition + trailDirection * size * 1.3f, radius * 0.5f, 0, emberColor.Faded(0.75f));
    painter.Line(headPosition, headPosition + trailDirection * size, radius * 0.3f, 0, tint);
    painter.Line(headPosition, headPosition + trailDirection * size * 0.6f, radius * 0.12f, 0, coreColor);
    painter.Ellipse(headPosition, glm::vec2(radius * 0.6f), tint.Faded(0.8f), emberColor.WithAlpha(0));
    for (const auto& [scale, color] : {std::pair(0.44f, emberColor), std::pair(0.34f, coreColor)}) {
        painter.Push(headPosition, 300 * progress * -facingSign, glm::vec2(radius * scale));
        DrawStar(painter, color);
        painter.Pop();
    }
}

void ParticlePicture::DrawCirclingStars() const {
    for (int i = 0; i < 3; ++i) {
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
    painter.Ellipse(center, radii, tint.Faded(0.05f), tint.Faded(0.4f));
    painter.Ring(center, radii, radius * 0.08f, tint.Faded(0.9f));
}

void ParticlePicture::DrawBars() const {
    for (const auto& [barColor, width] : {std::pair(Ink::Paper, 0.17f), std::pair(tint, 0.1f)}) {
        const float barWidth = radius * width;
        for (int i = -2; i <= 2; ++i) {
            const float x = radius * 0.45f * static_cast<float>(i);
            painter.Line({x, 0}, {x, size}, barWidth, barWidth, barColor);
        }
        for (const float y : {0.12f, 0.88f})
            painter.Line({-radius, size * y}, {radius, size * y}, barWidth, barWidth, barColor);
    }
}

void ParticlePicture::DrawIceBlock() const {
    // Corners of the crystal; its facets meet slightly above the centre.
    constexpr std::array outline = {glm::vec2(-0.85f, -1.0f), glm::vec2(0.9f, -1.0f), glm::vec2(1.15f, -0.1f),
                                    glm::vec2(0.7f, 0.85f),   glm::vec2(-0.1f, 1.2f), glm::vec2(-0.8f, 0.8f),
                                    glm::vec2(-1.15f, 0.0f)};
    const glm::vec2 innerVertex(0.15f, 0.3f);
    painter.Push({0, size * 0.5f}, 0, glm::vec2(radius));
    for (size_t i = 0; i < outline.size(); ++i) {
        const glm::vec2 from = outline[i], to = outline[(i + 1) % outline.size()];
        const Color facetColor = (i % 2 ? tint : Ink::Paper).Faded(i % 2 ? 0.45f : 0.35f);
        painter.Fan(std::array{innerVertex, from, to}, std::array{facetColor, facetColor, facetColor});
        painter.Line(from, to, 0.06f, 0.06f, tint);
    }
    painter.Pop();
}

void ParticlePicture::DrawPaperCharm() const {
    painter.Push({0, size * 0.5f}, 4 * std::sin(2 * Pi * progress), glm::vec2(radius));
    const Color paperColor = Color::Bytes(238, 204, 110);
    painter.Fan(std::array{glm::vec2(-0.27f, -0.75f), glm::vec2(0.27f, -0.75f), glm::vec2(0.27f, 0.8f),
                           glm::vec2(-0.27f, 0.8f)},
                std::array{paperColor, paperColor, paperColor, paperColor});
    painter.Line({0, 0.68f}, {0, -0.62f}, 0.08f, 0.05f, tint);
    for (const float y : {0.45f, 0.1f, -0.25f}) painter.Line({-0.17f, y}, {0.17f, y}, 0.07f, 0.07f, tint);
    painter.Pop();
}
