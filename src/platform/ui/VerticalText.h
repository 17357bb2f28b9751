#pragma once

#include <string>
#include <string_view>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// Vertical text, with columns from right to left. A text that is too long for its size gets a smaller font, and is
// split into several columns before it becomes unreadable. It can be signed with a seal below its last column.
class VerticalText : public Widget {
public:
    std::string text;
    int fontSize = 40;
    std::string sealText;
    Color sealColor = Ink::Red;

    VerticalText() { color = Ink::Black; }
    // The text with a line break between two phrases in place of the punctuation, so that each has its own column.
    static std::string PhrasesInColumns(std::string_view text);
    glm::vec2 TextSize() const;
    float FittedFontSize() const;  // font size after shrinking the text to fit
    void Draw(Painter& painter) override;
};
