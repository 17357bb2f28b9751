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
    // What can't be done now is paler than all that can, in whatever style. A tap on it still says why.
    void SetReady(bool value);
    bool IsReady() const { return m_ready; }
    void SetEnabled(bool value);  // the same, and without clicks
    std::optional<bool> IsDarkAt(glm::vec2) const override;

    void Draw(Painter& painter) override;

private:
    bool m_ready = true;
};
