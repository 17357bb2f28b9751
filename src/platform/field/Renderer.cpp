/*
 * Keeps the list of active renderers and places each one on the screen. PaintWithCamera sets the
 * painter's origin and scale and stores the fog strength, which Tinted then reads while Paint
 * runs.
 */
#include "platform/field/Renderer.h"

#include <algorithm>

#include "platform/field/DrawnPlace.h"

namespace {

std::vector<Renderer*> s_activeRenderers;

}  // namespace

Fog& Fog::Current() {
    static Fog fog;
    return fog;
}

const std::vector<Renderer*>& Renderer::All() {
    return s_activeRenderers;
}

// An override has to call this one too, or the renderer is missing from All() and its place isn't
// looked up.
void Renderer::OnEnable() {
    s_activeRenderers.push_back(this);
    m_place = DrawnPlace::FindOutermost(gameObject);
}

void Renderer::OnParentChange() {
    m_place = DrawnPlace::FindOutermost(gameObject);
}

void Renderer::OnDisable() {
    std::erase(s_activeRenderers, this);
}

void Renderer::SetMaterials(std::vector<Material> materials) {
    m_materials = std::move(materials);
    for (Material& material : m_materials) {
        if (!material.name.ends_with(" (Instance)")) material.name += " (Instance)";
    }
}

glm::vec3 Renderer::DrawOffset() const {
    return m_place ? m_place->OffsetAt(gameObject->Position()) : glm::vec3(0);
}

void Renderer::PaintWithCamera(Painter& painter, const Camera& camera) {
    const glm::vec3 screenPosition = camera.ToScreen(DrawnPosition());
    if (screenPosition.z < camera.nearPlane) return;
    const Fog& fog = Fog::Current();
    // With fog from 20 to 100 m, a distance of 40 m gives 0.25.
    m_fogStrength = fog.enabled ? std::clamp((screenPosition.z - fog.start) / (fog.end - fog.start), 0.0f, 1.0f) : 0;
    const glm::vec3 scale = gameObject->Scale() * camera.UnitsPerMeter(screenPosition.z);
    painter.Push({screenPosition.x, screenPosition.y}, 0, {scale.x, scale.y});
    Paint(painter);
    painter.Pop();
}

Color Renderer::Tinted(Color color) const {
    if (m_materials.empty()) return color;
    const Color tintedColor = color * m_materials.front().color;
    // The fog takes over the alpha of the tinted colour, so a translucent surface stays equally
    // translucent in fog.
    return m_fogStrength > 0 ? Color::Mix(tintedColor, Fog::Current().color.WithAlpha(tintedColor.a), m_fogStrength)
                             : tintedColor;
}
