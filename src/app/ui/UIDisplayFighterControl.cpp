/*
 * Turns a model with the finger and lets it swing back after release. Dragging and the return
 * routine both write the rotation of targetTrans, so each new drag step or release first stops a
 * running return.
 */
#include "app/ui/UIDisplayFighterControl.h"

#include "platform/scene/Time.h"
#include "player/DisplayFighter.h"

void UIDisplayFighterControl::SetCurDisplayFighter(DisplayFighter* fighter) {
    curFighter = fighter;
}

void UIDisplayFighterControl::OnCreate() {
    OnClick(gameObject, {this, &UIDisplayFighterControl::ClickOn});
    OnDrag(gameObject, {this, &UIDisplayFighterControl::DragObj});
    OnDragEnd(gameObject, {this, &UIDisplayFighterControl::DragEnd});
    // The return ends at this rotation, so targetTrans must be set before creation.
    initRot = targetTrans->localRotation;
}

void UIDisplayFighterControl::ClickOn() {
    if (curFighter) curFighter->ShowReact();
}

void UIDisplayFighterControl::DragObj(GameObject*, glm::vec2 delta) {
    m_turnBackRoutine.Stop();
    targetTrans->localRotation =
        targetTrans->localRotation * glm::angleAxis(glm::radians(-delta.x), glm::vec3(0, 1, 0));
}

void UIDisplayFighterControl::DragEnd() {
    m_turnBackRoutine.Stop();
    m_turnBackRoutine = StartRoutine(BackToNormal());
}

Routine UIDisplayFighterControl::BackToNormal() {
    const auto degreesLeft = [this] {
        // A quaternion and its negative are the same rotation, hence abs; min keeps rounding
        // errors out of the domain of acos.
        return glm::degrees(2 * std::acos(std::min(std::abs(glm::dot(targetTrans->localRotation, initRot)), 1.0f)));
    };
    float t = 0;
    while (degreesLeft() > 1) {
        t += Time::Delta();
        // Both the start rotation and t advance each frame, so the turn speeds up and ends after
        // one second at the latest.
        targetTrans->localRotation = glm::slerp(targetTrans->localRotation, initRot, std::min(t, 1.0f));
        co_await NextFrame();
    }
    targetTrans->localRotation = initRot;
}
