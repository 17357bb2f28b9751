#pragma once
#include "app/fx/BaseEffect.h"
#include "platform/field/Particles.h"
#include "platform/scene/Animator.h"
#include "platform/ui/Tween.h"

// Particles on an object and all below it.
class ParticleEffect : public BaseEffect {
public:
    Particles* target = nullptr;
    bool playOnAwake = false;  // also starts by itself whenever its object appears

    void StartShow() override;
    void StopShow(Action onStopAction) override;

private:
    void OnEnable() override;
    void Play();
};

// The ground that an area covers: as much as its template says unless somebody tells the radius after each start.
class GroundEffect : public ParticleEffect {
public:
    float usualSize = 0;

    void Cover(float radius) { target->size = 2 * radius; }
    void CoverFront(float radius, float halfAngle) {
        Cover(radius);
        target->halfAngle = halfAngle;
        target->look = Particles::Look::Sweep;
    }
    void StartShow() override {
        target->size = usualSize;
        target->look = Particles::Look::Rings;
        ParticleEffect::StartShow();
    }
};

// A clip: a looping one runs while its switch is on, any other is triggered.
class Anima_Effect : public BaseEffect {
public:
    static constexpr const char* StayPlay = "stayPlay";  // the switch of a loop that ends at once

    Animator* anima = nullptr;
    std::string playParam = StayPlay;
    bool isLoopEffect = false;

    void StartShow() override;
    void StopShow(Action onStopAction) override;
    void OnEffectAnimaEnd();

private:
    void OnClip(const std::string& event, int number) override;
    void Play();
};

// Movements and fadings of widgets.
class TweenEffect : public BaseEffect {
public:
    std::vector<Tween*> tweenGroup;

    void StartShow() override;
    void StopShow(Action onStopAction) override;
};

// Particles that fade when they are stopped.
class XEffect_Effect : public BaseEffect {
public:
    GameObject* xEffect = nullptr;
    float fadeOutTime = -1;  // unscaled seconds; at once for 0 or less

    void StartShow() override;
    void StopShow(Action onStopAction) override;

private:
    void SetStrength(float strength);
    void OnFaded();

    TweenValue* m_fading = nullptr;  // while it stops
};

// A sound, in the group of the current battle scene.
class SoundEffect : public BaseEffect {
public:
    std::string audioClip;
    float volume = 1;

    void StartShow() override;

private:
    void OnCreate() override;
    void Play();
};
