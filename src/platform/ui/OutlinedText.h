#pragma once

#include <string>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A text with an outline, which is readable on any background, with an optional seal in front of it.
class OutlinedText : public Widget {
public:
    std::string text;
    int fontSize = 30;
    Color outlineColor = Ink::Paper;
    std::string sealText;
    Color sealColor = Ink::Gold;

    OutlinedText() { color = Ink::Red; }
    void Draw(Painter& painter) override;
};
