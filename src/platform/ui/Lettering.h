#pragma once

#include <string>
#include <string_view>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// Characters one below the other; lines stand beside each other, from the right. A text that is longer than its place
// is set smaller, and before it can't be read any more, in several lines. It can be signed with a seal below its last
// line, which is upright if it holds a word.
class UprightText : public Widget {
public:
    std::string text;
    int fontSize = 40;
    std::string seal;
    Color sealColor = Ink::Red;

    UprightText() { color = Ink::Black; }
    static std::string Phrases(std::string_view text);  // a line for each phrase, without its mark
    glm::vec2 PrintedSize() const;
    float ShownFontSize() const;  // after shrinking
    void Draw(Painter& painter) override;
};

// A number or a word that can be read on anything, such as a loss above a fighter; a seal before it says what it is.
class EdgedText : public Widget {
public:
    std::string text;
    int fontSize = 30;
    Color edge = Ink::Paper;
    std::string seal;
    Color sealColor = Ink::Gold;

    EdgedText() { color = Ink::Red; }
    void Draw(Painter& painter) override;
};
