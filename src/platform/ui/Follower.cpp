#include "platform/ui/Follower.h"

#include "platform/ui/Arrangement.h"

void Follower::Follow(GameObject* newTarget, Camera* newCamera) {
    target = newTarget;
    camera = newCamera;
    OnAnimate();
}

void Follower::OnCreate() {
    Arrangement::Release(gameObject);
}

void Follower::OnAnimate() {
    if (!target) return;
    const Camera* eye = camera.Get();
    for (const Camera* each : Camera::All()) {
        if (!camera && each->Shows(target->layer) && (!eye || each->layers == Collisions::AllLayers)) eye = each;
    }
    const bool isSeen = eye && eye->Shows(target->layer);
    SetHidden(!isSeen);
    if (!isSeen) return;
    const glm::vec3 seen = eye->ToScreen(target->Position() + offset);
    gameObject->SetPosition({seen.x + screenOffset.x, seen.y + screenOffset.y, gameObject->Position().z});
}

void Follower::SetHidden(bool value) {
    if (value == m_alpha.has_value()) return;
    auto* widget = gameObject->GetOrAdd<Widget>();
    if (value) m_alpha = widget->Alpha();
    widget->SetAlpha(value ? 0 : *std::exchange(m_alpha, {}));
}
