#pragma once

#include <functional>
#include <glm/vec3.hpp>

#include "platform/scene/Component.h"
#include "platform/ui/Color.h"

// Interpolates a value over time. It only runs while its object is active, in unscaled time by default, and must be
// started explicitly.
class Tween : public Component {
public:
    float seconds = 0.3f;
    float delay = 0;
    bool usesUnscaledTime = true;
    enum class Ease {
        Linear,
        In,
        Out,
        InOut,
        Overshoot,
        Arc,    // to the end and back, like a thrown ball
        Shake,  // swings around the start, with decreasing amplitude
    } ease = Ease::Out;
    HandlerList<> onFinished;  // raised when the tween ends, forwards or backwards

    void PlayForward();   // animates from the current value to the end
    void PlayBackward();  // animates from the current value back to the start
    void Reset();         // jumps to the start without an animation
    void Stop();          // stops at the current value
    void Restart() {
        Reset();
        PlayForward();
    }
    bool IsRunning() const { return m_direction != 0; }
    float Progress() const { return m_progress; }  // 0 at the start, 1 at the end

    void OnAnimate() override;

protected:
    virtual void Apply(float factor) = 0;

private:
    float m_progress = 0;
    float m_elapsedSeconds = 0;
    int m_direction = 0;
};

class TweenPosition : public Tween {
public:
    glm::vec3 from{0}, to{0};
    // Moves an object from its current position, starting immediately.
    static TweenPosition* Begin(GameObject* object, float seconds, glm::vec3 to);
    void OnCreate() override;

protected:
    void Apply(float factor) override;
};

class TweenScale : public Tween {
public:
    glm::vec3 from{1}, to{1};
    static TweenScale* Begin(GameObject* object, float seconds, glm::vec3 to);

protected:
    void Apply(float factor) override;
};

class TweenRotation : public Tween {
public:
    glm::vec3 from{0}, to{0};  // degrees around x, y and z
    static TweenRotation* Begin(GameObject* object, float seconds, glm::vec3 to);

protected:
    void Apply(float factor) override;
};

class TweenColor : public Tween {  // changes the colour of its object's widget
public:
    Color from, to;
    static TweenColor* Begin(GameObject* object, float seconds, Color to);

protected:
    void Apply(float factor) override;
};

class TweenAlpha : public Tween {  // changes the opacity of its object's widget and all descendants
public:
    float from = 1, to = 1;
    static TweenAlpha* Begin(GameObject* object, float seconds, float to);

protected:
    void Apply(float factor) override;
};

// Animates any value by calling a function with each step.
class TweenValue : public Tween {
public:
    float from = 0, to = 1;
    std::function<void(float)> onStep;
    // Starts immediately and ends with its object. Each call creates a new tween.
    static TweenValue* Begin(GameObject* object, float from, float to, float seconds,
                             std::function<void(float)> onStep);

protected:
    void Apply(float factor) override;
};
