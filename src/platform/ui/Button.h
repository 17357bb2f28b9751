#pragma once

#include "platform/ui/Widget.h"

class Label;

// Style of a button.
enum class Style {
    Main,   // red: the main action of a window
    Plain,  // pale: less important actions, such as cancelling
    Dark,   // black: other actions, more prominent than Plain
    Jade,   // green: claim, confirm, buy
};

// The look of a button. Clicks are handled by the ClickListener on the same object.
class Button : public Widget {
public:
    Style style = Style::Main;
    Label* label = nullptr;
    bool hasSealFrame = false;  // a single character with a thin frame

    void SetText(std::string_view text);
    // Shows an unavailable action in a paler colour. A tap still calls the handler, which should explain why.
    void SetReady(bool value);
    bool IsActionAvailable() const { return m_isActionAvailable; }
    void SetEnabled(bool value);  // false: pale as with SetReady(false), and taps do nothing
    std::optional<bool> IsDarkAt(glm::vec2) const override;

    void Draw(Painter& painter) override;

private:
    bool m_isActionAvailable = true;
};
