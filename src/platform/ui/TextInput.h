#pragma once

#include <string>

#include "platform/ui/Widget.h"

// A line that the player types.
class TextInput : public Widget {
public:
    std::string text;
    std::string placeholder;
    int limit = 0;  // characters, 0 for any number
    int fontSize = 20;
    bool password = false;
    HandlerList<> onChange;  // the player changed the text
    HandlerList<> onSubmit;  // Enter, or the keyboard's own end key

    static TextInput* Focused();  // the one that is typed into, or null
    bool HasFocus() const { return Focused() == this; }
    void SetFocus(bool value);

    // What the window hands over.
    void Type(std::string_view characters);
    void Erase();  // the last character
    void Submit();

    void OnCreate() override;
    void OnDisable() override;
    void Draw(Painter& painter) override;

private:
    void OnTap(GameObject*) { SetFocus(true); }
};
