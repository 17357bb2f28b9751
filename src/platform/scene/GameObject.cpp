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
        object->m_scene = CurrentWorld().building;
    }
    object->Siblings().push_back(object);
    object->m_active = !parent || parent->m_active;
    if (parent && parent->m_ending) World::DestroyTree(object);
    return object;
}

GameObject::~GameObject() = default;

GameObject* GameObject::Find(std::string_view path) {
    const std::string_view first = path.substr(0, path.find('/'));
    const std::function<GameObject*(GameObject*)> search = [&](GameObject* object) -> GameObject* {
        if (!object->m_active) return nullptr;
        if (object->name == first) {
            GameObject* found = first.size() == path.size() ? object : object->Child(path.substr(first.size() + 1));
            if (found && found->m_active) return found;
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

void GameObject::SetLayerOfAll(int newLayer) {
    layer = newLayer;
    for (GameObject* child : m_children) child->SetLayerOfAll(newLayer);
}

void GameObject::SetActive(bool value) {
    if (m_ending || m_activeSelf == value) return;
    m_activeSelf = value;
    UpdateActive();
}

// Updates the effective active state of this object and its descendants. Hooks may change the tree during the update.
void GameObject::UpdateActive() {
    const bool active = m_activeSelf && !IsGone() && (!m_parent || m_parent->m_active);
    if (active == m_active) return;
    m_active = active;
    const std::vector<Component*> components = m_components;
    for (Component* component : components) {
        if (m_active == active) World::SetEnabled(component, active);
    }
    const std::vector<GameObject*> children = m_children;
    for (GameObject* child : children) {
        if (child->m_parent == this) child->UpdateActive();
    }
}

std::vector<GameObject*>& GameObject::Siblings() {
    return m_parent ? m_parent->m_children : m_scene->roots;
}

void GameObject::Unlink() {
    std::erase(Siblings(), this);
}

void GameObject::SetParent(GameObject* parent, Placement placement) {
    if (m_ending || (parent && (parent->m_ending || parent->IsBelow(this)))) return;
    if (placement == Placement::Reset) {
        localPosition = glm::vec3(0);
        localRotation = glm::quat(1, 0, 0, 0);
        localScale = glm::vec3(1);
    }
    if (parent == m_parent) return;
    GameObject* root = Root();
    Unlink();
    m_parent = parent;
    m_scene = parent ? nullptr : root->m_scene;
    m_kept = false;
    Siblings().push_back(this);
    UpdateActive();
    const std::function<void(GameObject*)> tell = [&](GameObject* object) {
        const std::vector<Component*> components = object->m_components;
        for (Component* component : components) component->OnParentChange();
        const std::vector<GameObject*> children = object->m_children;
        for (GameObject* child : children) tell(child);
    };
    tell(this);
}

GameObject* GameObject::Child(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (GameObject* child : m_children) {
        if (child->name != first) continue;
        if (slash == std::string_view::npos) return child;
        if (GameObject* found = child->Child(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

GameObject* GameObject::Root() {
    GameObject* object = this;
    while (object->m_parent) object = object->m_parent;
    return object;
}

bool GameObject::IsBelow(const GameObject* other) const {
    for (const GameObject* object = this; object; object = object->m_parent) {
        if (object == other) return true;
    }
    return false;
}

int GameObject::Index() const {
    const auto& siblings = const_cast<GameObject*>(this)->Siblings();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void GameObject::SetIndex(int index) {
    if (m_ending) return;
    auto& siblings = Siblings();
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp<std::ptrdiff_t>(index, 0, std::ssize(siblings)), this);
}

void GameObject::KeepAcrossScenes() {
    if (m_parent || m_kept || m_ending) return;
    Unlink();
    m_kept = true;
    m_scene = &CurrentWorld().kept;
    Siblings().push_back(this);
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
    localRotation = m_parent ? glm::inverse(m_parent->Rotation()) * rotation : rotation;
}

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
    if (glm::dot(direction, direction) < 1e-12f) return;
    const glm::vec3 forward = glm::normalize(direction);
    const glm::vec3 helper = std::abs(forward.y) > 0.9999f ? glm::vec3(0, 0, -forward.y) : glm::vec3(0, 1, 0);
    const glm::vec3 right = glm::normalize(glm::cross(helper, forward));
    SetRotation(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

void GameObject::Translate(const glm::vec3& ownSpace) {
    SetPosition(Position() + Rotation() * ownSpace);
}

glm::vec3 GameObject::ToWorld(const glm::vec3& localPoint) const {
    const glm::vec3 point = localPosition + localRotation * (localScale * localPoint);
    return m_parent ? m_parent->ToWorld(point) : point;
}

glm::vec3 GameObject::ToLocal(const glm::vec3& worldPoint) const {
    const glm::vec3 point = m_parent ? m_parent->ToLocal(worldPoint) : worldPoint;
    const glm::vec3 turned = glm::inverse(localRotation) * (point - localPosition);
    const auto divide = [](float value, float scale) { return scale == 0 ? 0 : value / scale; };
    return {divide(turned.x, localScale.x), divide(turned.y, localScale.y), divide(turned.z, localScale.z)};
}

glm::vec3 GameObject::DirectionToWorld(const glm::vec3& localDirection) const {
    return Rotation() * localDirection;
}

glm::vec3 GameObject::DirectionToLocal(const glm::vec3& worldDirection) const {
    return glm::inverse(Rotation()) * worldDirection;
}

void GameObject::AddComponent(std::unique_ptr<Component> component) {
    component->gameObject = this;
    m_components.push_back(component.get());
    m_owned.push_back(std::move(component));
    if (m_ending) {
        m_components.back()->MarkGone();
    } else {
        World::Created(m_components.back());
    }
}
