#pragma once
#include "platform/field/Particles.h"
#include "platform/ui/Tween.h"

class Widget;

// Small components that change how effects are drawn. Those that act on "every renderer" mean the active ones on their
// object and below it.

// At creation: raises the render queue of every material.
class AdjustRenderQueue : public Component {
public:
    int adjustRenderQueue = 0;

private:
    void OnCreate() override;
};

// At creation: gives the main material of every renderer this render queue.
class SetRenderQueue : public Component {
public:
    int targetRenderQueue = 0;

private:
    void OnCreate() override;
};

// Keeps an effect in front of the widget that it belongs to.
class UIEffectRQAdjust : public Component {
public:
    Widget* targetWidget = nullptr;
    int adjustRenderQueue = 1;

    void SetRQ();  // of every renderer, inactive ones included

private:
    void OnEnable() override;
};

// Lets the picture of a material run along.
class UVAnimaEffect : public Component {
public:
    bool ignoreTimeScale = false;
    Renderer* target = nullptr;
    float xSpeed = 0, ySpeed = 0;

private:
    void OnFrame() override;
};

// Stretches particles, for a beam between two fighters.
class StretchParticle : public Component {
public:
    std::vector<Particles*> targetList;
    float unit = 1;  // metres for a factor of 1

    void Stretch(float factor);
};

// Once, when it is told to start: delays all particles on its object and below it.
class ParticleDelay : public Component {
public:
    float Delay = 0;
    bool StartSet = false;

private:
    void OnFrame() override;
};

// Once, when it is told to start: every renderer gets this material in place of each of its own.
class MatReplaceTool : public Component {
public:
    Material srcMat;
    bool start = false;

private:
    void OnFrame() override;
};

// Moves a named number of its renderer's material.
class TweenMatFloat : public Tween {
public:
    std::string tweenPropertyName;
    float from = 0, to = 0;

protected:
    void Apply(float factor) override;
};

// Moves a named colour of a material of its renderer.
class TweenCustomColor : public Tween {
public:
    std::string colorProperty;
    Color from, to;
    size_t targetMatIndex = 0;  // counts only where there are several

    // Something else: the colour of a widget, from what it is now.
    static TweenColor* Begin(GameObject* go, float duration, Color color) {
        return TweenColor::Begin(go, duration, color);
    }

protected:
    void Apply(float factor) override;
};
