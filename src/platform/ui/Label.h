#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/ui/Widget.h"

// A text. Colour tags, "[RRGGBB]" or "[RRGGBBAA]" until "[-]", colour a part of it and take no room. A text that is too
// large for its size gets a smaller font and, if necessary, an ellipsis; it never overflows. A size of 0 means no
// limit. Colours are adjusted for readability on the background.
class Label : public Widget {
public:
    static constexpr float LineHeight = 1.3f;  // relative to the font size

    std::string text;
    int fontSize = 20;
    enum class Alignment { Left, Middle, Right } alignment = Alignment::Left;
    int maxLines = 1;     // 0: as many as fit
    bool isName = false;  // long names are split into two centred lines

    Label() { color = Ink::Black; }

    glm::vec2 TextSize() const;    // size of the text, as a single line or after wrapping
    float FittedFontSize() const;  // font size after shrinking the text to fit
    bool TextFits() const;         // whether the whole text is visible, without an ellipsis

    static std::string WithoutTags(std::string_view text);

    // A part of a line with one colour.
    struct Segment {
        std::string text;
        Color color;
        float x = 0;  // left end of this part, measured from the start of the line
    };
    struct Line {
        std::vector<Segment> segments;
        float width = 0;
    };
    // Wraps a text at this width; 0: only at its own line breaks.
    static std::vector<Line> WrapText(std::string_view text, float fontSize, float width, Color color);

    // Draws a line from its left end, with colours adjusted to the background.
    static void DrawLine(Painter& painter, const Line& line, glm::vec2 leftEnd, float fontSize, bool isOnDark);
    static bool IsOnDarkBackground(const Widget& text);
    static Color ReadableColor(Color color, bool isOnDark);  // the same hue, with a readable brightness

    void Draw(Painter& painter) override;
    uint64_t ContentHash() const override;

private:
    struct TextLayout {
        std::string text;
        glm::vec2 size{-1};
        int fontSize = 0, maxLines = 0;
        Color color;
        std::vector<Line> lines;
        float fittedFontSize = 0;
        bool fits = true;
    };
    const TextLayout& UpdateLayout() const;
    mutable TextLayout m_layout;
};
