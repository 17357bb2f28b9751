#pragma once

#include <functional>

#include "platform/scene/GameObject.h"

struct Gesture;

// Hears of the tap on an object that completes a step, in the interface or in the scene. Once, and also when the tap
// ends the object.
class GuideTarget : public Tracked {
public:
    GuideTarget(GameObject* object, std::function<void()> clickHandler);

    bool IsAt(const GameObject* object) const { return m_object == object; }
    void CompleteTarget();

private:
    void OnClick(GameObject*) { CompleteTarget(); }
    void OnTap(const Gesture& tap);

    Ref<GameObject> m_object;
    std::function<void()> clickHandler;
};
