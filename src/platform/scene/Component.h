#pragma once

#include "platform/scene/GameObject.h"
#include "platform/scene/Routine.h"
#include "platform/scene/World.h"

// The base of all scene components. An overridden hook replaces the hook of the base class unless it calls it.
class Component : public Tracked {
public:
    GameObject* gameObject = nullptr;

    bool IsActive() const { return gameObject && gameObject->IsActive(); }
    int Id() const { return gameObject ? gameObject->Id() : 0; }

    template <class T>
    T* Get() const {
        return gameObject->Get<T>();
    }
    // Like dynamic_cast, but much faster, since it compares each pair of classes only once.
    template <class T>
    T* As();

    // Starts a coroutine, which ends with the component or when its object becomes inactive. On an inactive object it
    // doesn't start.
    RoutineHandle StartRoutine(Routine routine, std::string name = {});
    void StopRoutines(std::string_view name);
    void StopAllRoutines();
    // Calls a function after the given number of scaled seconds, at least one frame later, even if the object is
    // inactive by then.
    void After(float seconds, std::function<void()> call);

    ~Component() override = default;

protected:
    Component() = default;

    virtual void OnCreate() {}   // once, after the template or scene is completely built; parents first
    virtual void OnEnable() {}   // each time the object becomes active
    virtual void OnStart() {}    // once, before the first frame in which the object is active
    virtual void OnFrame() {}    // every frame while active
    virtual void OnStep() {}     // every fixed step (Time::FixedStepSeconds of scaled time) while active
    virtual void OnAnimate() {}  // every frame while active, after all OnFrame: animators and tweens
    virtual void OnOverlap(GameObject* /*other*/) {}  // a collider has entered the object's trigger
    virtual void OnAnimationEvent(const std::string& /*event*/, int /*number*/) {}  // a clip has reached this event
    virtual void OnParentChange() {}  // the object or one of its ancestors has a new parent
    virtual void OnDisable() {}       // each time the object becomes inactive, and when it is destroyed
    virtual void OnDestroy() {}
    virtual void OnQuit() {}  // called when the application ends

private:
    friend class World;
    friend class GameObject;
    friend class Animator;
    friend class Collisions;
    friend void Destroy(GameObject*);
    friend void Destroy(Component*);

    // Detects which per-frame hooks a class overrides, so that a frame only visits components that need it. Private
    // overrides can't be checked here and count as overridden.
    enum FrameHook : unsigned { EachFrame = 1, EachStep = 2, Animating = 4 };
    template <class T>
    static constexpr unsigned FrameHooksOf() {
        using BaseHook = void (Component::*)();
        unsigned hooks = EachFrame | EachStep | Animating;
        if constexpr (requires { requires std::is_same_v<decltype(&T::OnFrame), BaseHook>; }) hooks &= ~EachFrame;
        if constexpr (requires { requires std::is_same_v<decltype(&T::OnStep), BaseHook>; }) hooks &= ~EachStep;
        if constexpr (requires { requires std::is_same_v<decltype(&T::OnAnimate), BaseHook>; }) hooks &= ~Animating;
        return hooks;
    }

    template <class T>
    static size_t ClassId() {
        static const size_t id = m_classCount++;
        return id;
    }
    static inline size_t m_classCount = 0;

    size_t m_classId = 0;  // ClassId of the component's own class
    bool m_isCreated = false;
    bool m_isEnabled = false;
    bool m_isStarted = false;
    bool m_hasRoutines = false;  // true once the component has started a routine; never reset
    unsigned m_frameHooks = 0;
    int m_creationOrder = 0;
};

template <class T>
T* Component::As() {
    if constexpr (std::is_same_v<T, Component>) return this;
    enum Result : char { Unknown, No, Yes };
    static std::vector<Result> results;  // by m_classId
    if (m_classId >= results.size()) results.resize(m_classId + 1, Unknown);
    Result& result = results[m_classId];
    if (result == Unknown) result = dynamic_cast<T*>(this) ? Yes : No;
    return result == Yes ? &static_cast<T&>(*this) : nullptr;
}

template <class T>
T* GameObject::Add() {
    static_assert(std::is_base_of_v<Component, T>);
    auto component = std::make_unique<T>();
    T* result = component.get();
    result->Component::m_frameHooks = Component::FrameHooksOf<T>();
    result->Component::m_classId = Component::ClassId<T>();
    AddComponent(std::move(component));
    return result;
}

template <class T>
T* GameObject::Get() const {
    for (Component* component : m_components) {
        if (T* found = component->As<T>()) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> GameObject::GetAll() const {
    std::vector<T*> all;
    for (Component* component : m_components) {
        if (T* found = component->As<T>()) all.push_back(found);
    }
    return all;
}

template <class T>
T* GameObject::FindInSubtree(bool alsoInactive) const {
    if (!alsoInactive && !m_isActive) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const GameObject* child : m_children) {
        if (T* found = child->FindInSubtree<T>(alsoInactive)) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> GameObject::FindAllInSubtree(bool alsoInactive) const {
    if (!alsoInactive && !m_isActive) return {};
    std::vector<T*> all = GetAll<T>();
    for (const GameObject* child : m_children) {
        for (T* found : child->FindAllInSubtree<T>(alsoInactive)) all.push_back(found);
    }
    return all;
}

template <class T>
T* GameObject::FindInAncestors() const {
    for (const GameObject* object = this; object; object = object->m_parent) {
        if (T* found = object->Get<T>()) return found;
    }
    return nullptr;
}

template <class T>
T* FindComponent(bool alsoInactive) {
    for (GameObject* root : World::Roots()) {
        if (T* found = root->FindInSubtree<T>(alsoInactive)) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> FindComponents(bool alsoInactive) {
    std::vector<T*> all;
    for (GameObject* root : World::Roots()) {
        for (T* found : root->FindAllInSubtree<T>(alsoInactive)) all.push_back(found);
    }
    return all;
}
