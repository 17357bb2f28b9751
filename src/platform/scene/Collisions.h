#pragma once

#include <glm/vec3.hpp>
#include <optional>

#include "platform/scene/Component.h"

// A sphere or an axis-aligned box for trigger overlaps and picking. Colliders don't block movement. A trigger calls
// OnOverlap on the components of its object for each collider that enters it, and again after one of the two was
// disabled and enabled.
class Collider : public Component {
public:
    enum class Shape { Sphere, Box } shape = Shape::Sphere;
    glm::vec3 center{0};
    float radius = 0.5f;
    glm::vec3 size{1};  // size of a box; unused for spheres
    bool isTrigger = false;
    bool isPickable = true;
    bool isDetectable = true;  // whether triggers detect this collider

    void SetEnabled(bool value);  // enabled by default
    bool IsEnabled() const { return m_isEnabled; }

    void OnDisable() override;
    void OnEnable() override;

private:
    friend class Collisions;
    void ClearOverlaps();
    bool m_isEnabled = true;
    std::vector<const Collider*> m_overlappingColliders;
};

struct Ray {
    glm::vec3 origin{0};
    glm::vec3 direction{0, 0, 1};
};

// Trigger overlaps and ray casts.
class Collisions {
public:
    static constexpr unsigned AllLayers = ~0u;

    static void DetectOverlaps();  // called after each fixed step
    // The nearest pickable collider on these layers; by default on the layers set by SetActiveLayers.
    static GameObject* PickObject(const Ray& ray, unsigned layerMask = ActiveLayers());
    static unsigned ActiveLayers();  // bit mask of the layers that Pick uses by default
    static void SetActiveLayers(unsigned layerMask);
    // Intersection of a ray with the plane through a point.
    static std::optional<glm::vec3> IntersectPlane(const Ray& ray, const glm::vec3& point, const glm::vec3& normal);
};
