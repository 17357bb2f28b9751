/*
 * Draws lettering in two forms: upright columns that run from right to left, and a single
 * horizontal line with an edge. Either can carry a seal, below the last column or to the left of
 * the line. Upright lengths are kept as multiples of the font size, so that PrintedSize and Draw
 * share the same constants and shrinking the font scales the columns and the signature together. A
 * change to the spacing in one of these two methods has to be matched in the other.
 */
#include "platform/ui/Lettering.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "platform/base/Text.h"
#include "platform/ui/Label.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Theme.h"

namespace {

constexpr float Step = 1.12f, Apart = 1.35f;  // in font sizes
constexpr float SealWidth = 1.15f, SealGap = 0.1f, SealFont = 0.75f;

// A signature of several characters stands in an upright seal.
float SealHeight(const std::string& seal) {
    // In font sizes: two characters give 0.75 * (0.45 + 2.3) = 2.06, while one character or none
    // gives the square's 1.15.
    const int characters = Text::Length(seal);
    return characters > 1 ? SealFont * (0.45f + 1.15f * static_cast<float>(characters)) : SealWidth;
}

// Around the middle of its upper edge.
void DrawSignature(Painter& painter, const std::string& seal, Color color, float font) {
    const glm::vec2 size(SealWidth * font, SealHeight(seal) * font);
    painter.Push({0, -size.y / 2});
    const std::u32string characters = Text::Characters(seal);
    if (characters.size() == 1) {
        Skin::DrawSeal(painter, {seal, color}, size);
    } else {
        painter.Box({0, 0}, size, font * 0.16f, color);
        painter.Frame({0, 0}, size - font * 0.2f, font * 0.12f, 1, Theme::OnDark.Faded(0.5f));
        // Half the distance between the first and last character, which centres them: with two,
        // they stand at +0.43 and -0.43 font sizes.
        float y = SealFont * font * 0.575f * static_cast<float>(characters.size() - 1);
        for (const char32_t character : characters) {
            std::string one;
            Text::Append(one, character);
            painter.Text({0, y}, one, SealFont * font, Theme::OnDark);
            y -= SealFont * font * 1.15f;
        }
    }
    painter.Pop();
}

std::vector<std::u32string> Lines(const std::string& text) {
    // Starts with one line, so even an empty text has one and size() - 1 cannot wrap around in the
    // callers.
    std::vector<std::u32string> lines(1);
    for (const char32_t character : Text::Characters(text)) {
        if (character == '\n') {
            lines.emplace_back();
        } else {
            lines.back() += character;
        }
    }
    return lines;
}

}  // namespace

// Turns punctuation into line breaks and drops the marks. A break is only noted at a mark and
// written before the next ordinary character, so leading, trailing and repeated marks leave no
// empty columns: "，甲，。乙。" becomes "甲\n乙".
std::string UprightText::Phrases(std::string_view text) {
    std::string lines;
    bool isDue = false;
    for (const char32_t character : Text::Characters(text)) {
        const bool isMark = std::u32string_view(U"，。：；！？、\n").find(character) != std::u32string_view::npos;
        if (!isMark) {
            if (std::exchange(isDue, false) && !lines.empty()) lines += '\n';
            Text::Append(lines, character);
        }
        isDue = isDue || isMark;
    }
    return lines;
}

glm::vec2 UprightText::PrintedSize() const {
    const std::vector<std::u32string> lines = Lines(text);
    float longest = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        // Only the last column is lengthened by the seal, so a shorter last column may still be
        // the longest.
        const bool isSigned = i + 1 == lines.size() && !seal.empty();
        longest =
            std::max(longest, static_cast<float>(lines[i].size()) * Step + (isSigned ? SealGap + SealHeight(seal) : 0));
    }
    return glm::vec2(static_cast<float>(lines.size() - 1) * Apart + 1.1f, longest) * static_cast<float>(fontSize);
}

void UprightText::Draw(Painter& painter) {
    if (text.empty()) return;
    const glm::vec2 printed = PrintedSize();
    float font = static_cast<float>(fontSize);
    // Only the height shrinks the font; the width is not checked.
    if (size.y > 0 && printed.y > size.y) font *= size.y / printed.y;
    const Color ink = Label::Readable(Tint(), Label::LiesOnDark(*this));
    const std::vector<std::u32string> lines = Lines(text);
    // The first column is the rightmost: three columns at font size 20 stand at 27, 0 and -27.
    float x = static_cast<float>(lines.size() - 1) * Apart * font / 2;
    const float top = (size.y > 0 ? size.y : printed.y) / 2;
    for (size_t i = 0; i < lines.size(); ++i, x -= Apart * font) {
        float y = top - Step * font / 2;
        for (const char32_t character : lines[i]) {
            std::string one;
            Text::Append(one, character);
            painter.Text({x, y}, one, font, ink);
            y -= Step * font;
        }
        if (i + 1 < lines.size() || seal.empty()) continue;
        // After the loop, y is the middle of the next free cell; half a step up is the end of the
        // text, and the seal hangs SealGap below that.
        painter.Push({x, y + font * (Step / 2 - SealGap)});
        DrawSignature(painter, seal, sealColor, font);
        painter.Pop();
    }
}

void EdgedText::Draw(Painter& painter) {
    if (text.empty()) return;
    const float font = static_cast<float>(fontSize), width = std::clamp(font * 0.07f, 1.5f, 6.5f);
    const float mark = seal.empty() ? 0 : font * 1.05f, gap = seal.empty() ? 0 : font * 0.14f;
    const float whole = Painter::Measure(text, font).x + mark + gap;
    if (!seal.empty()) {
        // Seal, gap and text are centred as one group, so the seal's left side is at -whole / 2.
        painter.Push({(mark - whole) / 2, 0});
        painter.Box({0, 0}, glm::vec2(mark + width), mark * 0.16f, edge);
        Skin::DrawSeal(painter, {seal, sealColor}, glm::vec2(mark));
        painter.Pop();
    }
    Ink::DrawEdged(painter, {whole / 2, 0}, text, font, Tint(), edge, width, {1, 0});
}
