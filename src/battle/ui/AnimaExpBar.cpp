#include "battle/ui/AnimaExpBar.h"

#include <algorithm>
#include <limits>

#include "platform/scene/Time.h"
#include "platform/ui/Painter.h"

static float Part(int exp, int max) {
    if (max == std::numeric_limits<int>::max()) return 1;  // at the maximum level the bar is full
    return max > 0 ? std::clamp(static_cast<float>(exp) / static_cast<float>(max), 0.0f, 1.0f) : 0;
}

AnimaExpBar::AnimaExpBar() {
    color = Color::Bytes(226, 160, 64);
}

void AnimaExpBar::Show(int curExp, int curMax, int curLv, int newExp, int newMax, int newLv,
                       std::function<void()> onLvUp, std::function<void()> onShowEnd) {
    constexpr float WorthShowing = 0.02f;
    m_onLvUp = std::move(onLvUp);
    m_onShowEnd = std::move(onShowEnd);
    m_known = m_value = Part(curExp, curMax);
    m_levels = newLv - curLv;
    m_left = Part(newExp, newMax) + static_cast<float>(m_levels) - m_value;
    m_wait = delay;
    if (m_left > WorthShowing) return;
    m_left = 0;
    m_value = Part(newExp, newMax);
    EndOfShow();
}

void AnimaExpBar::EndOfShow() {
    if (const auto ended = std::exchange(m_onShowEnd, nullptr)) ended();
}

void AnimaExpBar::OnAnimate() {
    if (m_left <= 0) return;
    m_wait -= Time::UnscaledDelta();
    if (m_wait > 0) return;
    const float step = std::min(m_left, speed * 0.01f * 60 * Time::UnscaledDelta());
    m_left -= step;
    m_value += step;
    if (m_levels > 0 && (m_value > 1 || m_left <= 0)) {  // levels up, even if the new level has 0 experience
        --m_levels;
        m_value = std::max(0.0f, m_value - 1);
        m_known = 0;
        if (m_onLvUp) m_onLvUp();
    }
    if (m_left <= 0) EndOfShow();
}

void AnimaExpBar::Draw(Painter& painter) {
    const glm::vec2 inner = size - 4.0f;
    painter.Box({0, 0}, size, size.y / 2, Color::Bytes(40, 34, 32));
    const auto part = [&](float to, Color top, Color bottom) {
        if (to <= 0) return;
        const float width = std::max(inner.x * to, inner.y);
        painter.Box({(width - inner.x) / 2, 0}, {width, inner.y}, inner.y / 2, top, bottom);
    };
    if (m_value > m_known) part(m_value, Ink::Paper, Ink::Paper);
    part(m_known, Color::Mix(Tint(), Color{}, 0.25f), Tint());
}
