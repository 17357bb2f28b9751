/*
 * Draws a button in its style, or as a pale framed box while its action isn't available. SetReady
 * changes this look alone, while SetEnabled also passes the value to the click listener. IsDarkAt
 * has to match what Draw paints, because texts on the button can choose their colour by it.
 */
#include "platform/ui/Button.h"

#include <algorithm>

#include "platform/ui/Clicks.h"
#include "platform/ui/Label.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Theme.h"

namespace {

// The four cases cover the enum; the return after the switch serves a value outside it.
Color BackgroundColorOf(Style style) {
    switch (style) {
        case Style::Main: return Ink::Red;
        case Style::Plain: return Ink::Wash;
        case Style::Dark: return Ink::Black;
        case Style::Jade: return Ink::Jade;
    }
    return Ink::Red;
}

}  // namespace

void Button::SetText(std::string_view text) {
    if (label) label->text = text;
}

void Button::SetReady(bool value) {
    m_isActionAvailable = value;
    SetAlpha(value ? 1 : 0.62f);
}

void Button::SetEnabled(bool value) {
    SetReady(value);
    SetClickable(gameObject, value);
}

std::optional<bool> Button::IsDarkAt(glm::vec2) const {
    if (!m_isActionAvailable)
        return {};  // an unavailable button is transparent, so its text lies on the background behind it
    return style != Style::Plain;
}

void Button::Draw(Painter& painter) {
    // A fifth of the shorter side, but at most 9: a height of 30 gives 6, a height of 60 gives 9.
    const float radius = std::min(9.0f, std::min(size.x, size.y) * 0.2f);
    if (!m_isActionAvailable) {
        const bool isOnDark = Label::IsOnDarkBackground(*this);
        painter.Box({0, 0}, size, radius, Ink::Wash.Faded(isOnDark ? 0.2f : 0.6f));
        painter.Frame({0, 0}, size, radius, 1.2f, (isOnDark ? Theme::TextOnDark : Theme::SecondaryText).Faded(0.4f));
        return;
    }
    const Color background = BackgroundColorOf(style);
    const Color shadowColor = Color::Mix(background, Ink::Black, style == Style::Plain ? 0.18f : 0.4f);
    // Painted first and three units lower, so that just its lower edge shows under the button.
    painter.Box({0, -3}, size, radius, shadowColor.Faded(0.55f));
    painter.Box({0, 0}, size, radius, Color::Mix(background, Color{}, 0.07f), background);
    if (hasSealFrame) {
        // The same amount is taken from width and height, so the margin is equal on all sides: 6
        // for a button 80 wide.
        painter.Frame({0, 0}, size - size.x * 0.15f, radius * 0.7f, 1, Theme::TextOnDark.Faded(0.3f));
    } else if (style == Style::Dark) {
        // A golden frame keeps a black button visible on a black background.
        painter.Frame({0, 0}, size, radius, 1.2f, Ink::Gold.Faded(0.7f));
    }
}
