#include "platform/field/ParticlePicture.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>

#include "platform/base/Numbers.h"
#include "platform/ui/Ink.h"

namespace {

float Bump(float part) {  // rises from 0 to 1 in the first half, then falls back to 0
    return std::sin(Pi * part);
}

glm::vec2 Toward(float angle) {
    return {std::cos(angle), std::sin(angle)};
}

// Draws a five-pointed star with radius 1.
void PaintStar(Painter& painter, const Color& color) {
    for (int tip = 0; tip < 5; ++tip) {
        const float way = Pi * (0.5f + 0.4f * static_cast<float>(tip));
        painter.Fan(
            std::array{Toward(way), Toward(way + 0.2f * Pi) * 0.42f, glm::vec2(0), Toward(way - 0.2f * Pi) * 0.42f},
            std::array{color, color, color, color});
    }
}

}  // namespace

ParticlePicture::Style ParticlePicture::StyleOf(Particles::Look look) {
    using Look = Particles::Look;
    switch (look) {
        case Look::Splash: return {&ParticlePicture::PaintSplash};
        case Look::Rings: return {&ParticlePicture::PaintRings, Place::OnGround};
        case Look::Sweep: return {nullptr, Place::OnGround};
        case Look::Rise: return {&ParticlePicture::PaintRise};
        case Look::Burst: return {&ParticlePicture::PaintBurst};
        case Look::Beam: return {nullptr};
        case Look::Dust: return {&ParticlePicture::PaintDust};
        case Look::Flames: return {&ParticlePicture::PaintFlames};
        case Look::Arrow: return {&ParticlePicture::PaintArrow};
        case Look::Slash: return {&ParticlePicture::PaintSlash};
        case Look::Comet: return {&ParticlePicture::PaintComet};
        case Look::Stars: return {&ParticlePicture::PaintStars, Place::OnBody};
        case Look::Ball: return {&ParticlePicture::PaintBall, Place::OnBody};
        case Look::Shell: return {&ParticlePicture::PaintShell, Place::OnBody};
        case Look::Bars: return {&ParticlePicture::PaintBars, Place::OnBody};
        case Look::Block: return {&ParticlePicture::PaintBlock, Place::OnBody};
        case Look::Paper: return {&ParticlePicture::PaintPaper, Place::OnBody};
    }
    return {nullptr};
}

void ParticlePicture::PaintSplash() const {
    for (int i = 0; i < 14; ++i) {
        const float reach = radius * (0.6f + 1.1f * Ink::SeededRandom(1, i)) * std::sqrt(part);
        const glm::vec2 place =
            Toward(2 * Pi * Ink::SeededRandom(2, i)) * reach - glm::vec2(0, radius * part * part * 0.6f);
        const float drop = radius * (0.06f + 0.17f * Ink::SeededRandom(3, i)) * (1 - 0.6f * part);
        painter.Ellipse(place, glm::vec2(drop), ink.Faded(0.85f * fade), ink.Faded(0.6f * fade));
    }
}

void ParticlePicture::PaintRings() const {
    for (int i = 0; i < 3; ++i) {
        float age = part * (loops ? 1 : 1.4f) - i * (loops ? 1 / 3.0f : 0.2f);
        if (loops) age -= std::floor(age);
        if (age <= 0 || age >= 1) continue;
        painter.Ring({0, 0}, glm::vec2(radius, radius * 0.34f) * age,
                     radius * 0.07f * (1 - age) * std::min(1.0f, age * 4), ink.Faded(0.8f * (1 - age)));
    }
}

void ParticlePicture::PaintRise() const {
    for (int i = 0; i < 16; ++i) {
        const float age = part + Ink::SeededRandom(1, i) - std::floor(part + Ink::SeededRandom(1, i));
        // The sparks rise to the left and right of the body, and leave its centre free.
        const float out = radius * (0.78f + 0.4f * Ink::SeededRandom(2, i));
        const glm::vec2 place(i % 2 ? out : -out, size * age);
        const float spark = radius * 0.15f * Bump(age);
        const glm::vec2 tip = place + glm::vec2(0, spark * 5);
        painter.Line(place, tip, spark * 1.6f, spark * 0.4f,
                     Ink::Paper.WithAlpha(fade * 0.7f));  // light outline, visible on dark backgrounds
        painter.Line(place, tip, spark, 0, ink.Faded(fade));
    }
}

void ParticlePicture::PaintBurst() const {
    painter.Ellipse({0, 0}, glm::vec2(radius * (0.4f + 0.8f * part)), ink.Faded(0.35f * fade), ink.WithAlpha(0));
    for (int i = 0; i < 11; ++i) {
        const glm::vec2 way = Toward(2 * Pi * (i + 0.6f * Ink::SeededRandom(1, i)) / 11);
        const float end = radius * (0.8f + 0.9f * Ink::SeededRandom(2, i)) * std::sqrt(part);
        painter.Line(way * end * 0.45f, way * end, radius * 0.16f * fade, 0, ink.Faded(fade));
    }
}

void ParticlePicture::PaintDust() const {
    for (int i = 0; i < 7; ++i) {
        const float age = part + Ink::SeededRandom(1, i) - std::floor(part + Ink::SeededRandom(1, i));
        const glm::vec2 place((Ink::SeededRandom(2, i) - 0.5f) * size * (0.7f + 0.5f * age), radius * 0.3f * age);
        painter.Ellipse(place, glm::vec2(radius * (0.2f + 0.3f * age)), ink.Faded(0.5f * (1 - age)), ink.WithAlpha(0));
    }
}

void ParticlePicture::PaintFlames() const {
    for (int i = 0; i < 20; ++i) {
        const float age = 4 * part + Ink::SeededRandom(1, i) - std::floor(4 * part + Ink::SeededRandom(1, i));
        const float height = radius * (0.35f + 0.5f * Ink::SeededRandom(3, i)) * (0.7f + 0.3f * Bump(age));
        const glm::vec2 foot((Ink::SeededRandom(2, i) - 0.5f) * size, 0);
        const glm::vec2 tip = foot + glm::vec2(0.25f * (age - 0.5f) * height, height);
        painter.Line(foot, tip, radius * 0.2f, 0, ink.Faded(0.85f * fade));
        painter.Line(foot, glm::mix(foot, tip, 0.6f), radius * 0.1f, 0, Ink::Gold.WithAlpha(0.9f * fade));
    }
}

void ParticlePicture::PaintArrow() const {
    const float y = size * (1.45f + 0.1f * std::sin(2 * Pi * part));
    const float wing = radius * 0.34f;
    painter.Line({-wing, y + wing}, {0, y}, wing * 0.5f, wing * 0.4f, ink);
    painter.Line({wing, y + wing}, {0, y}, wing * 0.5f, wing * 0.4f, ink);
}

void ParticlePicture::PaintSlash() const {
    // The front edge of the slash moves quickly, and the trail fades out behind it.
    const float head = std::min(part * 3, 1.0f), tail = std::max(0.0f, part * 1.6f - 0.6f);
    constexpr int Parts = 12;
    const auto at = [&](int i, float inner) {
        const float way = glm::mix(tail, head, static_cast<float>(i) / Parts);
        const float thick = inner * 0.34f * Bump(static_cast<float>(i) / Parts);
        return Toward(Pi * (0.62f - 1.15f * way)) * radius * (1.05f - thick);
    };
    for (const float edge : {1.25f, 1.0f}) {
        const Color shade = edge > 1 ? ink.Faded(0.55f * fade) : Color::Bytes(255, 253, 246).WithAlpha(fade);
        for (int i = 0; i < Parts; ++i) {
            painter.Fan(std::array{at(i, 0) * (edge * 0.1f + 0.9f), at(i + 1, 0) * (edge * 0.1f + 0.9f),
                                   at(i + 1, edge), at(i, edge)},
                        std::array{shade, shade, shade, shade});
        }
    }
}

void ParticlePicture::PaintComet() const {
    const glm::vec2 sky(-2.2f * size * facing, 3.2f * size), ground(0, 0.25f * size);
    const glm::vec2 head = glm::mix(sky, ground, part), back = glm::normalize(sky - ground);
    const Color ember = Color::Bytes(206, 82, 30), light = Color::Bytes(255, 246, 214);
    painter.Line(head, head + back * size * 1.3f, radius * 0.5f, 0, ember.Faded(0.75f));
    painter.Line(head, head + back * size, radius * 0.3f, 0, ink);
    painter.Line(head, head + back * size * 0.6f, radius * 0.12f, 0, light);
    painter.Ellipse(head, glm::vec2(radius * 0.6f), ink.Faded(0.8f), ember.WithAlpha(0));
    for (const auto& [scale, color] : {std::pair(0.44f, ember), std::pair(0.34f, light)}) {
        painter.Push(head, 300 * part * -facing, glm::vec2(radius * scale));
        PaintStar(painter, color);
        painter.Pop();
    }
}

void ParticlePicture::PaintStars() const {
    for (int i = 0; i < 3; ++i) {
        const float angle = 2 * Pi * (part + static_cast<float>(i) / 3);
        painter.Push({std::cos(angle) * radius * 0.75f, size * 1.02f + std::sin(angle) * radius * 0.2f},
                     20 * std::sin(angle), glm::vec2(radius * (0.2f - 0.05f * std::sin(angle))));
        PaintStar(painter, ink);
        painter.Pop();
    }
}

void ParticlePicture::PaintBall() const {
    const glm::vec2 place(0, size * 1.05f);
    painter.Ellipse(place, glm::vec2(radius * (0.36f + 0.08f * Bump(part))), ink.Faded(0.7f), ink.WithAlpha(0));
    painter.Ellipse(place, glm::vec2(radius * 0.17f), ink, ink);
}

void ParticlePicture::PaintShell() const {
    const glm::vec2 middle(0, size * 0.5f), reach(radius * (1.12f + 0.05f * Bump(part)));
    painter.Ellipse(middle, reach, ink.Faded(0.05f), ink.Faded(0.4f));
    painter.Ring(middle, reach, radius * 0.08f, ink.Faded(0.9f));
}

void ParticlePicture::PaintBars() const {
    for (const auto& [shade, width] : {std::pair(Ink::Paper, 0.17f), std::pair(ink, 0.1f)}) {
        const float thick = radius * width;
        for (int i = -2; i <= 2; ++i) {
            const float x = radius * 0.45f * static_cast<float>(i);
            painter.Line({x, 0}, {x, size}, thick, thick, shade);
        }
        for (const float y : {0.12f, 0.88f}) painter.Line({-radius, size * y}, {radius, size * y}, thick, thick, shade);
    }
}

void ParticlePicture::PaintBlock() const {
    // Corners of the crystal; its facets meet slightly above the centre.
    constexpr std::array corners = {glm::vec2(-0.85f, -1.0f), glm::vec2(0.9f, -1.0f), glm::vec2(1.15f, -0.1f),
                                    glm::vec2(0.7f, 0.85f),   glm::vec2(-0.1f, 1.2f), glm::vec2(-0.8f, 0.8f),
                                    glm::vec2(-1.15f, 0.0f)};
    const glm::vec2 top(0.15f, 0.3f);
    painter.Push({0, size * 0.5f}, 0, glm::vec2(radius));
    for (size_t i = 0; i < corners.size(); ++i) {
        const glm::vec2 from = corners[i], to = corners[(i + 1) % corners.size()];
        const Color facet = (i % 2 ? ink : Ink::Paper).Faded(i % 2 ? 0.45f : 0.35f);
        painter.Fan(std::array{top, from, to}, std::array{facet, facet, facet});
        painter.Line(from, to, 0.06f, 0.06f, ink);
    }
    painter.Pop();
}

void ParticlePicture::PaintPaper() const {
    painter.Push({0, size * 0.5f}, 4 * std::sin(2 * Pi * part), glm::vec2(radius));
    const Color paper = Color::Bytes(238, 204, 110);
    painter.Fan(std::array{glm::vec2(-0.27f, -0.75f), glm::vec2(0.27f, -0.75f), glm::vec2(0.27f, 0.8f),
                           glm::vec2(-0.27f, 0.8f)},
                std::array{paper, paper, paper, paper});
    painter.Line({0, 0.68f}, {0, -0.62f}, 0.08f, 0.05f, ink);
    for (const float y : {0.45f, 0.1f, -0.25f}) painter.Line({-0.17f, y}, {0.17f, y}, 0.07f, 0.07f, ink);
    painter.Pop();
}
