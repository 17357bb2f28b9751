/*
 * Places its object each frame at the projected position of a target, and makes it transparent
 * while no camera shows the target's layer.
 */
#include "platform/ui/Follower.h"

#include "platform/scene/Camera.h"
#include "platform/ui/Arrangement.h"

void Follower::Follow(GameObject* newTarget) {
    target = newTarget;
    OnAnimate();
}

void Follower::OnCreate() {
    Arrangement::IgnoreLayout(gameObject);
}

void Follower::OnAnimate() {
    if (!target) return;
    const Camera* viewingCamera = nullptr;
    for (const Camera* each : Camera::All()) {
        // The first suitable camera is kept unless a later one has all layers in its mask.
        if (each->Shows(target->layer) && (!viewingCamera || each->layerMask == Collisions::AllLayers))
            viewingCamera = each;
    }
    const bool isVisible = viewingCamera && viewingCamera->Shows(target->layer);
    SetHidden(!isVisible);
    if (!isVisible) return;
    const glm::vec3 projected = viewingCamera->ToScreen(target->Position() + offset);
    gameObject->SetPosition({projected.x + screenOffset.x, projected.y + screenOffset.y, gameObject->Position().z});
}

void Follower::SetHidden(bool value) {
    // A repeated call must not save the alpha again, since it is 0 while hidden and the real value
    // would be lost.
    if (value == m_alphaBeforeHiding.has_value()) return;
    auto* widget = gameObject->GetOrAdd<Widget>();
    if (value) m_alphaBeforeHiding = widget->Alpha();
    widget->SetAlpha(value ? 0 : *std::exchange(m_alphaBeforeHiding, {}));
}
