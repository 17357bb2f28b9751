#include "city/guide/GuideTarget.h"

#include "platform/ui/Clicks.h"
#include "platform/ui/Gestures.h"
#include "platform/ui/Widget.h"

GuideTarget::GuideTarget(GameObject* object, std::function<void()> clickHandler)
    : m_targetObject(object), clickHandler(std::move(clickHandler)) {
    if (object->Get<Widget>())
        AddClick(object, {this, &GuideTarget::OnClick});
    else
        Gestures::TapHandlers().Add({this, &GuideTarget::OnTap});
}

void GuideTarget::OnTap(const Gesture& tap) {
    if (tap.object && tap.object == m_targetObject) CompleteTarget();
}

// The handler may destroy this object.
void GuideTarget::CompleteTarget() {
    if (const auto handler = std::exchange(clickHandler, nullptr)) handler();
}
