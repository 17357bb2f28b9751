#pragma once

#include "platform/scene/GameObject.h"
#include "platform/scene/Routine.h"
#include "platform/scene/World.h"

// The base of everything that acts in a scene. A hook of a subclass replaces its base's unless it calls it.
class Component : public Tracked {
public:
    GameObject* gameObject = nullptr;

    bool IsActive() const { return gameObject && gameObject->IsActive(); }
    int Id() const { return gameObject ? gameObject->Id() : 0; }

    template <class T>
    T* Get() const {
        return gameObject->Get<T>();
    }

    // Routines end with their component or when its object becomes inactive; one started on an inactive object
    // doesn't begin.
    RoutineHandle StartRoutine(Routine routine, std::string name = {});
    void StopRoutines(std::string_view name);
    void StopAllRoutines();
    // A plain call after so many scaled seconds (a frame at the least) that survives deactivation.
    void After(float seconds, std::function<void()> call);

    ~Component() override = default;

protected:
    Component() = default;

    virtual void OnCreate() {}   // once; for all that a template or scene builds when that is through, parents first
    virtual void OnEnable() {}   // each time the object becomes active
    virtual void OnStart() {}    // once, before the first frame of the active object
    virtual void OnFrame() {}    // each frame while active
    virtual void OnStep() {}     // each fixed step (Time::StepLength of scaled time) while active
    virtual void OnAnimate() {}  // each frame while active, after every OnFrame: animators, tweens
    virtual void OnTouch(GameObject* /*other*/) {}                        // a trigger volume was entered
    virtual void OnClip(const std::string& /*event*/, int /*number*/) {}  // an animation reached an event
    virtual void OnParentChange() {}                                      // the object or one above it got a new parent
    virtual void OnDisable() {}  // each time the object becomes inactive, and when it is destroyed
    virtual void OnDestroy() {}
    virtual void OnQuit() {}  // the application ends

private:
    friend class World;
    friend class GameObject;
    friend class Animator;
    friend class Touching;
    friend void Destroy(GameObject*);
    friend void Destroy(Component*);

    // Which of the hooks of every frame a class has, so that the frame walks over nothing else. One that leads back to
    // the empty version here is none; what is private can't be reached from here and is the class's own.
    enum Hook : unsigned { EachFrame = 1, EachStep = 2, Animating = 4 };
    template <class T>
    static constexpr unsigned HooksOf() {
        using Empty = void (Component::*)();
        unsigned hooks = EachFrame | EachStep | Animating;
        if constexpr (requires { requires std::is_same_v<decltype(&T::OnFrame), Empty>; }) hooks &= ~EachFrame;
        if constexpr (requires { requires std::is_same_v<decltype(&T::OnStep), Empty>; }) hooks &= ~EachStep;
        if constexpr (requires { requires std::is_same_v<decltype(&T::OnAnimate), Empty>; }) hooks &= ~Animating;
        return hooks;
    }

    bool m_created = false;
    bool m_enabled = false;
    bool m_started = false;
    bool m_hasRoutines = false;  // or had some
    unsigned m_hooks = 0;
    int m_order = 0;  // of its creation
};

template <class T>
T* GameObject::Add() {
    static_assert(std::is_base_of_v<Component, T>);
    auto component = std::make_unique<T>();
    T* result = component.get();
    result->Component::m_hooks = Component::HooksOf<T>();
    AddComponent(std::move(component));
    return result;
}

template <class T>
T* GameObject::Get() const {
    for (Component* component : m_components) {
        if (auto* found = dynamic_cast<T*>(component)) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> GameObject::GetAll() const {
    std::vector<T*> all;
    for (Component* component : m_components) {
        if (auto* found = dynamic_cast<T*>(component)) all.push_back(found);
    }
    return all;
}

template <class T>
T* GameObject::GetBelow(bool alsoInactive) const {
    if (!alsoInactive && !m_active) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const GameObject* child : m_children) {
        if (T* found = child->GetBelow<T>(alsoInactive)) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> GameObject::GetAllBelow(bool alsoInactive) const {
    if (!alsoInactive && !m_active) return {};
    std::vector<T*> all = GetAll<T>();
    for (const GameObject* child : m_children) {
        for (T* found : child->GetAllBelow<T>(alsoInactive)) all.push_back(found);
    }
    return all;
}

template <class T>
T* GameObject::GetAbove() const {
    for (const GameObject* object = this; object; object = object->m_parent) {
        if (T* found = object->Get<T>()) return found;
    }
    return nullptr;
}

template <class T>
T* FindComponent(bool alsoInactive) {
    for (GameObject* root : World::Roots()) {
        if (T* found = root->GetBelow<T>(alsoInactive)) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> FindComponents(bool alsoInactive) {
    std::vector<T*> all;
    for (GameObject* root : World::Roots()) {
        for (T* found : root->GetAllBelow<T>(alsoInactive)) all.push_back(found);
    }
    return all;
}
