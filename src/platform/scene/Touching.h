#pragma once

#include <glm/vec3.hpp>
#include <optional>

#include "platform/scene/Component.h"

// Where a body can be touched and picked: a sphere or an upright box around a point of its object. Colliders never
// block a movement. A trigger reports each body that enters it to every component of its own object (OnTouch). When
// either of them is switched off and on again, it is reported anew.
class Collider : public Component {
public:
    enum class Shape { Sphere, Box } shape = Shape::Sphere;
    glm::vec3 center{0};
    float radius = 0.5f;
    glm::vec3 size{1};  // of a box
    bool isTrigger = false;
    bool pickable = true;
    bool touchable = true;  // whether triggers feel it

    void SetEnabled(bool value);  // as its maker leaves it: on
    bool IsEnabled() const { return m_on; }

    void OnDisable() override;
    void OnEnable() override;

private:
    friend class Touching;
    void Forget();
    bool m_on = true;
    std::vector<const Collider*> m_inside;
};

struct Ray {
    glm::vec3 origin{0};
    glm::vec3 direction{0, 0, 1};
};

// What touches, and what a ray meets.
class Touching {
public:
    static constexpr unsigned AllLayers = ~0u;

    static void Step();  // raises the touches of a fixed step
    // The nearest pickable collider on these layers: those in force unless told otherwise.
    static GameObject* Pick(const Ray& ray, unsigned layers = Layers());
    static unsigned Layers();  // one bit a layer
    static void SetLayers(unsigned layers);
    // Where a ray meets the plane through a point.
    static std::optional<glm::vec3> MeetPlane(const Ray& ray, const glm::vec3& point, const glm::vec3& normal);
};
