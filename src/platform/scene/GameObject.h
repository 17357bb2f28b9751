#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Tracked.h"

class Component;
struct Scene;

// A named object in a scene that holds components. It belongs to its parent, or to its scene if it is a root.
// Destroying it calls the disable and destroy hooks of the whole subtree at once; after that, Exists returns false and
// Ref is null for all of it.
class GameObject final : public Tracked {
public:
    // Creates an object without components, as a child of parent or as a root of the current scene.
    static GameObject* Create(std::string name, GameObject* parent = nullptr);
    // Creates an object with a component T.
    template <class T>
    static T* CreateWith(std::string name, GameObject* parent = nullptr) {
        return Create(std::move(name), parent)->Add<T>();
    }
    // Finds the first active object with this name or path in the loaded scenes.
    static GameObject* Find(std::string_view path);

    std::string name;
    int layer = 0;
    void SetLayerRecursively(int newLayer);  // sets the layer of this object and all descendants

    int Id() const { return m_id; }  // unique during the run

    // An object is active if it and all its ancestors are switched on.
    void SetActive(bool value);
    bool ActiveSelf() const { return m_isActiveSelf; }
    bool IsActive() const { return m_isActive; }

    // A new parent either resets position, rotation and scale or keeps the local values. Without a parent, the object
    // becomes a root of its scene.
    enum class Placement { Reset, Keep };
    void SetParent(GameObject* parent, Placement placement = Placement::Reset);
    void Detach() { SetParent(nullptr, Placement::Keep); }
    GameObject* Parent() const { return m_parent; }
    const std::vector<GameObject*>& Children() const { return m_children; }
    GameObject* Child(std::string_view path) const;  // "Label" or "bg/bg1/Label"; also finds inactive objects
    GameObject* Root();
    bool IsInSubtreeOf(const GameObject* other) const;  // also true if both are the same object
    int Index() const;                                  // index among its siblings
    void SetIndex(int index);
    void KeepAcrossScenes();  // survives scene changes; only works for root objects

    // Position, rotation and scale; those named "local" are relative to the parent, the others to the world.
    glm::vec3 localPosition{0};
    glm::quat localRotation{1, 0, 0, 0};
    glm::vec3 localScale{1};
    glm::vec3 Position() const;
    void SetPosition(const glm::vec3& position);
    glm::quat Rotation() const;
    void SetRotation(const glm::quat& rotation);
    glm::vec3 Scale() const;
    glm::vec3 Forward() const;  // the local z axis in world space
    glm::vec3 Right() const;
    glm::vec3 Up() const;
    void LookAt(const glm::vec3& point);
    void Translate(const glm::vec3& localOffset);          // moves the object along its own axes
    glm::vec3 ToWorld(const glm::vec3& localPoint) const;  // converts a point from local to world space
    glm::vec3 ToLocal(const glm::vec3& worldPoint) const;
    glm::vec3 DirectionToWorld(const glm::vec3& localDirection) const;
    glm::vec3 DirectionToLocal(const glm::vec3& worldDirection) const;

    // Components. They can also be found by a base class; an object can have several of the same class.
    template <class T>
    T* Add();
    template <class T>
    T* Get() const;
    template <class T>
    T* GetOrAdd() {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const;
    template <class T>
    T* FindInSubtree(bool alsoInactive = false) const;  // searches this object, then its descendants
    template <class T>
    std::vector<T*> FindAllInSubtree(bool alsoInactive = false) const;
    template <class T>
    T* FindInAncestors() const;  // searches this object, then its ancestors
    const std::vector<Component*>& Components() const { return m_components; }

    ~GameObject() override;  // only called by the scene: use Destroy

private:
    friend class World;
    friend class Component;
    friend void Destroy(GameObject*);
    friend void Destroy(Component*);

    GameObject() = default;
    void AddComponent(std::unique_ptr<Component> component);
    void UpdateActive();
    void RemoveFromParent();
    std::vector<GameObject*>& ObjectsWithSameParent();

    int m_id = 0;
    bool m_isActiveSelf = true;
    bool m_isActive = false;
    bool m_isKeptAcrossScenes = false;
    bool m_isBeingDestroyed = false;  // whether DestroyTree has started on this object
    Scene* m_scene = nullptr;         // only set for roots
    GameObject* m_parent = nullptr;
    std::vector<GameObject*> m_children;
    std::vector<Component*> m_components;
    std::vector<std::unique_ptr<Component>>
        m_ownedComponents;  // destroyed components stay readable until the scene is left
};

void Destroy(GameObject* object);
void Destroy(Component* component);
// Finds the first component of a class in the loaded scenes; by default only on active objects.
template <class T>
T* FindComponent(bool alsoInactive = false);
template <class T>
std::vector<T*> FindComponents(bool alsoInactive = false);

#include "platform/scene/Component.h"
