#include "battle/lord/beasts/Beast.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"

static Mesh Fill(const Beast::Points& outline, Color light, Color dark) {
    const auto [low, high] =
        std::minmax_element(outline.begin(), outline.end(), [](glm::vec2 a, glm::vec2 b) { return a.y < b.y; });
    std::vector<Color> colors;
    for (const glm::vec2 point : outline)
        colors.push_back(Color::Mix(dark, light, (point.y - low->y) / std::max(high->y - low->y, 1.0f)));
    return Ink::Shape(outline, colors, 2);
}

Mesh Beast::Pointed(const Points& corners, Color light, Color dark) {
    return Fill(corners, light, dark);
}

Mesh Beast::Body(const Points& around, Color light, Color dark) {
    constexpr int Steps = 6;
    Points round;
    const size_t count = around.size();
    for (size_t i = 0; i < count; ++i) {
        const glm::vec2 a = around[(i + count - 1) % count], b = around[i], c = around[(i + 1) % count],
                        d = around[(i + 2) % count];
        for (int step = 0; step < Steps; ++step) {
            const float t = static_cast<float>(step) / Steps;
            round.push_back(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                    (3.0f * b - a - 3.0f * c + d) * t * t * t));
        }
    }
    return Fill(round, light, dark);
}

Mesh Beast::Stroke(const Points& way, Color color, float width, float from, float to) {
    Mesh mesh = Ink::Paint(Ink::Curve(way), {.width = width, .wet = 1, .from = from, .to = to});
    for (Color& each : mesh.colors) each = color.WithAlpha(color.a * each.a);
    return mesh;
}

Mesh Beast::Dot(glm::vec2 place, glm::vec2 radii, Color color) {
    Points around;
    for (int i = 0; i < 16; ++i) {
        const float angle = static_cast<float>(i) * Pi / 8;
        around.push_back(place + radii * glm::vec2(std::cos(angle), std::sin(angle)));
    }
    return Ink::Shape(around, color, 2);
}

void Beast::OnEnable() {
    Renderer::OnEnable();
    m_since = Time::RealNow();
}

void Beast::PaintSeen(Painter& painter, const Camera& camera) {
    const glm::vec3 ahead = ToPicture(gameObject->Forward());
    const float sideways = glm::dot(ahead, camera.gameObject->Right());
    if (std::abs(sideways) > 0.1f) m_facing = sideways > 0 ? 1 : -1;
    Renderer::PaintSeen(painter, camera);
}

void Beast::Paint(Painter& painter) {
    const float time = Time::RealIdleTime();
    const float breath = 0.06f * radius * std::sin(time * 2.2f);
    const float left = 1 - std::min(1.0f, static_cast<float>(Time::RealNow() - m_since) / 0.35f);
    const float grown = 1 - left * left * left;
    painter.Push({0, radius * 0.92f + breath}, 0, glm::vec2(m_facing, 1) * radius * 0.01f * grown);
    for (const Part& part : parts) {
        painter.Push(part.joint, part.swing * std::sin(time * 2.2f + part.phase * 2 * Pi));
        painter.Draw(part.mesh, Tinted({}));
        painter.Pop();
    }
    painter.Pop();
}

static std::map<std::string, BeastPicture::Paint, std::less<>>& Pictures() {
    static std::map<std::string, BeastPicture::Paint, std::less<>> pictures;
    return pictures;
}

BeastPicture::BeastPicture(const char* model, Paint paint) {
    Pictures()[model] = std::move(paint);
}

BeastPicture::Paint BeastPicture::Find(std::string_view model) {
    const auto found = Pictures().find(model);
    return found == Pictures().end() ? nullptr : found->second;
}
