#pragma once

#include <functional>

#include "platform/scene/GameObject.h"

// Calls a handler once when the player taps an object of the interface or the scene, even if the tap destroys the
// object.
class GuideTarget : public Tracked {
public:
    GuideTarget(GameObject* object, std::function<void()> clickHandler);

    bool IsTarget(const GameObject* object) const { return m_targetObject == object; }
    void CompleteTarget();

private:
    void OnClick() { CompleteTarget(); }

    Ref<GameObject> m_targetObject;
    std::function<void()> clickHandler;
};
