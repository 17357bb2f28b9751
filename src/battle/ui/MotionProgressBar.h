#pragma once

#include "platform/ui/Widget.h"

// A health bar in which lost health stays visible in a paler colour for a moment.
class MotionProgressBar : public Widget {
public:
    float delayTime = 0.3f;  // seconds until the pale part (the lost health) shrinks
    float delaySpeed = 1;    // speed at which the pale part shrinks, in percent of the bar per 1/60 second
    bool isLord = false;     // adds a golden frame

    void UpdateProgress(float cur, float max);
    bool IsHurt(float cur) const { return cur < m_currentValue; }
    float Target() const { return m_targetFraction; }
    float TrailFraction() const { return m_trailFraction; }  // end of the pale part, which shows lost health

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    float m_currentValue = 0, m_maxValue = 0;
    float m_targetFraction = 0, m_trailFraction = 0;
    float m_remainingTrailDelay = 0;
};
