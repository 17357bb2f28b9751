/*
 * Makes widgets flash in three ways: by a repeating timer, by a tween whose end is reported to the
 * caller, and by a short countdown started by an event.
 */
#include "app/ui/Blinks.h"

#include "app/EventManager.h"
#include "platform/scene/Time.h"

void SpriteBlink::OnFrame() {
    if (elapsedTime < interval) {
        elapsedTime += Time::Delta() * Time::Scale();
        return;
    }
    // The field starts as false, so the first change hides the target.
    target->enabled = value;
    value = !value;
    elapsedTime = 0;
}

void GlobalBlink::OnCreate() {
    tex->enabled = false;
    tween->onFinished.Add({this, &GlobalBlink::OnTweenFinish});
}

void GlobalBlink::Show(std::function<void()> onShowEnd) {
    showEndHandle = std::move(onShowEnd);
    tex->enabled = true;
    tween->PlayForward();
}

void GlobalBlink::OnTweenFinish() {
    // The callback is taken out before it runs, so it runs once for each Show and may itself call
    // Show with a new callback without losing that one.
    if (const auto handle = std::exchange(showEndHandle, nullptr)) handle();
}

void GlobalBlink::Hide() {
    tex->enabled = false;
    tween->Reset();
}

void MaskBlink::OnCreate() {
    SetVisible(false);
    EventManager::AddEventListener(CustomEventType::Fighter_crit_hurt, {this, &MaskBlink::OnCrit});
}

void MaskBlink::OnFrame() {
    // The request is cleared even while a flash is running, so a hit during a flash isn't saved up
    // for a second one.
    if (std::exchange(show, false) && leftTime <= 0) {
        SetVisible(true);
        leftTime = duration;
    }
    if (leftTime <= 0) return;
    leftTime -= Time::UnscaledDelta();
    if (leftTime <= 0) SetVisible(false);
}

void MaskBlink::SetVisible(bool value) {
    if (auto* mask = Get<Widget>()) mask->enabled = value;
}
