#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/ui/Widget.h"

// A text. Colour tags in it, "[RRGGBB]" or "[RRGGBBAA]" until "[-]", colour a part and take no room. What doesn't fit
// into its size is set smaller, and if that isn't enough, ends in "…": a text never leaves its place. A size of 0 sets
// no limit. Colours are made light or dark enough to be read on what the text lies on.
class Label : public Widget {
public:
    static constexpr float LineHeight = 1.3f;  // times the font size

    std::string text;
    int fontSize = 20;
    enum class Alignment { Left, Middle, Right } alignment = Alignment::Left;
    int maxLines = 1;     // 0: as many as there is room for
    bool isName = false;  // a long one goes on in a second line, around the same middle
    bool gradient = false;
    Color gradientTop, gradientBottom;

    Label() { color = Ink::Black; }

    glm::vec2 PrintedSize() const;  // what the text takes: one line as it stands, or the lines it was broken into
    float ShownFontSize() const;    // after shrinking
    bool Fits() const;              // nothing was cut off

    static std::string WithoutTags(std::string_view text);

    // A line as it is drawn.
    struct Piece {
        std::string text;
        Color color;
        float x = 0;  // of its left end within the line
    };
    struct Line {
        std::vector<Piece> pieces;
        float width = 0;
    };
    // Breaks a text into lines no wider than this; 0 keeps them as they are.
    static std::vector<Line> Break(std::string_view text, float fontSize, float width, Color color);

    // Draws it from its left end, so that it can be read on paper or on ink.
    static void DrawLine(Painter& painter, const Line& line, glm::vec2 left, float fontSize, bool onDark);
    static bool LiesOnDark(const Widget& text);
    static Color Readable(Color color, bool onDark);  // the same hue, as light or dark as it takes

    void Draw(Painter& painter) override;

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
