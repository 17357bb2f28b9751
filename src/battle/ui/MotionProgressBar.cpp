#include "battle/ui/MotionProgressBar.h"

#include <algorithm>

#include "platform/scene/Time.h"
#include "platform/ui/Painter.h"

void MotionProgressBar::UpdateProgress(float cur, float max) {
    const bool isFollowing = m_trailing > m_target;
    if (!isFollowing && IsHurt(cur)) {
        m_trailing = m_max > 0 ? std::clamp(m_cur / m_max, 0.0f, 1.0f) : 0;
        m_wait = delayTime;
    }
    m_target = max > 0 ? std::clamp(cur / max, 0.0f, 1.0f) : 0;
    m_cur = cur;
    m_max = max;
}

void MotionProgressBar::OnAnimate() {
    if (m_trailing <= m_target) return;
    const float frame = Time::UnscaledDelta();
    if (m_wait > 0) {
        m_wait -= frame;
        return;
    }
    m_trailing -= std::max(0.01f, delaySpeed * 0.01f) * 60 * frame;
}

void MotionProgressBar::Draw(Painter& painter) {
    const float round = size.y / 2, edge = size.y * 0.2f;
    if (isLord) painter.Box({0, 0}, size + 4.0f, round + 2, Color::Bytes(226, 172, 74));
    painter.Box({0, 0}, size, round, Color::Bytes(34, 29, 26));
    const glm::vec2 inner = size - 2 * edge;
    const auto part = [&](float to, Color top, Color bottom) {
        const float width = std::max(inner.x * to, to > 0 ? inner.y : 0);
        painter.Box({(width - inner.x) / 2, 0}, {width, inner.y}, inner.y / 2, top, bottom);
    };
    if (m_trailing > m_target) part(m_trailing, Ink::Paper, Ink::Paper);
    const Color fill = Tint();
    part(m_target, Color::Mix(fill, Color{}, 0.22f), fill);
}
