#pragma once

#include <string>

#include "platform/ui/Widget.h"

// A single-line text input.
class TextInput : public Widget {
public:
    std::string text;
    std::string placeholder;
    int maxLength = 0;  // maximum number of characters; 0: no limit
    int fontSize = 20;
    bool isPassword = false;
    // Whether characters that the font lacks can be typed, such as emoji. Passwords accept them anyway.
    bool acceptsMissingGlyphs = false;
    HandlerList<> onChange;  // raised after a change by the player
    HandlerList<> onSubmit;  // raised by Enter, or by the keyboard's done key

    static TextInput* Focused();  // the input that has the focus, or null
    bool HasFocus() const { return Focused() == this; }
    void SetFocus(bool value);

    // Called by Input for the text input that has the focus.
    void Type(std::string_view characters);
    void EraseLastCharacter();  // removes the last character
    void Submit();

    void OnCreate() override;
    void OnDisable() override;
    void Draw(Painter& painter) override;

private:
    void OnTap() { SetFocus(true); }
};
