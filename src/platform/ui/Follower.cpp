#include "platform/ui/Follower.h"

void Follower::Follow(GameObject* newTarget, Camera* newCamera) {
    target = newTarget;
    camera = newCamera;
    OnAnimate();
}

void Follower::OnAnimate() {
    if (!target) return;
    if (!camera) camera = Camera::Main();
    if (!camera) return;
    const glm::vec3 seen = camera->ToScreen(target->Position() + offset);
    gameObject->SetPosition({seen.x + screenOffset.x, seen.y + screenOffset.y, gameObject->Position().z});
}
