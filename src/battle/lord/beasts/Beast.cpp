/*
 * Animates a beast made of coloured meshes and keeps the register of functions that assemble one.
 * The shape helpers turn outlines and paths into meshes, a registered function adds them to the
 * beast's parts, and Paint draws these in order, each swinging around its joint. The side the
 * beast faces is settled before the base class paints, and enabling the beast restarts its growth
 * from nothing.
 */
#include "battle/lord/beasts/Beast.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/base/Numbers.h"
#include "platform/field/DrawnPlace.h"
#include "platform/scene/Time.h"

// Shades by height: in an outline from y = -20 to 20, a point at 10 lies 0.75 of the way from dark
// to light. The minimum height of 1 avoids a division by zero for a flat outline.
static Mesh PaintShadedShape(const Beast::Points& outline, Color light, Color dark) {
    const auto [lowestPoint, highestPoint] =
        std::minmax_element(outline.begin(), outline.end(), [](glm::vec2 a, glm::vec2 b) { return a.y < b.y; });
    std::vector<Color> vertexColors;
    for (const glm::vec2 point : outline)
        vertexColors.push_back(
            Color::Mix(dark, light, (point.y - lowestPoint->y) / std::max(highestPoint->y - lowestPoint->y, 1.0f)));
    return Ink::Shape(outline, vertexColors, 2);
}

Mesh Beast::PaintPolygon(const Points& outline, Color light, Color dark) {
    return PaintShadedShape(outline, light, dark);
}

Mesh Beast::PaintRoundedShape(const Points& outline, Color light, Color dark) {
    constexpr int Steps = 6;
    Points smoothedOutline;
    const size_t count = outline.size();
    for (size_t i = 0; i < count; ++i) {
        // A Catmull-Rom spline from b to c. At t = 0 it yields b, so the curve passes through
        // every given point. The indices wrap around to close the shape, and count is added before
        // 1 is subtracted because the index is unsigned.
        const glm::vec2 a = outline[(i + count - 1) % count], b = outline[i], c = outline[(i + 1) % count],
                        d = outline[(i + 2) % count];
        for (int step = 0; step < Steps; ++step) {
            const float t = static_cast<float>(step) / Steps;
            smoothedOutline.push_back(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                              (3.0f * b - a - 3.0f * c + d) * t * t * t));
        }
    }
    return PaintShadedShape(smoothedOutline, light, dark);
}

Mesh Beast::PaintStroke(const Points& path, Color color, float width, float startScale, float endScale) {
    Mesh mesh = Ink::PaintStroke(
        Ink::Curve(path), {.width = width, .wetFraction = 1, .startWidthScale = startScale, .endWidthScale = endScale});
    // Keeps the alpha that the brush gave each vertex and replaces only its colour.
    for (Color& vertexColor : mesh.colors) vertexColor = color.WithAlpha(color.a * vertexColor.a);
    return mesh;
}

Mesh Beast::PaintDot(glm::vec2 center, glm::vec2 radii, Color color) {
    Points outline;
    for (int i = 0; i < 16; ++i) {
        const float angle = static_cast<float>(i) * Pi / 8;
        outline.push_back(center + radii * glm::vec2(std::cos(angle), std::sin(angle)));
    }
    return Ink::Shape(outline, color, 2);
}

void Beast::Darken() {
    m_isDark = true;
    Materials().front().color = Color::Bytes(104, 94, 108);
}

void Beast::OnEnable() {
    Renderer::OnEnable();
    m_appearedAt = Time::RealNow();
}

glm::vec3 Beast::DrawOffset() const {
    return piece ? piece->DrawOffset() : Renderer::DrawOffset();
}

void Beast::PaintWithCamera(Painter& painter, const Camera& camera) {
    const glm::vec3 forward = gameObject->Forward(),
                    facingDirection = Place() ? Place()->ToDrawnDirection(forward) : forward;
    const float facingX = glm::dot(facingDirection, camera.gameObject->Right());
    // Within 0.1 of zero the beast looks almost straight towards or away from the camera, so it
    // keeps its last side instead of flickering between the two.
    if (std::abs(facingX) > 0.1f) m_facingSign = facingX > 0 ? 1 : -1;
    Renderer::PaintWithCamera(painter, camera);
}

void Beast::Paint(Painter& painter) {
    const float time = Time::RealIdleAnimationTime();
    const float breathingOffset = 0.06f * radius * std::sin(time * 2.2f);
    // Growth is fast at first and then slows down: halfway through the 0.35 seconds, 0.5 remains
    // and the scale is already 1 - 0.125 = 0.875.
    const float remainingGrowth = 1 - std::min(1.0f, static_cast<float>(Time::RealNow() - m_appearedAt) / 0.35f);
    const float growthScale = 1 - remainingGrowth * remainingGrowth * remainingGrowth;
    // Converts hundredths of the radius to metres and mirrors the beast if it faces left. With a
    // radius of 1.2, one unit is 0.012 m.
    painter.Push({0, radius * 0.92f + breathingOffset}, 0, glm::vec2(m_facingSign, 1) * radius * 0.01f * growthScale);
    // A pale haze sets a dark beast off from the ground at night.
    if (m_isDark) painter.Ellipse({0, 60}, {430, 310}, Ink::Paper.WithAlpha(0.6f), Ink::Paper.WithAlpha(0));
    for (const Part& part : parts) {
        painter.Push(part.jointPosition, part.swingDegrees * std::sin(time * 2.2f + part.phase * 2 * Pi));
        painter.Draw(part.mesh, Tinted({}));
        painter.Pop();
    }
    painter.Pop();
}

// The map is created on first use, so static BeastPicture objects in other source files can
// register in whatever order they are initialised.
static std::map<std::string, BeastPicture::PaintFunction, std::less<>>& Pictures() {
    static std::map<std::string, BeastPicture::PaintFunction, std::less<>> pictures;
    return pictures;
}

BeastPicture::BeastPicture(const char* model, PaintFunction paint) {
    Pictures()[model] = std::move(paint);
}

BeastPicture::PaintFunction BeastPicture::FindPainter(std::string_view model) {
    const auto found = Pictures().find(model);
    return found == Pictures().end() ? nullptr : found->second;
}
