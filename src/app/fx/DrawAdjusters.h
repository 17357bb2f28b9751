#pragma once
#include "platform/field/Particles.h"
#include "platform/ui/Tween.h"

class Widget;

// Components that change how effects are drawn.

// On creation: raises the render queue of every material on its object and its descendants.
class AdjustRenderQueue : public Component {
public:
    int adjustRenderQueue = 0;

private:
    void OnCreate() override;
};

// On creation: sets the render queue of the main material of every renderer on its object and its descendants.
class SetRenderQueue : public Component {
public:
    int targetRenderQueue = 0;

private:
    void OnCreate() override;
};

// Keeps an effect in front of its widget.
class UIEffectRQAdjust : public Component {
public:
    Widget* targetWidget = nullptr;
    int adjustRenderQueue = 1;

    void SetRQ();  // sets the render queue of all renderers, including inactive ones

private:
    void OnEnable() override;
};

// Scrolls the texture of a material.
class UVAnimaEffect : public Component {
public:
    bool ignoreTimeScale = false;
    Renderer* target = nullptr;
    float xSpeed = 0, ySpeed = 0;

private:
    void OnFrame() override;
};

// Stretches particles along a beam between two fighters.
class StretchParticle : public Component {
public:
    std::vector<Particles*> targetList;
    float unit = 1;  // length scale of the particles for a stretch factor of 1

    void Stretch(float factor);
};

// Sets the start delay of all particles on its object and its descendants. Setting StartSet applies it once, in the
// next frame.
class ParticleDelay : public Component {
public:
    float Delay = 0;
    bool StartSet = false;

private:
    void OnFrame() override;
};

// Replaces all materials on its object and its descendants. Setting `start` applies it once, in the next frame.
class MatReplaceTool : public Component {
public:
    Material srcMat;
    bool start = false;

private:
    void OnFrame() override;
};

// Animates a float parameter of its renderer's material.
class TweenMatFloat : public Tween {
public:
    std::string tweenPropertyName;
    float from = 0, to = 0;

protected:
    void Apply(float factor) override;
};

// Animates a colour parameter of one of its renderer's materials.
class TweenCustomColor : public Tween {
public:
    std::string colorProperty;
    Color from, to;
    size_t targetMatIndex = 0;  // ignored if there is only one material

    // Animates a widget's colour, starting at its current one. (The component itself animates a material.)
    static TweenColor* Begin(GameObject* go, float duration, Color color) {
        return TweenColor::Begin(go, duration, color);
    }

protected:
    void Apply(float factor) override;
};
