#include "platform/field/Piece.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/Time.h"
#include "platform/ui/Widget.h"

namespace {

constexpr float Pi = 3.14159265f;
constexpr Color Wood = Color::Bytes(112, 78, 44);
constexpr Color Rim = Color::Bytes(222, 190, 140);
constexpr Color FaceLight = Color::Bytes(252, 243, 222);
constexpr Color FaceDark = Color::Bytes(238, 217, 178);

float Bump(float part) {  // from 0 up to 1 and back
    return std::sin(Pi * std::clamp(part, 0.0f, 1.0f));
}

}  // namespace

void Piece::OnCreate() {
    if (!animator) animator = gameObject->GetAbove<Animator>();
}

void Piece::OnAnimate() {
    const auto isOneBody = [](const Piece& one, const Piece& other) {  // as a rider and his horse
        return one.gameObject->IsBelow(other.gameObject->Parent());
    };
    glm::vec3 way = -0.2f * m_aside;
    for (const Renderer* renderer : All()) {
        const auto* other = dynamic_cast<const Piece*>(renderer);
        if (!other || other == this || !gameObject->Parent() || !other->gameObject->Parent()) continue;
        if (isOneBody(*this, *other) || isOneBody(*other, *this)) {
            if (gameObject->Id() < other->gameObject->Id()) continue;
            m_aside = other->m_aside;
            return;
        }
        glm::vec3 apart = gameObject->Position() + m_aside - other->gameObject->Position() - other->m_aside;
        apart.y = 0;
        if (glm::dot(apart, apart) < 1e-4f) apart = {0, 0, gameObject->Id() < other->gameObject->Id() ? -0.01f : 0.01f};
        const float distance = glm::length(apart), room = 0.35f * (size + other->size);
        if (distance >= room || other->gameObject->GetAbove<Widget>()) continue;  // one in a window is elsewhere
        way += apart / distance * (room - distance);
    }
    m_aside += way * std::min(1.0f, 5 * Time::UnscaledDelta());
}

Piece::Pose Piece::Now() const {
    Pose pose;
    if (!animator) return pose;
    const std::string& clip = animator->Current();
    const float t = animator->Elapsed();
    if (clip == "idle") {
        pose.scale.y = 1 + 0.012f * std::sin(2 * Pi * t);
    } else if (clip == "run") {
        pose.move.y = 0.12f * size * std::abs(std::sin(2 * Pi * t));
        pose.degrees = -6 * m_facing;
    } else if (clip == "attack") {  // the blow lands at 0.3 s
        const float strike = t < 0.3f ? t / 0.3f * t / 0.3f : 1 - (t - 0.3f) / 0.3f;
        pose.move = {0.45f * size * m_facing * strike, 0.3f * size * Bump(t / 0.3f)};
        pose.degrees = -18 * m_facing * strike;
    } else if (clip == "underAttack") {
        pose.degrees = 16 * m_facing * Bump(t / 0.3f);
        pose.move.x = -0.12f * size * m_facing * Bump(t / 0.3f);
    } else if (clip == "cast") {  // gathers, and lets go at 0.5 s
        const float gather = std::min(t / 0.5f, 1.0f);
        pose.move.y = 0.35f * size * gather * (t < 0.5f ? 1 : std::max(0.0f, 1 - (t - 0.5f) / 0.5f));
        pose.scale = glm::vec2(1 + 0.12f * gather);
    } else if (clip == "shout" || clip == "transform") {
        pose.scale = glm::vec2(1 + 0.2f * Bump(t / 1.5f));
        pose.degrees = 3 * std::sin(t * 40);
    } else if (clip == "stun") {
        pose.degrees = 8 * std::sin(2 * Pi * t);
    } else if (clip == "win" || clip == "isPlacate") {
        pose.move.y = 0.3f * size * std::abs(std::sin(2 * Pi * t));
    } else if (clip == "isBully" || clip == "idleToDice") {
        pose.degrees = 10 * std::sin(4 * Pi * t);
    } else if (clip == "dead") {
        const float fall = std::min(t / 0.6f, 1.0f);
        pose.degrees = 80 * m_facing * fall * fall;
        pose.scale.y = 1 - 0.35f * fall;
        pose.move.y = -0.12f * size * fall;
        pose.alpha = 1 - 0.45f * fall;
    }
    return pose;
}

void Piece::PaintSeen(Painter& painter, const Camera& camera) {
    const float sideways = glm::dot(gameObject->Forward(), camera.gameObject->Right());
    if (std::abs(sideways) > 0.1f) m_facing = sideways > 0 ? 1 : -1;
    const glm::vec3 place = gameObject->Position();
    painter.Push(glm::vec2(camera.ToScreen(place + m_aside) - camera.ToScreen(place)), 0, glm::vec2(1));
    Renderer::PaintSeen(painter, camera);
    painter.Pop();
}

void Piece::Paint(Painter& painter) {
    const Pose pose = Now();
    const float radius = size / 2;
    // A body that is thrown up leaves its shadow on the ground.
    const float lift = std::max(0.0f, gameObject->localPosition.y + pose.move.y);
    const float near = 1 / (1 + lift / size);
    painter.Ellipse({pose.move.x, -gameObject->localPosition.y}, glm::vec2(radius * 1.15f, radius * 0.32f) * near,
                    Ink::Black.WithAlpha(0.45f * near * pose.alpha), Ink::Black.WithAlpha(0));

    painter.Push({pose.move.x, pose.move.y}, 0, glm::vec2(1), pose.alpha);
    painter.Push({0, radius * 0.92f}, pose.degrees, pose.scale);
    const glm::vec2 face(radius * 0.9f, radius * 0.87f);
    const glm::vec2 thickness(-0.14f * radius * m_facing, -0.05f * radius);
    painter.Ellipse(thickness, face * 1.04f, Tinted(Wood), Tinted(Color::Mix(Wood, Ink::Black, 0.25f)));
    painter.Ellipse(thickness * 0.35f, face * 1.02f, Tinted(Rim), Tinted(Rim));
    painter.Ellipse({0, 0}, face * 0.94f, Tinted(FaceLight), Tinted(FaceDark));
    painter.Ring({0, 0}, face * 0.8f, radius * 0.045f, Tinted(color));
    if (!Materials().empty()) {
        const auto& colors = Materials().front().colors;
        if (auto outline = colors.find(Material::Outline); outline != colors.end()) {
            const float glow = 0.7f + 0.3f * std::sin(static_cast<float>(Time::RealNow()) * 6);
            painter.Ring({0, 0}, face * 1.2f, radius * 0.12f, outline->second.Faded(glow));
        }
    }
    // More than one character makes them smaller.
    const float width = Painter::Measure(text, 1).x;
    painter.Text({0, 0}, text, radius * std::min(1.05f, 1.3f / std::max(width, 0.1f)), Tinted(color));
    painter.Pop();
    painter.Pop();
}
