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

// A named place in a scene that carries components. It belongs to its parent, a root to its scene. Destroying it runs
// the disable and destroy hooks of all below it at once; from then on it reads as none (Exists, Ref), and so does what
// is added to it.
class GameObject final : public Tracked {
public:
    // A new object at the top of the current scene or below a parent. It has no components yet.
    static GameObject* Create(std::string name, GameObject* parent = nullptr);
    // A new object that carries a new component T.
    template <class T>
    static T* With(std::string name, GameObject* parent = nullptr) {
        return Create(std::move(name), parent)->Add<T>();
    }
    // The first active object with this name, or this path, in the loaded scenes.
    static GameObject* Find(std::string_view path);

    std::string name;
    int layer = 0;
    void SetLayerOfAll(int newLayer);  // this object and all below it

    int Id() const { return m_id; }  // unique in the run

    // Activity: an object is active while it and all above it are switched on.
    void SetActive(bool value);
    bool ActiveSelf() const { return m_activeSelf; }
    bool IsActive() const { return m_active; }

    // The tree. A new parent either resets the placement (zero, unturned, scale one) or keeps the local one; without a
    // parent the object stands at the top of the scene it is in.
    enum class Placement { Reset, Keep };
    void SetParent(GameObject* parent, Placement placement = Placement::Reset);
    void Detach() { SetParent(nullptr, Placement::Keep); }
    GameObject* Parent() const { return m_parent; }
    const std::vector<GameObject*>& Children() const { return m_children; }
    GameObject* Child(std::string_view path) const;  // "Label" or "bg/bg1/Label", also below inactive objects
    GameObject* Root();
    bool IsBelow(const GameObject* other) const;  // other itself included
    int Index() const;                            // among its siblings
    void SetIndex(int index);
    void KeepAcrossScenes();  // acts on a root only; a mark below a root does nothing

    // Placement.
    glm::vec3 localPosition{0};
    glm::quat localRotation{1, 0, 0, 0};
    glm::vec3 localScale{1};
    glm::vec3 Position() const;
    void SetPosition(const glm::vec3& position);
    glm::quat Rotation() const;
    void SetRotation(const glm::quat& rotation);
    glm::vec3 Scale() const;
    glm::vec3 Forward() const;  // z of its own space
    glm::vec3 Right() const;
    glm::vec3 Up() const;
    void LookAt(const glm::vec3& point);
    void Translate(const glm::vec3& ownSpace);             // along its own axes
    glm::vec3 ToWorld(const glm::vec3& localPoint) const;  // a point of its space
    glm::vec3 ToLocal(const glm::vec3& worldPoint) const;
    glm::vec3 DirectionToWorld(const glm::vec3& localDirection) const;
    glm::vec3 DirectionToLocal(const glm::vec3& worldDirection) const;

    // Components. Base classes count; several of one class may stand on one object.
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
    T* GetBelow(bool alsoInactive = false) const;  // this object first, then all below it
    template <class T>
    std::vector<T*> GetAllBelow(bool alsoInactive = false) const;
    template <class T>
    T* GetAbove() const;  // this object first, then all above it
    const std::vector<Component*>& Components() const { return m_components; }

    ~GameObject() override;  // by the scene alone; the game calls Destroy

private:
    friend class World;
    friend class Component;
    friend void Destroy(GameObject*);
    friend void Destroy(Component*);

    GameObject() = default;
    void AddComponent(std::unique_ptr<Component> component);
    void UpdateActive();
    void Unlink();
    std::vector<GameObject*>& Siblings();

    int m_id = 0;
    bool m_activeSelf = true;
    bool m_active = false;
    bool m_kept = false;
    bool m_ending = false;     // its last hooks run, or have run
    Scene* m_scene = nullptr;  // of a root
    GameObject* m_parent = nullptr;
    std::vector<GameObject*> m_children;
    std::vector<Component*> m_components;
    std::vector<std::unique_ptr<Component>> m_owned;  // destroyed ones stay readable
};

void Destroy(GameObject* object);
void Destroy(Component* component);
// The first component of a class in the loaded scenes, active objects only unless asked otherwise.
template <class T>
T* FindComponent(bool alsoInactive = false);
template <class T>
std::vector<T*> FindComponents(bool alsoInactive = false);

#include "platform/scene/Component.h"
