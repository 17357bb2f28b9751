/*
 * Keeps the latest lines of text and draws them from the bottom edge upwards, newest first, until
 * the height is used up. Add drops the oldest line beyond maxLines. Draw wraps each entry to the
 * width, or, if there is room for a single line, leaves it unwrapped and lets CutLine shorten it.
 */
#include "platform/ui/TextList.h"

#include <algorithm>

#include "platform/base/Text.h"
#include "platform/ui/Label.h"
#include "platform/ui/Painter.h"

// Cuts a line that is too wide off behind its last character that fits, and adds an ellipsis.
static Label::Line CutLine(const Label::Line& line, float fontSize, float width) {
    if (line.width <= width) return line;
    // Room for the ellipsis is set aside first: with a width of 100 and an ellipsis of 10, the
    // letters get 90.
    const float availableWidth = width - Painter::Measure("…", fontSize).x;
    Label::Line cutLine;
    for (const Label::Segment& segment : line.segments) {
        // Each segment keeps its colour and starts at the width reached so far.
        cutLine.segments.push_back({"", segment.color, cutLine.width});
        for (const char32_t character : Text::Characters(segment.text)) {
            std::string letter;
            Text::Append(letter, character);
            const float letterWidth = Painter::Measure(letter, fontSize).x;
            if (cutLine.width + letterWidth > availableWidth) {
                cutLine.segments.back().text += "…";
                return cutLine;
            }
            cutLine.segments.back().text += letter;
            cutLine.width += letterWidth;
        }
    }
    return cutLine;
}

void TextList::Add(std::string line) {
    m_lines.push_back(std::move(line));
    if (std::ssize(m_lines) > maxLines) m_lines.erase(m_lines.begin());
}

void TextList::Clear() {
    m_lines.clear();
}

void TextList::Draw(Painter& painter) {
    const float lineHeight = static_cast<float>(fontSize) * Label::LineHeight;
    // The extra unit forgives rounding: a height of 59 holds 3 lines of 20. At least one line is
    // assumed, so resize below can't leave an empty list.
    const auto visibleLines = std::max<size_t>(1, static_cast<size_t>((size.y + 1) / lineHeight));
    float y = -size.y / 2 + lineHeight / 2;
    const bool isOnDark = Label::IsOnDarkBackground(*this);
    for (auto line = m_lines.rbegin(); line != m_lines.rend(); ++line) {
        // In a single line, word wrap would hide a long word, and everything after it.
        const bool isSingleLine = visibleLines == 1;
        std::vector<Label::Line> wrapped = Label::WrapText(*line, fontSize, isSingleLine ? 0 : size.x, Tint());
        if (isSingleLine) {
            wrapped = {CutLine(wrapped.front(), static_cast<float>(fontSize), size.x)};
        } else if (wrapped.size() > visibleLines) {
            wrapped.resize(visibleLines);
            Label::Line& lastLine = wrapped.back();
            lastLine.segments.push_back({"…", Tint(), lastLine.width});
        }
        // The last part of a wrapped entry is lowest, so its parts are drawn backwards too.
        for (auto wrappedLine = wrapped.rbegin(); wrappedLine != wrapped.rend(); ++wrappedLine) {
            if (y + lineHeight / 2 > size.y / 2 + 1) return;
            Label::DrawLine(painter, *wrappedLine, {-size.x / 2, y}, static_cast<float>(fontSize), isOnDark);
            y += lineHeight;
        }
    }
}
