/*
 * Turns a gain of experience into a bar that fills over time and starts again at every level-up.
 * Show converts the old and new state into fractions of a bar, OnAnimate uses up the remaining
 * gain step by step, and Draw paints the current fractions. The callbacks report level-ups and the
 * end of the animation.
 */
#include "battle/ui/AnimaExpBar.h"

#include <algorithm>
#include <limits>

#include "platform/scene/Time.h"
#include "platform/ui/Painter.h"

static float ExperienceFraction(int exp, int max) {
    if (max == std::numeric_limits<int>::max()) return 1;  // at the maximum level the bar is full
    return max > 0 ? std::clamp(static_cast<float>(exp) / static_cast<float>(max), 0.0f, 1.0f) : 0;
}

AnimaExpBar::AnimaExpBar() {
    color = Color::Bytes(226, 160, 64);
}

void AnimaExpBar::Show(int curExp, int curMax, int curLv, int newExp, int newMax, int newLv,
                       std::function<void()> onLvUp, std::function<void()> onShowEnd) {
    constexpr float MinVisibleGain = 0.02f;
    m_onLvUp = std::move(onLvUp);
    m_onShowEnd = std::move(onShowEnd);
    m_initialFraction = m_displayedFraction = ExperienceFraction(curExp, curMax);
    m_remainingLevelUps = newLv - curLv;
    // One whole bar is added per level-up. From 0.8 to 0.3 two levels higher, the gain is 0.3 + 2
    // - 0.8 = 1.5 bars.
    m_remainingGainFraction =
        ExperienceFraction(newExp, newMax) + static_cast<float>(m_remainingLevelUps) - m_displayedFraction;
    m_remainingDelay = delay;
    // A gain of at most 0.02 is not animated: the bar jumps to its new value and onShowEnd runs
    // before Show returns.
    if (m_remainingGainFraction > MinVisibleGain) return;
    m_remainingGainFraction = 0;
    m_displayedFraction = ExperienceFraction(newExp, newMax);
    EndOfShow();
}

void AnimaExpBar::EndOfShow() {
    // The member is emptied before the call, so the callback runs once and may itself call Show
    // with a new one.
    if (const auto onEnd = std::exchange(m_onShowEnd, nullptr)) onEnd();
}

void AnimaExpBar::OnAnimate() {
    if (m_remainingGainFraction <= 0) return;
    m_remainingDelay -= Time::UnscaledDelta();
    if (m_remainingDelay > 0) return;
    // With speed 2 this is 1.2 bars per second; the minimum keeps the last step from overshooting.
    const float step = std::min(m_remainingGainFraction, speed * 0.01f * 60 * Time::UnscaledDelta());
    m_remainingGainFraction -= step;
    m_displayedFraction += step;
    if (m_remainingLevelUps > 0 &&
        (m_displayedFraction > 1 ||
         m_remainingGainFraction <= 0)) {  // levels up, even if the new level has 0 experience
        --m_remainingLevelUps;
        // Carries the excess over to the new level: 1.05 becomes 0.05. If the gain ended exactly
        // at the level's end, rounding could leave slightly less than 0.
        m_displayedFraction = std::max(0.0f, m_displayedFraction - 1);
        m_initialFraction = 0;
        if (m_onLvUp) m_onLvUp();
    }
    if (m_remainingGainFraction <= 0) EndOfShow();
}

void AnimaExpBar::Draw(Painter& painter) {
    const glm::vec2 inner = size - 4.0f;
    painter.Box({0, 0}, size, size.y / 2, Color::Bytes(40, 34, 32));
    const auto drawPart = [&](float endFraction, Color top, Color bottom) {
        if (endFraction <= 0) return;
        // The width is at least the height, so that the rounded ends fit. Moving the centre by
        // half the missing width keeps the left end in place.
        const float width = std::max(inner.x * endFraction, inner.y);
        painter.Box({(width - inner.x) / 2, 0}, {width, inner.y}, inner.y / 2, top, bottom);
    };
    // The pale part is drawn from the left end too, and the old part then covers its beginning.
    // After a level-up the old part is 0, so the whole filling is pale.
    if (m_displayedFraction > m_initialFraction) drawPart(m_displayedFraction, Ink::Paper, Ink::Paper);
    drawPart(m_initialFraction, Color::Mix(Tint(), Color{}, 0.25f), Tint());
}
