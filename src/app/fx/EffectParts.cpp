/*
 * Implements the parts that an EffectController starts and stops, such as particles, animations,
 * tweens and sounds. The action passed to StopShow reports that the part is done, so a part that
 * ends gradually keeps it in stopAction and calls it later, while the others hand it to BaseEffect
 * at once. EndWithFight works the other way round and stops its controller.
 */
#include "app/fx/EffectParts.h"

#include "app/EngineUtils.h"
#include "app/EventManager.h"
#include "app/fx/EffectController.h"
#include "app/sound/SoundManager.h"

void BaseEffect::StartAfterDelay(Action start) {
    // The delay runs in unscaled time, whatever IgnoreTimeScale says.
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(delay, std::move(start)));
}

void ParticleEffect::OnEnable() {
    if (playOnAwake) Play();
}

void ParticleEffect::StartShow() {
    StartAfterDelay([this] { Play(); });
}

void ParticleEffect::Play() {
    if (!target) return;
    for (Particles* particles : target->gameObject->FindAllInSubtree<Particles>())
        particles->usesUnscaledTime = IgnoreTimeScale;
    Particles::Play(target->gameObject);
}

void ParticleEffect::StopShow(Action onStopAction) {
    if (target) Particles::Stop(target->gameObject);
    BaseEffect::StopShow(std::move(onStopAction));
}

void Anima_Effect::StartShow() {
    StartAfterDelay([this] { Play(); });
}

void Anima_Effect::Play() {
    if (!anima) return;
    anima->usesUnscaledTime = IgnoreTimeScale;
    if (isLoopEffect) {
        anima->Set(playParam, true);
    } else {
        anima->Trigger(playParam);
    }
}

void Anima_Effect::StopShow(Action onStopAction) {
    if (anima && isLoopEffect) {
        // With a parameter of its own, the action waits for the event "OnEffectAnimaEnd", and
        // BaseEffect gets an empty one below. With LoopParameter it is passed on at once.
        if (playParam != LoopParameter) {
            stopAction = std::exchange(onStopAction, nullptr);  // stopAction is called when the clip ends
        }
        anima->Set(playParam, false);
    } else if (anima) {
        // Clears a trigger that the animator hasn't consumed yet, so that the animation doesn't
        // start after the stop.
        anima->ResetTrigger(playParam);
    }
    BaseEffect::StopShow(std::move(onStopAction));
}

void Anima_Effect::OnAnimationEvent(const std::string& event, int) {
    if (event == "OnEffectAnimaEnd") OnEffectAnimaEnd();
}

void Anima_Effect::OnEffectAnimaEnd() {
    if (const Action action = std::exchange(stopAction, nullptr)) action();
}

void TweenEffect::StartShow() {
    for (Tween* tween : tweenGroup) tween->Restart();
}

void TweenEffect::StopShow(Action onStopAction) {
    for (Tween* tween : tweenGroup) tween->Reset();
    BaseEffect::StopShow(std::move(onStopAction));
}

void XEffect_Effect::StartShow() {
    if (!fadingObject) return;
    // A fade that is still running would go on lowering the opacity that is set to 1 below.
    Destroy(std::exchange(m_fadeTween, nullptr));
    fadingObject->SetActive(true);
    SetOpacity(1);
    for (Particles* particles : fadingObject->FindAllInSubtree<Particles>())
        particles->usesUnscaledTime = IgnoreTimeScale;
    Particles::Play(fadingObject);
}

void XEffect_Effect::StopShow(Action onStopAction) {
    if (!fadingObject || fadeOutTime <= 0 || !IsActive()) {
        if (fadingObject) Particles::Stop(fadingObject);
        BaseEffect::StopShow(std::move(onStopAction));
        return;
    }
    stopAction = std::move(onStopAction);
    // A second stop during the fade replaces the action but lets the fade go on from its current
    // opacity.
    if (Exists(m_fadeTween)) return;
    m_fadeTween = TweenValue::Begin(gameObject, 1, 0, fadeOutTime, [this](float opacity) { SetOpacity(opacity); });
    m_fadeTween->onFinished.Add({this, &XEffect_Effect::OnFaded});
}

void XEffect_Effect::OnFaded() {
    Particles::Stop(fadingObject);
    if (const Action action = std::exchange(stopAction, nullptr)) action();
}

void XEffect_Effect::SetOpacity(float opacity) {
    for (Particles* particles : fadingObject->FindAllInSubtree<Particles>()) {
        for (Material& material : particles->Materials()) material.color.a = opacity;
    }
}

void EndWithFight::OnCreate() {
    for (const CustomEventType end : FightEndEvents)
        EventManager::AddEventListener(end, {this, &EndWithFight::OnFightEnd});
}

void EndWithFight::OnFightEnd() {
    // The listener stays registered while the effect is hidden in the pool, and this check keeps
    // such an effect from being returned again.
    if (IsActive()) Get<EffectController>()->StopShowWithReturn();
}

void SoundEffect::OnCreate() {
    SoundManager::AddSound(audioClip);
}

void SoundEffect::StartShow() {
    StartAfterDelay([this] { Play(); });
}

void SoundEffect::Play() {
    SoundManager::PlaySound(audioClip, volume);
}
