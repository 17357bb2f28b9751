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
    bool gradient = false;
    Color gradientTop, gradientBottom;

    Label() { color = Ink::Black; }

    glm::vec2 PrintedSize() const;  // size of the text, as a single line or after wrapping
    float ShownFontSize() const;    // font size after shrinking the text to fit
    bool Fits() const;              // whether the whole text is visible, without an ellipsis

    static std::string WithoutTags(std::string_view text);

    // A part of a line with one colour.
    struct Piece {
        std::string text;
        Color color;
        float x = 0;  // left end of this part, measured from the start of the line
    };
    struct Line {
        std::vector<Piece> pieces;
        float width = 0;
    };
    // Wraps a text at this width; 0: only at its own line breaks.
    static std::vector<Line> Break(std::string_view text, float fontSize, float width, Color color);

    // Draws a line from its left end, with colours adjusted to the background.
    static void DrawLine(Painter& painter, const Line& line, glm::vec2 left, float fontSize, bool onDark);
    static bool LiesOnDark(const Widget& text);
    static Color Readable(Color color, bool onDark);  // the same hue, with a readable brightness

    void Draw(Painter& painter) override;
    uint64_t ContentKey() const override;

private:
    struct Set {
        std::string text;
        glm::vec2 size{-1};
        int fontSize = 0, maxLines = 0;
        Color color;
        std::vector<Line> lines;
        float shownSize = 0;
        bool fits = true;
    };
    const Set& Update() const;
    mutable Set m_set;
};
