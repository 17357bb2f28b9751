#include "platform/field/Renderer.h"

namespace {

std::vector<Renderer*>& Active() {
    static std::vector<Renderer*> active;
    return active;
}

}  // namespace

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

void Renderer::PaintSeen(Painter& painter, const Camera& camera) {
    const glm::vec3 place = camera.ToScreen(gameObject->Position());
    if (place.z < camera.nearest) return;
    const glm::vec3 scale = gameObject->Scale() * camera.UnitsPerMeter(place.z);
    painter.Push({place.x, place.y}, 0, {scale.x, scale.y});
    Paint(painter);
    painter.Pop();
}

Color Renderer::Tinted(Color color) const {
    if (m_materials.empty()) return color;
    const Color& tint = m_materials.front().color;
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}
