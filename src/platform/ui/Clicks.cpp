/*
 * Stores the handlers of taps, presses and drags in a listener on the object and runs those of a
 * click. The free functions create the listener on demand and do nothing for an object that
 * doesn't exist.
 */
#include "platform/ui/Clicks.h"

#include "platform/services/Sound.h"

ClickListener* ClickListener::Of(GameObject* object) {
    return Exists(object) ? object->GetOrAdd<ClickListener>() : nullptr;
}

void ClickListener::Click() {
    if (!enabled) return;
    if (!sound.empty() && (clickHandler || !addedClickHandlers.Empty())) Sound::PlayInterfaceSound(sound);
    // Held in a local variable, because the handler may destroy this listener together with its
    // object, and then no member can be read.
    GameObject* const object = gameObject;
    HandlerList<GameObject*> addedHandlers =
        addedClickHandlers;  // a copy, since the click handler may destroy the object
    CallSafely("click", [&] { clickHandler(object); });
    addedHandlers.Call(object);
}

void OnClick(GameObject* object, Handler<GameObject*> handler) {
    // Handlers from AddClick are kept in a list of their own, so they survive this replacement.
    if (ClickListener* listener = ClickListener::Of(object)) listener->clickHandler = std::move(handler);
}

void AddClick(GameObject* object, Handler<GameObject*> handler) {
    if (ClickListener* listener = ClickListener::Of(object)) listener->addedClickHandlers.Add(std::move(handler));
}

void OnPress(GameObject* object, Handler<GameObject*, bool> handler) {
    if (ClickListener* listener = ClickListener::Of(object)) listener->pressHandler = std::move(handler);
}

void OnDrag(GameObject* object, Handler<GameObject*, glm::vec2> handler) {
    if (ClickListener* listener = ClickListener::Of(object)) listener->dragHandler = std::move(handler);
}

void OnDragEnd(GameObject* object, Handler<GameObject*> handler) {
    if (ClickListener* listener = ClickListener::Of(object)) listener->dragEndHandler = std::move(handler);
}

void SetClickable(GameObject* object, bool value) {
    // This adds a listener even for false, so an object that had none blocks taps from then on.
    if (ClickListener* listener = ClickListener::Of(object)) listener->enabled = value;
}
