/*
 * Tests colliders against each other and against rays. Colliders add themselves to one shared list
 * while their objects are active. DetectOverlaps compares the triggers with that list, remembers
 * in each trigger which colliders are inside it, and calls the handlers only when a new one
 * enters. Handlers may change the scene, so it works on copies and checks again that objects
 * exist. PickObject goes through the same list for the nearest hit along a ray.
 */
#include "platform/scene/Collisions.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace {

std::vector<Collider*> s_allColliders;

unsigned activeLayers = Collisions::AllLayers;

glm::vec3 CenterOf(const Collider& collider) {
    return collider.gameObject->ToWorld(collider.center);
}

// A sphere stays a sphere under uneven scale: the largest axis counts, so radius 0.5 with scale
// (1, 3, 2) gives 1.5.
float RadiusOf(const Collider& collider) {
    const glm::vec3 scale = glm::abs(collider.gameObject->Scale());
    return collider.radius * std::max({scale.x, scale.y, scale.z});
}

// Half the size of a collider's axis-aligned bounding box.
glm::vec3 HalfSizeOf(const Collider& collider) {
    return collider.shape == Collider::Shape::Sphere ? glm::vec3(RadiusOf(collider))
                                                     : collider.size * glm::abs(collider.gameObject->Scale()) * 0.5f;
}

// Two spheres are compared exactly, by squared distance to save the root. Any pair with a box
// compares bounding boxes, so a sphere near a box's corner can count as overlapping before its
// surface reaches it. Touching counts as overlapping.
bool DoOverlap(const Collider& one, const Collider& other) {
    const glm::vec3 difference = CenterOf(one) - CenterOf(other);
    if (one.shape == Collider::Shape::Sphere && other.shape == Collider::Shape::Sphere) {
        const float radiusSum = RadiusOf(one) + RadiusOf(other);
        return glm::dot(difference, difference) <= radiusSum * radiusSum;
    }
    const glm::vec3 gap = glm::max(glm::abs(difference) - HalfSizeOf(one) - HalfSizeOf(other), glm::vec3(0));
    return gap == glm::vec3(0);
}

// Returns the distance along the ray, which requires a direction of length 1.
std::optional<float> Intersect(const Ray& ray, const Collider& collider) {
    const glm::vec3 center = CenterOf(collider);
    if (collider.shape == Collider::Shape::Sphere) {
        const glm::vec3 toCenter = center - ray.origin;
        const float distanceAlongRay = glm::dot(toCenter, ray.direction);
        const float radius = RadiusOf(collider);
        // Pythagoras gives the squared distance from the centre to the ray's line. For a centre 10
        // ahead on the line and radius 2 it is 100 - 100 = 0, and the hit is at 10 - 2 = 8.
        const float squaredDistance = glm::dot(toCenter, toCenter) - distanceAlongRay * distanceAlongRay;
        if (distanceAlongRay < 0 || squaredDistance > radius * radius) return {};
        return distanceAlongRay - std::sqrt(radius * radius - squaredDistance);
    }
    const glm::vec3 halfSize = HalfSizeOf(collider);
    // Narrows the stretch of the ray that lies between the box's faces on all three axes. Starting
    // at 0 gives distance 0 for an origin inside the box, and rejects a box behind it, where leave
    // becomes negative.
    float enter = 0, leave = 1e30f;
    for (int axis = 0; axis < 3; ++axis) {
        const float slabStart = center[axis] - halfSize[axis] - ray.origin[axis];
        const float slabEnd = center[axis] + halfSize[axis] - ray.origin[axis];
        // A ray parallel to these two faces never crosses them, so it misses unless its origin
        // already lies between them. Dividing would give infinity or NaN.
        if (std::abs(ray.direction[axis]) < 1e-9f) {
            if (slabStart > 0 || slabEnd < 0) return {};
            continue;
        }
        const float firstCrossing = slabStart / ray.direction[axis], secondCrossing = slabEnd / ray.direction[axis];
        enter = std::max(enter, std::min(firstCrossing, secondCrossing));
        leave = std::min(leave, std::max(firstCrossing, secondCrossing));
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

}  // namespace

void Collider::OnEnable() {
    s_allColliders.push_back(this);
}

void Collider::OnDisable() {
    std::erase(s_allColliders, this);
    ClearOverlaps();
}

void Collider::SetEnabled(bool value) {
    m_isEnabled = value;
    if (!value) ClearOverlaps();
}

// Forgets overlaps in both directions, so that no trigger keeps a pointer to this collider and a
// later overlap counts as a new entry. The own list is cleared separately, since OnDisable has
// already taken this collider off the shared list.
void Collider::ClearOverlaps() {
    m_overlappingColliders.clear();
    for (Collider* other : s_allColliders) std::erase(other->m_overlappingColliders, this);
}

void Collisions::DetectOverlaps() {
    // Handlers may enable or disable colliders, which changes the shared list. Colliders added
    // during this pass are first tested in the next one.
    const std::vector<Collider*> all = s_allColliders;
    for (Collider* trigger : all) {
        if (!trigger->isTrigger) continue;
        for (Collider* collider : all) {
            // A handler may have disabled the trigger or destroyed one of the objects.
            if (!Exists(trigger) || !trigger->m_isEnabled || !trigger->IsActive()) break;
            if (!Exists(collider) || collider == trigger || !collider->isDetectable || !collider->m_isEnabled ||
                !collider->IsActive())
                continue;
            if (collider->gameObject == trigger->gameObject) continue;
            const auto entry =
                std::find(trigger->m_overlappingColliders.begin(), trigger->m_overlappingColliders.end(), collider);
            const bool isOverlapping = DoOverlap(*trigger, *collider);
            // Only a change matters: a collider that was already inside, or still is outside,
            // needs nothing.
            if (isOverlapping == (entry != trigger->m_overlappingColliders.end())) continue;
            if (!isOverlapping) {
                trigger->m_overlappingColliders.erase(entry);
                continue;
            }
            // Must be recorded before the handlers run: if one disables the collider,
            // ClearOverlaps has to find this entry to remove it.
            trigger->m_overlappingColliders.push_back(collider);
            const std::vector<Component*> components = trigger->gameObject->Components();
            for (Component* component : components) {
                if (Exists(component)) CallSafely("OnOverlap", [&] { component->OnOverlap(collider->gameObject); });
            }
        }
    }
}

GameObject* Collisions::PickObject(const Ray& ray, unsigned layerMask) {
    GameObject* nearest = nullptr;
    float distance = 1e30f;
    // The list holds no colliders of inactive objects, so only the collider's own switches and its
    // layer are checked. At equal distance the one enabled first wins.
    for (const Collider* collider : s_allColliders) {
        if (!collider->isPickable || !collider->m_isEnabled ||
            !((layerMask >> (collider->gameObject->layer & 31)) & 1u))
            continue;
        const std::optional<float> hitDistance = Intersect(ray, *collider);
        if (hitDistance && *hitDistance < distance) {
            distance = *hitDistance;
            nearest = collider->gameObject;
        }
    }
    return nearest;
}

unsigned Collisions::ActiveLayers() {
    return activeLayers;
}
void Collisions::SetActiveLayers(unsigned layerMask) {
    activeLayers = layerMask;
}

// The normal may point to either side and have any length well above zero, since both cancel in
// the division. From a height of 10 straight down to a plane at 0 with the normal upwards, -10 /
// -1 gives distance 10. Planes parallel to the ray or behind its origin give no result.
std::optional<glm::vec3> Collisions::IntersectPlane(const Ray& ray, const glm::vec3& point, const glm::vec3& normal) {
    const float directionDotNormal = glm::dot(ray.direction, normal);
    if (std::abs(directionDotNormal) < 1e-6f) return {};
    const float distance = glm::dot(point - ray.origin, normal) / directionDotNormal;
    if (distance < 0) return {};
    return ray.origin + ray.direction * distance;
}
