/*
 * Lays out and draws text in columns that run from right to left. SplitIntoCells turns the string
 * into columns of cells, ComputeColumnLayout chooses the font size and the number of columns for
 * the widget's size, and Draw walks through the result from the top right. Heights of cells and
 * columns are counted in characters and become interface units only when multiplied by
 * CharacterStep and the font size. TextSize measures the text at its full font size, and the
 * layout compares that with the available height to decide how far to shrink.
 */
#include "platform/ui/VerticalText.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "platform/base/Text.h"
#include "platform/ui/Label.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Theme.h"

namespace {

constexpr float CharacterStep = 1.12f,
                ColumnStep = 1.35f;  // distance of characters and of columns, relative to the font size
constexpr float SealWidth = 1.15f, SealGap = 0.1f, SealFont = 0.75f;

// A signature with several characters has a vertical seal.
float SealHeight(const std::string& sealText) {
    // The result is relative to the font size, like the constants above: two characters give 0.75
    // * (0.45 + 2.3) = 2.06. A single character gives a square seal.
    const int characters = Text::Length(sealText);
    return characters > 1 ? SealFont * (0.45f + 1.15f * static_cast<float>(characters)) : SealWidth;
}

// Draws the seal of a signature, with the centre of its upper edge at the origin.
void DrawSignature(Painter& painter, const std::string& sealText, Color color, float font) {
    const glm::vec2 size(SealWidth * font, SealHeight(sealText) * font);
    painter.Push({0, -size.y / 2});
    const std::u32string characters = Text::Characters(sealText);
    if (characters.size() == 1) {
        Skin::DrawSeal(painter, {sealText, color}, size);
    } else {
        painter.Box({0, 0}, size, font * 0.16f, color);
        painter.Frame({0, 0}, size - font * 0.2f, font * 0.12f, 1, Theme::TextOnDark.Faded(0.5f));
        // The first character sits half of all steps above the centre, which centres the group:
        // with three characters, y is 0.86, 0 and -0.86 times the font size.
        float y = SealFont * font * 0.575f * static_cast<float>(characters.size() - 1);
        for (const char32_t character : characters) {
            std::string text;
            Text::Append(text, character);
            painter.Text({0, y}, text, SealFont * font, Theme::TextOnDark);
            y -= SealFont * font * 1.15f;
        }
    }
    painter.Pop();
}

// One cell of a column: a character, a short word or number, a single letter or digit of a longer one, or punctuation
// beside the previous character.
struct Cell {
    static constexpr float LetterHeight = 0.72f;
    std::string text;
    bool isPunctuation = false, isLetter = false;
    float Height() const { return isPunctuation ? 0.4f : isLetter ? LetterHeight : 1; }
};
using Column = std::vector<Cell>;

bool IsNarrowCharacter(char32_t character) {
    return character > U' ' && character < 128;
}

bool CanBeginColumn(const Cell& cell) {
    return !Text::IsClosingPunctuation(Text::Characters(cell.text).front());
}

float ColumnHeight(const Column& column) {
    float length = 0;
    for (const Cell& cell : column) length += cell.Height();
    return length;
}

// Adds a column for the cell. The characters before it move along if it can't be the first one there, and so does the
// whole word to which they belong.
void BeginColumn(std::vector<Column>& lines, const Cell& cell) {
    Column& full = lines.back();
    size_t keptCells = full.size();
    const auto continuesMovedWord = [&] {
        return keptCells < full.size() && full[keptCells].isLetter && full[keptCells - 1].isLetter;
    };
    // Moves the split back one cell at a time until a column can begin there. If closing
    // punctuation follows the long word ABCD, it first pulls D along and then C, B and A, since a
    // split between two letters isn't accepted once one of them has moved.
    for (const Cell* first = &cell; keptCells > 0 && (!CanBeginColumn(*first) || continuesMovedWord());)
        first = &full[--keptCells];
    if (keptCells == 0) keptCells = full.size();  // a column mustn't become empty
    // The cells are copied out before push_back, which may reallocate the columns and invalidate
    // the reference full.
    Column next(full.begin() + static_cast<std::ptrdiff_t>(keptCells), full.end());
    full.resize(keptCells);
    lines.push_back(std::move(next));
}

// Splits a text into columns: at line breaks, and where a column would exceed maxHeight, in characters (0: unlimited).
std::vector<Column> SplitIntoCells(const std::string& text, float maxHeight = 0) {
    std::vector<Column> lines(1);
    const std::u32string characters = Text::Characters(Label::WithoutTags(text));
    constexpr size_t MaxLettersSideBySide = 3;  // letters that fit side by side in a column; longer words run downwards
    size_t longWordEnd = 0;
    for (size_t i = 0; i < characters.size(); ++i) {
        if (characters[i] == '\n') {
            lines.emplace_back();
            continue;
        }
        // At its first letter, a long word asks for the height of all its letters, so that it
        // moves to the next column as a whole: ABCDE needs 5 * 0.72 = 3.6.
        float neededHeight = i < longWordEnd ? Cell::LetterHeight : 1;
        if (i >= longWordEnd) {
            size_t end = i;
            while (end < characters.size() && IsNarrowCharacter(characters[end])) ++end;
            if (end - i > MaxLettersSideBySide) {
                longWordEnd = end;
                neededHeight = Cell::LetterHeight * static_cast<float>(end - i);
            }
        }
        Cell cell;
        Text::Append(cell.text, characters[i]);
        cell.isPunctuation = characters[i] == U'，' || characters[i] == U'。' || characters[i] == U'、';
        cell.isLetter = i < longWordEnd;
        // A word of up to three characters becomes a single cell. This advances i to its last
        // character, so the next cell starts after the word.
        while (!cell.isLetter && IsNarrowCharacter(characters[i]) && i + 1 < characters.size() &&
               IsNarrowCharacter(characters[i + 1]))
            Text::Append(cell.text, characters[++i]);
        // A word taller than a whole column can't be kept together. It then needs only one free
        // character here, and is broken wherever a column is full.
        const bool isFull = ColumnHeight(lines.back()) + (neededHeight <= maxHeight ? neededHeight : 1) > maxHeight;
        if (maxHeight > 0 && !cell.isPunctuation && isFull) BeginColumn(lines, cell);
        lines.back().push_back(std::move(cell));
    }
    return lines;
}

// A vertical text after layout: its columns, and the font size that fits.
struct ColumnLayout {
    std::vector<Column> lines;
    float font;
    float firstColumnX;
};

// Splits a column into several of similar length.
std::vector<Column> SplitColumn(const Column& column, int count) {
    std::vector<Column> lines(1);
    const float totalHeight = ColumnHeight(column);
    float usedHeight = 0;
    for (const Cell& cell : column) {
        // A cell goes to the next column if its middle lies beyond this limit. Seven characters in
        // two columns have a limit of 3.5: the fourth, with its middle at 3.5, stays, and the
        // fifth begins the second column.
        const float end = totalHeight * static_cast<float>(lines.size()) / static_cast<float>(count);
        if (CanBeginColumn(cell) && usedHeight + cell.Height() / 2 > end) lines.emplace_back();
        lines.back().push_back(cell);
        usedHeight += cell.Height();
    }
    return lines;
}

// Splits a name into several columns if it would be too small in one.
void SplitIntoColumns(ColumnLayout& layout, float height, float fullFontSize) {
    constexpr int MaxColumns = 4;
    const Column fullColumn = layout.lines[0];
    // With a full font size of 40 the limit is 18. Ten characters in a height of 150 get 13.4 in
    // one column; two columns of five give 150 / (1.12 * 5) = 26.8, and the search ends.
    const float minFontSize = std::max(14.0f, fullFontSize * 0.45f);
    for (int count = 2; layout.font < minFontSize && count <= MaxColumns; ++count) {
        std::vector<Column> lines = SplitColumn(fullColumn, count);
        const float maxColumnHeight = ColumnHeight(*std::ranges::max_element(lines, {}, ColumnHeight));
        const float relativeWidth = 1.1f + ColumnStep * static_cast<float>(count - 1);
        // The second value keeps the columns together within twice the full font size in width.
        const float font = std::min(height / (CharacterStep * maxColumnHeight), 2 * fullFontSize / relativeWidth);
        if (font > layout.font) layout = {std::move(lines), font, 0};
    }
}

ColumnLayout ComputeColumnLayout(const VerticalText& verticalText) {
    const glm::vec2 size = verticalText.size, textSize = verticalText.TextSize();
    const auto fullFontSize = static_cast<float>(verticalText.fontSize);
    ColumnLayout layout{SplitIntoCells(verticalText.text), fullFontSize, 0};
    const auto halfWidth = [&] { return static_cast<float>(layout.lines.size() - 1) * ColumnStep * layout.font / 2; };
    if (size.y > 0 &&
        size.x >= (1.1f + ColumnStep) * fullFontSize) {  // an area for several columns is filled from the right
        const auto fillColumns = [&] {
            layout.lines = SplitIntoCells(verticalText.text, size.y / (CharacterStep * layout.font));
        };
        // Each smaller font needs a new split, since more characters then fit in a column and
        // fewer columns may be enough.
        for (fillColumns(); 2 * halfWidth() + 1.1f * layout.font > size.x + 1; fillColumns()) layout.font *= 0.95f;
        layout.firstColumnX = size.x / 2 - layout.font * 0.55f;
        return layout;
    }
    // The height is proportional to the font size, so one division finds the size that fits. A
    // text with its own line breaks or a seal is only shrunk, not split further.
    if (size.y > 0 && textSize.y > size.y) {
        layout.font *= size.y / textSize.y;
        if (layout.lines.size() == 1 && verticalText.sealText.empty()) SplitIntoColumns(layout, size.y, fullFontSize);
    }
    // Centres the columns around the origin: two columns at font size 40 are at 27 and -27.
    layout.firstColumnX = halfWidth();
    return layout;
}

}  // namespace

std::string VerticalText::PhrasesInColumns(std::string_view text) {
    std::string lines;
    bool needsBreak = false;
    for (const char32_t character : Text::Characters(text)) {
        const bool isPunctuation =
            std::u32string_view(U"，。：；！？、\n").find(character) != std::u32string_view::npos;
        if (!isPunctuation) {
            // The break waits for the next character, so punctuation at the start or end adds
            // none, and several marks in a row add only one: ，甲，。乙。 becomes 甲 and 乙 on two lines.
            if (std::exchange(needsBreak, false) && !lines.empty()) lines += '\n';
            Text::Append(lines, character);
        }
        needsBreak = needsBreak || isPunctuation;
    }
    return lines;
}

glm::vec2 VerticalText::TextSize() const {
    const std::vector<Column> lines = SplitIntoCells(text);
    float maxColumnHeight = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        // Only the last column carries the seal, so an earlier one can still be the highest.
        const bool hasSeal = i + 1 == lines.size() && !sealText.empty();
        maxColumnHeight = std::max(
            maxColumnHeight, ColumnHeight(lines[i]) * CharacterStep + (hasSeal ? SealGap + SealHeight(sealText) : 0));
    }
    return glm::vec2(static_cast<float>(lines.size() - 1) * ColumnStep + 1.1f, maxColumnHeight) *
           static_cast<float>(fontSize);
}

float VerticalText::FittedFontSize() const {
    return ComputeColumnLayout(*this).font;
}

void VerticalText::Draw(Painter& painter) {
    if (text.empty()) return;
    const auto [lines, font, right] = ComputeColumnLayout(*this);
    const Color textColor = Label::ReadableColor(Tint(), Label::IsOnDarkBackground(*this));
    const float top = (size.y > 0 ? size.y : TextSize().y) / 2;
    float x = right;
    for (size_t i = 0; i < lines.size(); ++i, x -= ColumnStep * font) {
        float y = top;
        for (const Cell& cell : lines[i]) {
            const float cellHeight = CharacterStep * font * cell.Height();
            if (cell.isPunctuation) {
                // Here y is still the lower edge of the previous character's cell, so the mark
                // appears to the right of that character's foot.
                painter.Text({x + font * 0.62f, y + font * 0.3f}, cell.text, font, textColor);
            } else {
                const float width = Painter::Measure(cell.text, font).x;
                const bool isBracket =
                    std::string_view("【】「」『』《》（）").find(cell.text) != std::string_view::npos;
                painter.Push({x, y - cellHeight / 2}, isBracket ? -90.0f : 0.0f);
                // Wide words are reduced to 1.3 times the font size: a word 1.8 times as wide as
                // the font size is drawn at 0.72 of it.
                painter.Text({0, 0}, cell.text, font * std::min(1.0f, font * 1.3f / width), textColor);
                painter.Pop();
            }
            y -= cellHeight;
        }
        if (i + 1 < lines.size() || sealText.empty()) continue;
        painter.Push({x, y - font * SealGap});
        DrawSignature(painter, sealText, sealColor, font);
        painter.Pop();
    }
}
