/*
 * Shows health as a filled bar and keeps the part just lost visible as a trail behind it.
 * UpdateProgress sets the new target at once and, after a loss, places the trail at the old value;
 * OnAnimate waits and then shrinks the trail until it reaches the target. Draw paints the trail
 * first, so the filling covers all but the lost part.
 */
#include "battle/ui/MotionProgressBar.h"

#include <algorithm>

#include "platform/scene/Time.h"
#include "platform/ui/Painter.h"

void MotionProgressBar::UpdateProgress(float cur, float max) {
    const bool isTrailVisible = m_trailFraction > m_targetFraction;
    // Must run before the fields below are overwritten, as it needs the old value. Going from 100
    // to 70 of 100 puts the trail at 1 and the target at 0.7. A second hit to 50 during the trail
    // only lowers the target; neither the trail nor its delay starts again.
    if (!isTrailVisible && IsHurt(cur)) {
        m_trailFraction = m_maxValue > 0 ? std::clamp(m_currentValue / m_maxValue, 0.0f, 1.0f) : 0;
        m_remainingTrailDelay = delayTime;
    }
    m_targetFraction = max > 0 ? std::clamp(cur / max, 0.0f, 1.0f) : 0;
    m_currentValue = cur;
    m_maxValue = max;
}

void MotionProgressBar::OnAnimate() {
    if (m_trailFraction <= m_targetFraction) return;
    const float deltaTime = Time::UnscaledDelta();
    if (m_remainingTrailDelay > 0) {
        m_remainingTrailDelay -= deltaTime;
        return;
    }
    // At speed 1 this is 0.6 of the bar per second, so a loss of 30% takes half a second to
    // vanish. Lower speeds count as 1, so the trail can't get stuck.
    m_trailFraction -= std::max(0.01f, delaySpeed * 0.01f) * 60 * deltaTime;
}

void MotionProgressBar::Draw(Painter& painter) {
    const float cornerRadius = size.y / 2, borderWidth = size.y * 0.2f;
    if (isLord) painter.Box({0, 0}, size + 4.0f, cornerRadius + 2, Color::Bytes(226, 172, 74));
    painter.Box({0, 0}, size, cornerRadius, Color::Bytes(34, 29, 26));
    const glm::vec2 innerSize = size - 2 * borderWidth;
    const auto drawPart = [&](float endFraction, Color top, Color bottom) {
        // A part that isn't empty is at least as wide as it is high, which keeps its round ends
        // intact at very low health.
        const float width = std::max(innerSize.x * endFraction, endFraction > 0 ? innerSize.y : 0);
        // Boxes are placed by their centre: with an inner width of 100 and a part of 40, the
        // centre is -30, so the part starts at the left end, -50.
        painter.Box({(width - innerSize.x) / 2, 0}, {width, innerSize.y}, innerSize.y / 2, top, bottom);
    };
    if (m_trailFraction > m_targetFraction) drawPart(m_trailFraction, Ink::Paper, Ink::Paper);
    const Color fillColor = Tint();
    drawPart(m_targetFraction, Color::Mix(fillColor, Color{}, 0.22f), fillColor);
}
