#pragma once

#include "platform/ui/Widget.h"

// A health bar that shows what was just lost: the pale part behind it waits a moment and then follows.
class MotionProgressBar : public Widget {
public:
    float delayTime = 0.3f;  // seconds that the pale part waits
    float delaySpeed = 1;    // hundredths of the bar that it then runs in a sixtieth of a second
    bool isLord = false;     // framed with gold

    void UpdateProgress(float cur, float max);
    bool IsHurt(float cur) const { return cur < m_cur; }
    float Target() const { return m_target; }
    float Trailing() const { return m_trailing; }  // where the pale part ends

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    float m_cur = 0, m_max = 0;
    float m_target = 0, m_trailing = 0;
    float m_wait = 0;
};
