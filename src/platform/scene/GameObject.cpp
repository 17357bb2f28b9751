/*
 * Keeps the tree of objects: who is whose child, which objects are active, and where they are in
 * the world. Sibling lists belong to the parent or, for roots, to the scene, and
 * ObjectsWithSameParent chooses between them, so an object must leave its old list before its
 * parent or scene changes. Active state is cached and passed down the tree by UpdateActive,
 * whereas world positions, rotations and scales are computed through the ancestors on each call.
 * Loops that call hooks run over copies, because hooks may alter the tree.
 */
#include "platform/scene/GameObject.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "platform/scene/WorldState.h"

GameObject* GameObject::Create(std::string name, GameObject* parent) {
    static int lastId = 0;
    auto* object = new GameObject;
    object->name = std::move(name);
    object->m_id = ++lastId;
    object->m_parent = parent;
    if (parent) {
        object->layer = parent->layer;
    } else {
        // Must be set before ObjectsWithSameParent, which reads the scene of a root.
        object->m_scene = CurrentWorld().buildTarget;
    }
    object->ObjectsWithSameParent().push_back(object);
    object->m_isActive = !parent || parent->m_isActive;
    // A child created under a parent that is being destroyed is destroyed too, but the caller
    // still receives the pointer.
    if (parent && parent->m_isBeingDestroyed) World::DestroyTree(object);
    return object;
}

GameObject::~GameObject() = default;

// Searches depth first and skips inactive subtrees. The first name may match at any depth, the
// rest must follow directly below: for "bg/Label", each active "bg" is tried until one has an
// active "Label".
GameObject* GameObject::Find(std::string_view path) {
    const std::string_view firstName = path.substr(0, path.find('/'));
    const std::function<GameObject*(GameObject*)> search = [&](GameObject* object) -> GameObject* {
        if (!object->m_isActive) return nullptr;
        if (object->name == firstName) {
            GameObject* found =
                firstName.size() == path.size() ? object : object->Child(path.substr(firstName.size() + 1));
            // Child also finds inactive objects, so the end of the path needs its own check.
            if (found && found->m_isActive) return found;
        }
        for (GameObject* child : object->m_children) {
            if (GameObject* found = search(child)) return found;
        }
        return nullptr;
    };
    for (GameObject* root : World::Roots()) {
        if (GameObject* found = search(root)) return found;
    }
    return nullptr;
}

void GameObject::SetLayerRecursively(int newLayer) {
    layer = newLayer;
    for (GameObject* child : m_children) child->SetLayerRecursively(newLayer);
}

void GameObject::SetActive(bool value) {
    if (m_isBeingDestroyed || m_isActiveSelf == value) return;
    m_isActiveSelf = value;
    UpdateActive();
}

// Updates the effective active state of this object and its descendants. Hooks may change the tree during the update.
void GameObject::UpdateActive() {
    const bool isActive = m_isActiveSelf && !IsDestroyed() && (!m_parent || m_parent->m_isActive);
    // Descendants depend on this object only through m_isActive, so if it stays the same, nothing
    // below can change.
    if (isActive == m_isActive) return;
    m_isActive = isActive;
    const std::vector<Component*> components = m_components;
    for (Component* component : components) {
        // If a hook has switched the object back, the nested update has already handled the
        // components, and this outer loop must not apply its outdated value.
        if (m_isActive == isActive) World::SetEnabled(component, isActive);
    }
    const std::vector<GameObject*> children = m_children;
    for (GameObject* child : children) {
        // A child that a hook has moved elsewhere was already updated by SetParent.
        if (child->m_parent == this) child->UpdateActive();
    }
}

std::vector<GameObject*>& GameObject::ObjectsWithSameParent() {
    return m_parent ? m_parent->m_children : m_scene->rootObjects;
}

void GameObject::RemoveFromParent() {
    std::erase(ObjectsWithSameParent(), this);
}

void GameObject::SetParent(GameObject* parent, Placement placement) {
    // Refusing a parent from the object's own subtree, or the object itself, prevents a cycle,
    // which would make Root loop forever. The transform then stays unchanged too.
    if (m_isBeingDestroyed || (parent && (parent->m_isBeingDestroyed || parent->IsInSubtreeOf(this)))) return;
    if (placement == Placement::Reset) {
        localPosition = glm::vec3(0);
        localRotation = glm::quat(1, 0, 0, 0);
        localScale = glm::vec3(1);
    }
    // Comes after the reset, so setting the same parent again with Placement::Reset still resets
    // the transform.
    if (parent == m_parent) return;
    // Only roots know their scene, so the root has to be found before the link to the old parent
    // is cut. A detached object then becomes a root of that same scene.
    GameObject* root = Root();
    RemoveFromParent();
    m_parent = parent;
    m_scene = parent ? nullptr : root->m_scene;
    m_isKeptAcrossScenes = false;
    ObjectsWithSameParent().push_back(this);
    UpdateActive();
    // Tells the whole subtree, parents first, once the new parent and active state are in place.
    const std::function<void(GameObject*)> notify = [&](GameObject* object) {
        const std::vector<Component*> components = object->m_components;
        for (Component* component : components) component->OnParentChange();
        const std::vector<GameObject*> children = object->m_children;
        for (GameObject* child : children) notify(child);
    };
    notify(this);
}

GameObject* GameObject::Child(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view firstName = path.substr(0, slash);
    for (GameObject* child : m_children) {
        if (child->name != firstName) continue;
        if (slash == std::string_view::npos) return child;
        // Siblings may share a name, so if the rest of the path isn't found below one, the next is
        // tried.
        if (GameObject* found = child->Child(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

GameObject* GameObject::Root() {
    GameObject* object = this;
    while (object->m_parent) object = object->m_parent;
    return object;
}

bool GameObject::IsInSubtreeOf(const GameObject* other) const {
    for (const GameObject* object = this; object; object = object->m_parent) {
        if (object == other) return true;
    }
    return false;
}

int GameObject::Index() const {
    // The cast is needed only because ObjectsWithSameParent isn't const; the list isn't changed.
    const auto& siblings = const_cast<GameObject*>(this)->ObjectsWithSameParent();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void GameObject::SetIndex(int index) {
    if (m_isBeingDestroyed) return;
    auto& siblings = ObjectsWithSameParent();
    std::erase(siblings, this);
    // The index counts in the list without this object: moving A in A, B, C to index 1 gives B, A,
    // C. Values outside the list are clamped to its start or end.
    siblings.insert(siblings.begin() + std::clamp<std::ptrdiff_t>(index, 0, std::ssize(siblings)), this);
}

void GameObject::KeepAcrossScenes() {
    if (m_parent || m_isKeptAcrossScenes || m_isBeingDestroyed) return;
    // Has to precede the change of m_scene, or the object would be looked up in the wrong list and
    // stay in the old one.
    RemoveFromParent();
    m_isKeptAcrossScenes = true;
    m_scene = &CurrentWorld().keptObjects;
    ObjectsWithSameParent().push_back(this);
}

glm::vec3 GameObject::Position() const {
    return m_parent ? m_parent->ToWorld(localPosition) : localPosition;
}

void GameObject::SetPosition(const glm::vec3& position) {
    localPosition = m_parent ? m_parent->ToLocal(position) : position;
}

glm::quat GameObject::Rotation() const {
    return m_parent ? m_parent->Rotation() * localRotation : localRotation;
}

void GameObject::SetRotation(const glm::quat& rotation) {
    // The inverse cancels the parent's rotation, which Rotation multiplies in from the left.
    localRotation = m_parent ? glm::inverse(m_parent->Rotation()) * rotation : rotation;
}

// Multiplies the scales axis by axis and ignores rotations between the levels.
glm::vec3 GameObject::Scale() const {
    return m_parent ? m_parent->Scale() * localScale : localScale;
}

glm::vec3 GameObject::Forward() const {
    return Rotation() * glm::vec3(0, 0, 1);
}
glm::vec3 GameObject::Right() const {
    return Rotation() * glm::vec3(1, 0, 0);
}
glm::vec3 GameObject::Up() const {
    return Rotation() * glm::vec3(0, 1, 0);
}

void GameObject::LookAt(const glm::vec3& point) {
    const glm::vec3 direction = point - Position();
    // Closer than a millionth of a unit there is no usable direction, and normalizing could divide
    // by zero, so the rotation is kept.
    if (glm::dot(direction, direction) < 1e-12f) return;
    const glm::vec3 forward = glm::normalize(direction);
    // Looking almost straight up or down, the y axis is nearly parallel to forward and their cross
    // product almost vanishes. The z axis takes its place, backwards when looking up and forwards
    // when looking down.
    const glm::vec3 worldUp = std::abs(forward.y) > 0.9999f ? glm::vec3(0, 0, -forward.y) : glm::vec3(0, 1, 0);
    const glm::vec3 right = glm::normalize(glm::cross(worldUp, forward));
    SetRotation(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

void GameObject::Translate(const glm::vec3& localOffset) {
    SetPosition(Position() + Rotation() * localOffset);
}

// Scales, rotates, then moves, and repeats this in each ancestor. With position 1 and scale 2 on
// the x axis, local 3 becomes 1 + 2 * 3 = 7.
glm::vec3 GameObject::ToWorld(const glm::vec3& localPoint) const {
    const glm::vec3 point = localPosition + localRotation * (localScale * localPoint);
    return m_parent ? m_parent->ToWorld(point) : point;
}

// Undoes ToWorld in reverse order, starting at the root: 7 becomes (7 - 1) / 2 = 3. An axis with
// scale 0 has no inverse and gives 0.
glm::vec3 GameObject::ToLocal(const glm::vec3& worldPoint) const {
    const glm::vec3 point = m_parent ? m_parent->ToLocal(worldPoint) : worldPoint;
    const glm::vec3 unrotated = glm::inverse(localRotation) * (point - localPosition);
    const auto divide = [](float value, float scale) { return scale == 0 ? 0 : value / scale; };
    return {divide(unrotated.x, localScale.x), divide(unrotated.y, localScale.y), divide(unrotated.z, localScale.z)};
}

// Applies no scale or position, so a direction keeps its length.
glm::vec3 GameObject::DirectionToWorld(const glm::vec3& localDirection) const {
    return Rotation() * localDirection;
}

glm::vec3 GameObject::DirectionToLocal(const glm::vec3& worldDirection) const {
    return glm::inverse(Rotation()) * worldDirection;
}

// Add fills in the class id and frame hooks before this call, and gameObject is set before the
// world learns of the component. m_ownedComponents holds the ownership, m_components plain
// pointers for searching. On an object being destroyed, the component is marked as destroyed at
// once and never announced to the world.
void GameObject::AddComponent(std::unique_ptr<Component> component) {
    component->gameObject = this;
    m_components.push_back(component.get());
    m_ownedComponents.push_back(std::move(component));
    if (m_isBeingDestroyed) {
        m_components.back()->MarkDestroyed();
    } else {
        World::OnComponentCreated(m_components.back());
    }
}
