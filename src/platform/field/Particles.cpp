#include "platform/field/Particles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "platform/field/ParticlePicture.h"
#include "platform/field/Piece.h"
#include "platform/scene/Time.h"

void Particles::Play() {
    m_isPlaying = true;
    m_elapsedSeconds = -startDelay;
}

void Particles::Stop() {
    m_isPlaying = false;
}

void Particles::Play(GameObject* object) {
    for (Particles* particles : object->FindAllInSubtree<Particles>()) particles->Play();
}

void Particles::Stop(GameObject* object) {
    for (Particles* particles : object->FindAllInSubtree<Particles>()) particles->Stop();
}

void Particles::Advance(float seconds) {
    if (!m_isPlaying) return;
    m_elapsedSeconds += seconds;
    if (length <= 0 || m_elapsedSeconds < length) return;
    if (isLooping)
        m_elapsedSeconds = std::fmod(m_elapsedSeconds, length);
    else
        m_isPlaying = false;
}

int Particles::DrawOrder() const {
    return drawOrder + (ParticlePicture::StyleOf(look).layer == ParticlePicture::DrawLayer::OnGround ? -1 : 1);
}

// Effects attached to a body are drawn at the height of its piece, which may stand on a horse.
glm::vec3 Particles::DrawOffset() const {
    glm::vec3 drawOffset = Renderer::DrawOffset();
    const bool isOnBody = ParticlePicture::StyleOf(look).layer == ParticlePicture::DrawLayer::OnBody;
    if (const auto* piece = isOnBody ? dynamic_cast<const Piece*>(startOffsetSource.Get()) : nullptr)
        drawOffset.y += piece->VisiblePiece().gameObject->Position().y - gameObject->Position().y;
    return drawOffset;
}

void Particles::OnAnimate() {
    Advance(usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta());
}

void Particles::Paint(Painter& painter) {
    const auto drawFrame = ParticlePicture::StyleOf(look).draw;
    if (!drawFrame || !m_isPlaying || m_elapsedSeconds < 0) return;
    const float progress = length > 0 ? std::clamp(m_elapsedSeconds / length, 0.0f, 1.0f) : 0;
    const ParticlePicture frame{.painter = painter,
                                .tint = Tinted(color),
                                .size = size,
                                .radius = size / 2,
                                .progress = progress,
                                .opacity = isLooping ? 1 : 1 - progress * progress,
                                .facingSign = m_facingSign,
                                .isLooping = isLooping};
    (frame.*drawFrame)();
}

void Particles::PaintWithCamera(Painter& painter, const Camera& camera) {
    m_facingSign = glm::dot(gameObject->Forward(), camera.gameObject->Right()) < 0 ? -1 : 1;
    if (look != Look::Beam && look != Look::Sweep) {
        Renderer::PaintWithCamera(painter, camera);
        return;
    }
    if (!m_isPlaying || m_elapsedSeconds < 0) return;
    const float opacity = isLooping ? 1 : 1 - m_elapsedSeconds / std::max(length, 0.01f);
    if (look == Look::Beam) {
        DrawBeam(painter, camera, opacity);
    } else {
        DrawSweep(painter, camera, opacity);
    }
}

void Particles::DrawBeam(Painter& painter, const Camera& camera, float opacity) {
    const glm::vec3 start = DrawnPosition();
    const glm::vec3 startOnScreen = camera.ToScreen(start);
    const glm::vec3 endOnScreen = camera.ToScreen(start + gameObject->Forward() * beamLengthScale);
    if (startOnScreen.z < camera.nearPlane || endOnScreen.z < camera.nearPlane) return;
    const float width = size * 0.15f * camera.UnitsPerMeter(startOnScreen.z);
    painter.Line({startOnScreen.x, startOnScreen.y}, {endOnScreen.x, endOnScreen.y}, width, width * 0.4f,
                 Tinted(color).Faded(opacity));
    painter.Line({startOnScreen.x, startOnScreen.y}, {endOnScreen.x, endOnScreen.y}, width * 0.35f, width * 0.1f,
                 Ink::Paper.WithAlpha(opacity));
}

// A blade sweeps across the sector, and the ground behind it stays dark for a moment.
void Particles::DrawSweep(Painter& painter, const Camera& camera, float opacity) {
    constexpr int SliceCount = 16;
    const glm::vec3 forward = ToDrawnDirection(gameObject->Forward());
    const glm::vec3 center = DrawnPosition(), sideways(forward.z, 0, -forward.x);
    const auto arcPointAt = [&](int i) {
        const float angle = glm::radians(sweepHalfAngle) * (2 * static_cast<float>(i) / SliceCount - 1);
        return camera.ToScreen(center + (forward * std::cos(angle) + sideways * std::sin(angle)) * (size / 2));
    };
    const glm::vec3 centerOnScreen = camera.ToScreen(center);
    const Color sweepColor = Tinted(color);
    const int sweptSlices = std::min(SliceCount, static_cast<int>((1 - opacity) * 4 * SliceCount));
    for (int i = 0; i < sweptSlices; ++i) {
        const glm::vec3 a = arcPointAt(i), b = arcPointAt(i + 1);
        if (std::min({centerOnScreen.z, a.z, b.z}) < camera.nearPlane) continue;
        painter.Fan(std::array{glm::vec2(centerOnScreen), glm::vec2(a), glm::vec2(b)},
                    std::array{sweepColor.Faded(0.2f * opacity), sweepColor.Faded(0.6f * opacity),
                               sweepColor.Faded(0.6f * opacity)});
        const float width = 0.35f * opacity * camera.UnitsPerMeter(a.z);
        painter.Line(glm::vec2(a), glm::vec2(b), width, width, sweepColor.Faded(opacity));
    }
}

void InkTrail::OnEnable() {
    Renderer::OnEnable();
    m_trailPoints.clear();
}

void InkTrail::OnAnimate() {
    for (Point& point : m_trailPoints) point.age += Time::Delta();
    std::erase_if(m_trailPoints, [&](const Point& point) { return point.age > seconds; });
    m_trailPoints.push_back({DrawnPosition(), 0});
}

void InkTrail::PaintWithCamera(Painter& painter, const Camera& camera) {
    // Draws brush dabs along the path of the effect.
    const Color trailColor = Tinted(color).Faded(0.4f);
    for (size_t i = 1; i < m_trailPoints.size(); ++i) {
        const Point &from = m_trailPoints[i - 1], &to = m_trailPoints[i];
        const float opacity = 1 - to.age / std::max(seconds, 0.01f);
        const int dabCount =
            std::clamp(static_cast<int>(glm::distance(from.position, to.position) / (width * 0.3f)), 1, 24);
        for (int dabIndex = 0; dabIndex < dabCount; ++dabIndex) {
            const glm::vec3 screenPosition =
                camera.ToScreen(glm::mix(from.position, to.position, static_cast<float>(dabIndex) / dabCount));
            if (screenPosition.z < camera.nearPlane) continue;
            const float radius = width / 2 * (0.15f + 0.85f * opacity) * camera.UnitsPerMeter(screenPosition.z);
            painter.Ellipse({screenPosition.x, screenPosition.y}, {radius, radius * 0.8f}, trailColor,
                            trailColor.Faded(opacity));
        }
    }
}
