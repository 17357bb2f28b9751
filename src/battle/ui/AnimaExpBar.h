#pragma once
#include <functional>

#include "platform/ui/Widget.h"

// A bar that animates gained experience, over several levels if necessary. The gained part is paler.
class AnimaExpBar : public Widget {
public:
    float speed = 2;  // percent of the bar per 1/60 second
    float delay = 0;  // seconds until the animation starts

    AnimaExpBar();
    void Show(int curExp, int curMax, int curLv, int newExp, int newMax, int newLv, std::function<void()> onLvUp,
              std::function<void()> onShowEnd);
    void EndOfShow();
    float Value() const { return m_displayedFraction; }

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    float m_initialFraction = 0;  // filled part before the battle, from 0 to 1
    float m_displayedFraction = 0;
    float m_remainingGainFraction = 0;  // gained experience that is still to be animated; 1 is the whole bar
    int m_remainingLevelUps = 0;        // level-ups that are still to be animated
    float m_remainingDelay = 0;
    std::function<void()> m_onLvUp, m_onShowEnd;
};
