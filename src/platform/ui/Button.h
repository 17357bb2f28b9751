#pragma once

#include "platform/ui/Widget.h"

class Label;

// How a button looks.
enum class Style {
    Main,   // seal red: what the window is for
    Plain,  // wash: everything beside it
    Dark,   // ink
    Jade,   // good news: take, confirm, buy
};

// The body of a button. Its clicks belong to the ClickListener on the same object.
class Button : public Widget {
public:
    Style style = Style::Main;
    Label* label = nullptr;
    bool isSeal = false;  // a single character in a thin frame

    void SetText(std::string_view text);
    void SetEnabled(bool value);  // greyed and without clicks, or back
    bool IsEnabled() const { return m_enabled; }
    std::optional<bool> IsDarkAt(glm::vec2) const override { return style != Style::Plain || !m_enabled; }

    void Draw(Painter& painter) override;

private:
    bool m_enabled = true;
};
