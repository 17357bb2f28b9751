/*
 * Implements the controls that show or change a value. Toggle and Slider register their own input
 * handlers in OnCreate, and both input and code change the value through Set, which calls onChange
 * after storing it. ProgressBar and Amount just display what they are given.
 */
#include "platform/ui/Controls.h"

#include <algorithm>
#include <cmath>

#include "platform/ui/Clicks.h"
#include "platform/ui/Input.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Theme.h"
#include "platform/ui/UIRoot.h"

void Toggle::Set(bool value) {
    // Without this check, a handler of onChange that sets the same value again would call itself
    // forever.
    if (m_isOn == value) return;
    m_isOn = value;
    onChange.Call();
}

void Toggle::OnCreate() {
    // AddClick leaves OnClick free for others. A handler set by OnClick runs first and still sees
    // the old state.
    AddClick(gameObject, {this, &Toggle::OnTap});
}

void Toggle::Draw(Painter& painter) {
    const float side = std::min(size.x, size.y), radius = side * 0.2f;
    // Moves the square to the left end: at 200 x 40 the shift is -80, so the box covers -100 to
    // -60.
    painter.Push({(side - size.x) / 2, 0});  // a text may follow
    painter.Box({0, 0}, glm::vec2(side), radius, m_isOn ? Theme::Good : Theme::Empty);
    if (!m_isOn) {
        painter.Frame({0, 0}, glm::vec2(side), radius, 1.5f, Theme::SecondaryText.Faded(0.5f));
    } else {
        painter.Line({-side * 0.24f, 0}, {-side * 0.06f, -side * 0.2f}, side * 0.1f, side * 0.12f, Theme::TextOnDark);
        painter.Line({-side * 0.06f, -side * 0.2f}, {side * 0.26f, side * 0.2f}, side * 0.12f, side * 0.06f,
                     Theme::TextOnDark);
    }
    painter.Pop();
}

void Slider::Set(float value) {
    // std::clamp lets NaN through, so values that aren't finite become 0.
    value = std::isfinite(value) ? std::clamp(value, 0.0f, 1.0f) : 0;
    // With four steps, 0.6 becomes 2.4, then 2, then 0.5. Rounding before the comparison keeps a
    // drag within one step from calling the handlers.
    if (stepCount > 0) value = std::round(value * static_cast<float>(stepCount)) / static_cast<float>(stepCount);
    if (value == m_fraction) return;
    m_fraction = value;
    onChange.Call();
}

void Slider::OnCreate() {
    OnPress(gameObject, {this, &Slider::OnPressChange});
    OnDrag(gameObject, {this, &Slider::OnMove});
    ClickListener::Of(gameObject)->sound.clear();
}

void Slider::OnPressChange(GameObject*, bool pressed) {
    // A press moves the knob to the pointer at once, without waiting for a drag.
    if (pressed) OnMove(gameObject, {0, 0});
}

void Slider::OnMove(GameObject*, glm::vec2) {
    // The knob's centre stays half a height away from both ends. At 240 x 40 it travels 200, so a
    // pointer at local x = 50 gives (50 + 100) / 200 = 0.75. The minimum of 1 prevents a division
    // by zero.
    const float width = std::max(1.0f, size.x - size.y);
    Set((gameObject->ToLocal({Input::PointerPosition(), 0}).x + width / 2) / width);
}

void Slider::Draw(Painter& painter) {
    // The inverse of the calculation in OnMove; both must use the same travel, or the knob would
    // leave the pointer.
    const float width = size.x - size.y, knobSize = size.y / 2, x = width * (m_fraction - 0.5f);
    painter.Box({0, 0}, {width + 8, 8}, 4, Theme::Empty);
    // Covers the track from its left end to 4 beyond the knob's centre.
    painter.Box({(x - width / 2) / 2, 0}, {x + width / 2 + 8, 8}, 4, Theme::Good);
    painter.Shadow({x, -2}, glm::vec2(knobSize * 1.6f), knobSize * 0.8f, 4, Ink::Black.Faded(0.3f));
    painter.Ellipse({x, 0}, glm::vec2(knobSize * 0.8f), Theme::Card, Theme::Card);
    painter.Ring({x, 0}, glm::vec2(knobSize * 0.8f), 2, Theme::Good);
}

void ProgressBar::Set(float fraction) {
    m_fraction = std::isfinite(fraction) ? std::clamp(fraction, 0.0f, 1.0f) : 0;
}

void ProgressBar::Set(float value, float maximum) {
    // A maximum of 0 or less gives an empty bar.
    Set(maximum > 0 ? value / maximum : 0);
}

void ProgressBar::Draw(Painter& painter) {
    const float radius = size.y / 2;
    painter.Box({0, 0}, size, radius, Theme::SecondaryText.Faded(0.38f));
    if (m_fraction <= 0) return;
    // At least as wide as high, so that the round ends fit: a bar of 200 x 20 at 0.05 shows 20
    // rather than 10.
    const float width = std::max(size.y, size.x * m_fraction);
    const Color tint = Tint();
    painter.Box({(width - size.x) / 2, 0}, {width, size.y}, radius, Color::Mix(tint, Color{}, 0.12f), tint);
}

void Amount::Show(std::string_view spriteName, std::string text) {
    icon->name = spriteName;
    number->text = std::move(text);
}

void Amount::ShowPrice(std::string_view spriteName, int64_t count, bool canPay) {
    // Both looks are set on each call, so an Amount can be reused for another price.
    icon->SetAlpha(canPay ? 1 : 0.45f);
    number->color = canPay ? Theme::Text : Theme::Bad;
    Show(spriteName, count);
}
