#pragma once

#include <string>
#include <vector>

#include "platform/ui/Widget.h"

// A text. Colour tags in it, "[RRGGBB]" or "[RRGGBBAA]" until "[-]", colour a part and take no room. What doesn't fit
// into its size is set smaller, and if that isn't enough, ends in "…": a text never leaves its place.
class Label : public Widget {
public:
    std::string text;
    int fontSize = 20;
    enum class Alignment { Left, Middle, Right } alignment = Alignment::Left;
    int maxLines = 1;  // 0: as many as fit into its height
    bool gradient = false;
    Color gradientTop, gradientBottom;
    bool onDark = false;                   // lies on a dark ground: paper-coloured unless it has a colour
    const class Sprite* ground = nullptr;  // takes the colour that reads well on this sprite

    Label() { color = Ink::Black; }

    glm::vec2 PrintedSize() const;  // what the text takes at its size, unbroken lines, without tags
    static std::string WithoutTags(std::string_view text);

    // The lines as they are drawn.
    struct Piece {
        std::string text;
        Color color;
        float x = 0;  // of its left end within the line
    };
    struct Line {
        std::vector<Piece> pieces;
        float width = 0;
    };
    const std::vector<Line>& Lines() const;
    float ShownFontSize() const;  // after shrinking
    bool Fits() const;            // nothing was cut off

    void Draw(Painter& painter) override;

private:
    struct Shown {
        std::string text;
        glm::vec2 size{-1};
        int fontSize = 0, maxLines = 0;
        std::vector<Line> lines;
        float shownSize = 0;
        bool fits = true;
    };
    void Update() const;
    mutable Shown m_shown;
};
