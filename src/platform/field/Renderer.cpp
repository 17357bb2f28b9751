#include "platform/field/Renderer.h"

#include <algorithm>

namespace {

std::vector<Renderer*>& Active() {
    static std::vector<Renderer*> active;
    return active;
}

}  // namespace

Fog& Fog::Now() {
    static Fog fog;
    return fog;
}

const std::vector<Renderer*>& Renderer::All() {
    return Active();
}

void Renderer::OnEnable() {
    Active().push_back(this);
}

void Renderer::OnDisable() {
    std::erase(Active(), this);
}

void Renderer::SetMaterials(std::vector<Material> materials) {
    m_materials = std::move(materials);
    for (Material& material : m_materials) {
        if (!material.name.ends_with(" (Instance)")) material.name += " (Instance)";
    }
}

glm::vec3 Renderer::DrawOffset() const {
    const glm::vec3 from = with ? with->DrawOffset() : glm::vec3(0);
    if (!toward) return from;
    const glm::vec3 place = gameObject->Position();
    const float left = glm::distance(place, toward->gameObject->Position());
    const float done = with ? glm::distance(place, with->gameObject->Position()) : 0;
    return glm::mix(from, toward->DrawOffset(), done / std::max(done + left, 0.01f));
}

void Renderer::PaintSeen(Painter& painter, const Camera& camera) {
    const glm::vec3 place = camera.ToScreen(SeenAt());
    if (place.z < camera.nearest) return;
    const Fog& fog = Fog::Now();
    m_mist = fog.enabled ? std::clamp((place.z - fog.start) / (fog.end - fog.start), 0.0f, 1.0f) : 0;
    const glm::vec3 scale = gameObject->Scale() * camera.UnitsPerMeter(place.z);
    painter.Push({place.x, place.y}, 0, {scale.x, scale.y});
    Paint(painter);
    painter.Pop();
}

Color Renderer::Tinted(Color color) const {
    if (m_materials.empty()) return color;
    const Color tinted = color * m_materials.front().color;
    return m_mist > 0 ? Color::Mix(tinted, Fog::Now().color.WithAlpha(tinted.a), m_mist) : tinted;
}
