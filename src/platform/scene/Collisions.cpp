#include "platform/scene/Collisions.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace {

std::vector<Collider*>& All() {
    static std::vector<Collider*> all;
    return all;
}

unsigned layersInForce = Collisions::AllLayers;

glm::vec3 CenterOf(const Collider& collider) {
    return collider.gameObject->ToWorld(collider.center);
}

float RadiusOf(const Collider& collider) {
    const glm::vec3 scale = glm::abs(collider.gameObject->Scale());
    return collider.radius * std::max({scale.x, scale.y, scale.z});
}

// Half the size of a collider's axis-aligned bounding box.
glm::vec3 HalfOf(const Collider& collider) {
    return collider.shape == Collider::Shape::Sphere ? glm::vec3(RadiusOf(collider))
                                                     : collider.size * glm::abs(collider.gameObject->Scale()) * 0.5f;
}

bool Overlap(const Collider& one, const Collider& other) {
    const glm::vec3 apart = CenterOf(one) - CenterOf(other);
    if (one.shape == Collider::Shape::Sphere && other.shape == Collider::Shape::Sphere) {
        const float reach = RadiusOf(one) + RadiusOf(other);
        return glm::dot(apart, apart) <= reach * reach;
    }
    const glm::vec3 gap = glm::max(glm::abs(apart) - HalfOf(one) - HalfOf(other), glm::vec3(0));
    return gap == glm::vec3(0);
}

std::optional<float> Meet(const Ray& ray, const Collider& collider) {
    const glm::vec3 center = CenterOf(collider);
    if (collider.shape == Collider::Shape::Sphere) {
        const glm::vec3 toCenter = center - ray.origin;
        const float along = glm::dot(toCenter, ray.direction);
        const float radius = RadiusOf(collider);
        const float off = glm::dot(toCenter, toCenter) - along * along;
        if (along < 0 || off > radius * radius) return {};
        return along - std::sqrt(radius * radius - off);
    }
    const glm::vec3 half = HalfOf(collider);
    float enter = 0, leave = 1e30f;
    for (int axis = 0; axis < 3; ++axis) {
        const float from = center[axis] - half[axis] - ray.origin[axis];
        const float to = center[axis] + half[axis] - ray.origin[axis];
        if (std::abs(ray.direction[axis]) < 1e-9f) {
            if (from > 0 || to < 0) return {};
            continue;
        }
        const float one = from / ray.direction[axis], other = to / ray.direction[axis];
        enter = std::max(enter, std::min(one, other));
        leave = std::min(leave, std::max(one, other));
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

}  // namespace

void Collider::OnEnable() {
    All().push_back(this);
}

void Collider::OnDisable() {
    std::erase(All(), this);
    Forget();
}

void Collider::SetEnabled(bool value) {
    m_on = value;
    if (!value) Forget();
}

void Collider::Forget() {
    m_inside.clear();
    for (Collider* other : All()) std::erase(other->m_inside, this);
}

void Collisions::Step() {
    const std::vector<Collider*> all = All();
    for (Collider* trigger : all) {
        if (!trigger->isTrigger) continue;
        for (Collider* body : all) {
            // A handler may have disabled the trigger or destroyed one of the objects.
            if (!Exists(trigger) || !trigger->m_on || !trigger->IsActive()) break;
            if (!Exists(body) || body == trigger || !body->overlaps || !body->m_on || !body->IsActive()) continue;
            if (body->gameObject == trigger->gameObject) continue;
            const auto known = std::find(trigger->m_inside.begin(), trigger->m_inside.end(), body);
            const bool touches = Overlap(*trigger, *body);
            if (touches == (known != trigger->m_inside.end())) continue;
            if (!touches) {
                trigger->m_inside.erase(known);
                continue;
            }
            trigger->m_inside.push_back(body);
            const std::vector<Component*> components = trigger->gameObject->Components();
            for (Component* component : components) {
                if (Exists(component)) Guarded("OnOverlap", [&] { component->OnOverlap(body->gameObject); });
            }
        }
    }
}

GameObject* Collisions::Pick(const Ray& ray, unsigned layers) {
    GameObject* nearest = nullptr;
    float distance = 1e30f;
    for (const Collider* collider : All()) {
        if (!collider->pickable || !collider->m_on || !((layers >> (collider->gameObject->layer & 31)) & 1u)) continue;
        const std::optional<float> met = Meet(ray, *collider);
        if (met && *met < distance) {
            distance = *met;
            nearest = collider->gameObject;
        }
    }
    return nearest;
}

unsigned Collisions::Layers() {
    return layersInForce;
}
void Collisions::SetLayers(unsigned layers) {
    layersInForce = layers;
}

std::optional<glm::vec3> Collisions::IntersectPlane(const Ray& ray, const glm::vec3& point, const glm::vec3& normal) {
    const float steepness = glm::dot(ray.direction, normal);
    if (std::abs(steepness) < 1e-6f) return {};
    const float distance = glm::dot(point - ray.origin, normal) / steepness;
    if (distance < 0) return {};
    return ray.origin + ray.direction * distance;
}
