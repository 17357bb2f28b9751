#pragma once

#include <functional>
#include <glm/vec3.hpp>

#include "platform/scene/Component.h"
#include "platform/ui/Color.h"

// Moves something from one value to another. It runs only while its object is active, on unscaled time unless told
// otherwise, and stands still until it is started.
class Tween : public Component {
public:
    float seconds = 0.3f;
    float delay = 0;
    bool unscaled = true;
    enum class Ease {
        Linear,
        In,
        Out,
        InOut,
        Overshoot,
        Arc,    // to the end and back, as a thrown ball
        Shake,  // around the start, ever less
    } ease = Ease::Out;
    HandlerList<> onFinished;  // reached the end of its way, forward or back

    void Forward();  // from where it is to the end
    void Back();     // from where it is to the start
    void Reset();    // stands at the start
    void Stop();     // stands where it is
    void Restart() {
        Reset();
        Forward();
    }
    bool IsRunning() const { return m_direction != 0; }
    float Progress() const { return m_progress; }  // 0 at the start, 1 at the end

    void OnAnimate() override;

protected:
    virtual void Apply(float factor) = 0;

private:
    float m_progress = 0;
    float m_waited = 0;
    int m_direction = 0;
};

class TweenPosition : public Tween {
public:
    glm::vec3 from{0}, to{0};
    // Starts at once from the present place.
    static TweenPosition* Begin(GameObject* object, float seconds, glm::vec3 to);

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

class TweenColor : public Tween {  // of the widget on its object
public:
    Color from, to;
    static TweenColor* Begin(GameObject* object, float seconds, Color to);

protected:
    void Apply(float factor) override;
};

class TweenAlpha : public Tween {  // of the widget on its object, and so of all below it
public:
    float from = 1, to = 1;
    static TweenAlpha* Begin(GameObject* object, float seconds, float to);

protected:
    void Apply(float factor) override;
};

// Any value: the call gets each step of it.
class TweenValue : public Tween {
public:
    float from = 0, to = 1;
    std::function<void(float)> step;
    // Starts at once and ends with its object; a new one each time.
    static TweenValue* Begin(GameObject* object, float from, float to, float seconds, std::function<void(float)> step);

protected:
    void Apply(float factor) override;
};
