/*
 * Registers for an object's clicks and uses up the handler on the first one.
 */
#include "city/guide/GuideTarget.h"

#include "platform/ui/Clicks.h"

GuideTarget::GuideTarget(GameObject* object, std::function<void()> clickHandler)
    : m_targetObject(object), clickHandler(std::move(clickHandler)) {
    AddClick(object, {this, &GuideTarget::OnClick});
}

// The handler may destroy this object.
void GuideTarget::CompleteTarget() {
    // The local keeps the running handler alive if this object is destroyed; the emptied member
    // makes repeated calls do nothing.
    if (const auto handler = std::exchange(clickHandler, nullptr)) handler();
}
