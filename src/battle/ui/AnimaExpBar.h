#pragma once
#include <functional>

#include "platform/ui/Widget.h"

// A bar of experience that fills up, over as many levels as were gained. What is new is pale.
class AnimaExpBar : public Widget {
public:
    float speed = 2;  // hundredths of the bar in a sixtieth of a second
    float delay = 0;  // seconds before it begins

    AnimaExpBar();
    void Show(int curExp, int curMax, int curLv, int newExp, int newMax, int newLv, std::function<void()> onLvUp,
              std::function<void()> onShowEnd);
    void EndOfShow();
    float Value() const { return m_value; }

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    float m_known = 0;  // what he had before
    float m_value = 0;
    float m_left = 0;  // bar lengths still to run
    int m_levels = 0;  // levels still to reach
    float m_wait = 0;
    std::function<void()> m_onLvUp, m_onShowEnd;
};
