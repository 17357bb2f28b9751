#pragma once
#include "app/fx/BaseEffect.h"
#include "platform/field/Particles.h"
#include "platform/scene/Animator.h"
#include "platform/ui/Tween.h"

// Controls the particles on an object and its descendants.
class ParticleEffect : public BaseEffect {
public:
    Particles* target = nullptr;
    bool playOnAwake = false;  // true if the particles also start when their object is activated

    void StartShow() override;
    void StopShow(Action onStopAction) override;

private:
    void OnEnable() override;
    void Play();
};

// An effect on the ground that covers an area. Each start resets the radius to the template's, so set another radius
// after the start.
class GroundEffect : public ParticleEffect {
public:
    float defaultDiameter = 0;

    void SetRadius(float radius) { target->size = 2 * radius; }
    void SetSector(float radius, float halfAngle) {
        SetRadius(radius);
        target->sweepHalfAngle = halfAngle;
    }
    void StartShow() override {
        target->size = defaultDiameter;
        target->sweepHalfAngle = 180;
        ParticleEffect::StartShow();
    }
};

// Plays an animation: a looping one runs while a bool parameter of the animator is set, others are started by a
// trigger.
class Anima_Effect : public BaseEffect {
public:
    static constexpr const char* LoopParameter = "stayPlay";  // the animator's bool parameter for looping animations

    Animator* anima = nullptr;
    std::string playParam = LoopParameter;
    bool isLoopEffect = false;

    void StartShow() override;
    void StopShow(Action onStopAction) override;
    void OnEffectAnimaEnd();

private:
    void OnAnimationEvent(const std::string& event, int number) override;
    void Play();
};

// Plays the tweens of widgets.
class TweenEffect : public BaseEffect {
public:
    std::vector<Tween*> tweenGroup;

    void StartShow() override;
    void StopShow(Action onStopAction) override;
};

// Particles that fade out when they are stopped.
class XEffect_Effect : public BaseEffect {
public:
    GameObject* fadingObject = nullptr;
    float fadeOutTime = -1;  // unscaled seconds; 0 or less: no fade

    void StartShow() override;
    void StopShow(Action onStopAction) override;

private:
    void SetOpacity(float opacity);
    void OnFaded();

    TweenValue* m_fadeTween = nullptr;  // animation of the fade; null if there is none
};

// Ends its effect when the fight is over, so that nothing falls on the result.
class EndWithFight : public BaseEffect {
private:
    void OnCreate() override;
    void OnFightEnd();
};

// Plays a sound from the sound group of the current battle scene.
class SoundEffect : public BaseEffect {
public:
    std::string audioClip;
    float volume = 1;

    void StartShow() override;

private:
    void OnCreate() override;
    void Play();
};
