#pragma once
#include <mutex>
#include <string>
#include <typeinfo>

#include "platform/scene/Component.h"

// Base of singleton components, which are created by the first call of Instance():
//
//     class AdManager : public Manager<AdManager> { ... };
//     AdManager::Instance()->StartWatchAd(adId);
template <class T>
class Manager : public Component {
public:
    static T* Instance() {
        const std::lock_guard lock(m_Lock);
        if (!m_Instance) m_Instance = FindComponent<T>();
        if (!m_Instance) {
            m_Instance = GameObject::CreateWith<T>(TypeName() + " (Singleton)");
            m_Instance->gameObject->KeepAcrossScenes();
            m_Instance->InitImmediately();
        }
        return m_Instance.Get();
    }

    virtual void InitImmediately() {}

private:
    void OnQuit() override { m_ShuttingDown = true; }

    static std::string TypeName() {
        const std::string name = typeid(T).name();  // the mangled name starts with the length of the class name
        return name.substr(name.find_first_not_of("0123456789"));
    }

    static inline std::recursive_mutex m_Lock;
    static inline Ref<T> m_Instance;
    static inline bool m_ShuttingDown = false;
};
