/*
 * Moves a progress between 0 and 1 each frame, eases it and hands the factor to the subclass's
 * Apply, which blends between from and to. The Begin functions set both ends and restart the
 * tween, which applies the start value at once. Most reuse the object's tween of that class, so a
 * second Begin redirects the first; TweenValue adds a new one and destroys it at its end.
 */
#include "platform/ui/Tween.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include "platform/scene/Time.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/Widget.h"

namespace {

float ApplyEase(Tween::Ease ease, float t) {
    switch (ease) {
        case Tween::Ease::Linear: return t;
        case Tween::Ease::In: return t * t;
        case Tween::Ease::Out: return t * (2 - t);
        case Tween::Ease::InOut: return glm::smoothstep(0.0f, 1.0f, t);
        case Tween::Ease::Overshoot: {
            const float remaining = t - 1;
            // Starts at 0, passes the end and comes back to 1: at t = 0.6 it gives about 1.1.
            return 1 + 2.7f * remaining * remaining * remaining + 1.7f * remaining * remaining;
        }
        // Peaks at 1 for t = 0.5. Like Shake, it ends at 0, so the object finishes at from.
        case Tween::Ease::Arc: return 4 * t * (1 - t);
        case Tween::Ease::Shake: return std::sin(t * 40) * (1 - t);
    }
    return t;
}

// Starts an object's tween of this class from the current value, and removes the handlers of its previous run.
template <class T, class Value>
T* Start(GameObject* object, float seconds, Value from, Value to) {
    // A reused tween keeps its ease and its choice of clock from the earlier run.
    T* tween = object->GetOrAdd<T>();
    tween->from = from;
    tween->to = to;
    tween->seconds = seconds;
    tween->delay = 0;
    tween->onFinished.Clear();
    tween->Restart();
    return tween;
}

}  // namespace

// Progress is kept, so a tween reversed halfway turns round where it is. The delay counts anew.
void Tween::PlayForward() {
    m_direction = 1;
    m_elapsedSeconds = 0;
}

void Tween::PlayBackward() {
    m_direction = -1;
    m_elapsedSeconds = 0;
}

void Tween::Reset() {
    m_direction = 0;
    m_progress = 0;
    Apply(0);
}

void Tween::Stop() {
    m_direction = 0;
}

void Tween::OnAnimate() {
    if (m_direction == 0) return;
    const float deltaTime = usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta();
    m_elapsedSeconds += deltaTime;
    if (m_elapsedSeconds < delay) return;
    // In the frame in which the delay ends, just the time beyond it counts: with a delay of 0.5,
    // 0.55 elapsed and a frame of 0.1, the step is 0.05.
    const float step = std::min(deltaTime, m_elapsedSeconds - delay);
    m_progress += seconds > 0 ? static_cast<float>(m_direction) * step / seconds : static_cast<float>(m_direction);
    const bool hasEnded = m_direction > 0 ? m_progress >= 1 : m_progress <= 0;
    if (hasEnded) {
        m_progress = m_direction > 0 ? 1.0f : 0.0f;
        // Cleared before the handlers run, so that one of them can start the tween again.
        m_direction = 0;
    }
    Apply(ApplyEase(ease, m_progress));
    if (hasEnded) onFinished.Call();
}

void TweenPosition::OnCreate() {
    Arrangement::AllowMovesByCode(gameObject);
}

void TweenPosition::Apply(float factor) {
    gameObject->localPosition = from + (to - from) * factor;
}

TweenPosition* TweenPosition::Begin(GameObject* object, float seconds, glm::vec3 to) {
    return Start<TweenPosition>(object, seconds, object->localPosition, to);
}

void TweenScale::Apply(float factor) {
    gameObject->localScale = from + (to - from) * factor;
}

TweenScale* TweenScale::Begin(GameObject* object, float seconds, glm::vec3 to) {
    return Start<TweenScale>(object, seconds, object->localScale, to);
}

void TweenRotation::Apply(float factor) {
    // Blends the angles and not the quaternions, so 0 to 360 degrees makes a full turn.
    gameObject->localRotation = glm::quat(glm::radians(from + (to - from) * factor));
}

TweenRotation* TweenRotation::Begin(GameObject* object, float seconds, glm::vec3 to) {
    // Angles read back from a quaternion may differ from those once set: 270 degrees around z come
    // back as -90.
    return Start<TweenRotation>(object, seconds, glm::degrees(glm::eulerAngles(object->localRotation)), to);
}

void TweenColor::Apply(float factor) {
    gameObject->GetOrAdd<Widget>()->color = Color::Mix(from, to, factor);
}

TweenColor* TweenColor::Begin(GameObject* object, float seconds, Color to) {
    return Start<TweenColor>(object, seconds, object->GetOrAdd<Widget>()->color, to);
}

void TweenAlpha::Apply(float factor) {
    gameObject->GetOrAdd<Widget>()->SetAlpha(from + (to - from) * factor);
}

TweenAlpha* TweenAlpha::Begin(GameObject* object, float seconds, float to) {
    return Start<TweenAlpha>(object, seconds, object->GetOrAdd<Widget>()->Alpha(), to);
}

void TweenValue::Apply(float factor) {
    if (onStep) onStep(from + (to - from) * factor);
}

TweenValue* TweenValue::Begin(GameObject* object, float from, float to, float seconds,
                              std::function<void(float)> onStep) {
    auto* tween = object->Add<TweenValue>();
    tween->from = from;
    tween->to = to;
    tween->seconds = seconds;
    tween->onStep = std::move(onStep);
    // The returned pointer is good until the tween ends. Restart below already calls onStep with
    // from, so onStep must be set before it.
    tween->onFinished.Add({tween, [tween] { Destroy(tween); }});
    tween->Restart();
    return tween;
}
