#pragma once
#include <functional>

#include "platform/scene/Component.h"

class Label;
class TweenPosition;

// Announces a stage with two brush strokes that move towards each other.
class StageChange : public Component {
public:
    void Show(int cur, int max, std::function<void()> onShowEnd);

    // Set by the widget template.
    TweenPosition* left = nullptr;
    TweenPosition* right = nullptr;
    Label* announcementStartLb = nullptr;
    Label* announcementEndLb = nullptr;
    float displayDelay = 0.3f;  // seconds until the announcement fades out

private:
    void OnBrushesMet();
    void End();

    std::function<void()> m_onShowEnd;
};
