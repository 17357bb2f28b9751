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
    m_playing = true;
    m_time = -startDelay;
}

void Particles::Stop() {
    m_playing = false;
}

void Particles::Play(GameObject* object) {
    for (Particles* particles : object->GetAllBelow<Particles>()) particles->Play();
}

void Particles::Stop(GameObject* object) {
    for (Particles* particles : object->GetAllBelow<Particles>()) particles->Stop();
}

void Particles::Advance(float seconds) {
    if (!m_playing) return;
    m_time += seconds;
    if (length <= 0 || m_time < length) return;
    if (loops)
        m_time = std::fmod(m_time, length);
    else
        m_playing = false;
}

int Particles::Order() const {
    return order + (ParticlePicture::StyleOf(look).place == ParticlePicture::Place::OnGround ? -1 : 1);
}

// Effects attached to a body are drawn at the height of its piece, which may stand on a horse.
glm::vec3 Particles::DrawOffset() const {
    glm::vec3 aside = Renderer::DrawOffset();
    const bool isOnBody = ParticlePicture::StyleOf(look).place == ParticlePicture::Place::OnBody;
    if (const auto* piece = isOnBody ? dynamic_cast<const Piece*>(with.Get()) : nullptr)
        aside.y += piece->Seen().gameObject->Position().y - gameObject->Position().y;
    return aside;
}

void Particles::OnAnimate() {
    Advance(unscaled ? Time::UnscaledDelta() : Time::Delta());
}

void Particles::Paint(Painter& painter) {
    const auto paint = ParticlePicture::StyleOf(look).paint;
    if (!paint || !m_playing || m_time < 0) return;
    const float part = length > 0 ? std::clamp(m_time / length, 0.0f, 1.0f) : 0;
    const ParticlePicture picture{.painter = painter,
                                  .ink = Tinted(color),
                                  .size = size,
                                  .radius = size / 2,
                                  .part = part,
                                  .fade = loops ? 1 : 1 - part * part,
                                  .facing = m_facing,
                                  .loops = loops};
    (picture.*paint)();
}

void Particles::PaintSeen(Painter& painter, const Camera& camera) {
    m_facing = glm::dot(gameObject->Forward(), camera.gameObject->Right()) < 0 ? -1 : 1;
    if (look != Look::Beam && look != Look::Sweep) {
        Renderer::PaintSeen(painter, camera);
        return;
    }
    if (!m_playing || m_time < 0) return;
    const float fade = loops ? 1 : 1 - m_time / std::max(length, 0.01f);
    if (look == Look::Beam) {
        PaintBeam(painter, camera, fade);
    } else {
        PaintSweep(painter, camera, fade);
    }
}

void Particles::PaintBeam(Painter& painter, const Camera& camera, float fade) {
    const glm::vec3 start = SeenAt();
    const glm::vec3 from = camera.ToScreen(start);
    const glm::vec3 to = camera.ToScreen(start + gameObject->Forward() * lengthScale);
    if (from.z < camera.nearest || to.z < camera.nearest) return;
    const float width = size * 0.15f * camera.UnitsPerMeter(from.z);
    painter.Line({from.x, from.y}, {to.x, to.y}, width, width * 0.4f, Tinted(color).Faded(fade));
    painter.Line({from.x, from.y}, {to.x, to.y}, width * 0.35f, width * 0.1f, Ink::Paper.WithAlpha(fade));
}

// A blade sweeps across the sector, and the ground behind it stays dark for a moment.
void Particles::PaintSweep(Painter& painter, const Camera& camera, float fade) {
    constexpr int Slices = 16;
    const glm::vec3 ahead = ToPicture(gameObject->Forward());
    const glm::vec3 middle = SeenAt(), aside(ahead.z, 0, -ahead.x);
    const auto edge = [&](int i) {
        const float angle = glm::radians(halfAngle) * (2 * static_cast<float>(i) / Slices - 1);
        return camera.ToScreen(middle + (ahead * std::cos(angle) + aside * std::sin(angle)) * (size / 2));
    };
    const glm::vec3 from = camera.ToScreen(middle);
    const Color ink = Tinted(color);
    const int passed = std::min(Slices, static_cast<int>((1 - fade) * 4 * Slices));
    for (int i = 0; i < passed; ++i) {
        const glm::vec3 a = edge(i), b = edge(i + 1);
        if (std::min({from.z, a.z, b.z}) < camera.nearest) continue;
        painter.Fan(std::array{glm::vec2(from), glm::vec2(a), glm::vec2(b)},
                    std::array{ink.Faded(0.2f * fade), ink.Faded(0.6f * fade), ink.Faded(0.6f * fade)});
        const float width = 0.35f * fade * camera.UnitsPerMeter(a.z);
        painter.Line(glm::vec2(a), glm::vec2(b), width, width, ink.Faded(fade));
    }
}

void InkTrail::OnEnable() {
    Renderer::OnEnable();
    m_way.clear();
}

void InkTrail::OnAnimate() {
    for (Point& point : m_way) point.age += Time::Delta();
    std::erase_if(m_way, [&](const Point& point) { return point.age > seconds; });
    m_way.push_back({SeenAt(), 0});
}

void InkTrail::PaintSeen(Painter& painter, const Camera& camera) {
    // Draws brush dabs along the path of the effect.
    const Color ink = Tinted(color).Faded(0.4f);
    for (size_t i = 1; i < m_way.size(); ++i) {
        const Point &from = m_way[i - 1], &to = m_way[i];
        const float strength = 1 - to.age / std::max(seconds, 0.01f);
        const int dabs = std::clamp(static_cast<int>(glm::distance(from.place, to.place) / (width * 0.3f)), 1, 24);
        for (int dab = 0; dab < dabs; ++dab) {
            const glm::vec3 place = camera.ToScreen(glm::mix(from.place, to.place, static_cast<float>(dab) / dabs));
            if (place.z < camera.nearest) continue;
            const float radius = width / 2 * (0.15f + 0.85f * strength) * camera.UnitsPerMeter(place.z);
            painter.Ellipse({place.x, place.y}, {radius, radius * 0.8f}, ink, ink.Faded(strength));
        }
    }
}
