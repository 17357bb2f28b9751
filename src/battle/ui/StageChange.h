#pragma once
#include <functional>

#include "platform/scene/Component.h"

class Label;
class TweenPosition;

// Announces a stage: two strokes of ink run towards each other.
class StageChange : public Component {
public:
    void Show(int cur, int max, std::function<void()> onShowEnd);

    // By the template
    TweenPosition* left = nullptr;
    TweenPosition* right = nullptr;
    Label* leftLb = nullptr;
    Label* rightLb = nullptr;
    float displayDelay = 0.3f;  // seconds that it stands

private:
    void OnMet();
    void End();

    std::function<void()> m_onShowEnd;
};
