#include "platform/ui/VerticalText.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "platform/base/Text.h"
#include "platform/ui/Label.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Theme.h"

namespace {

constexpr float Step = 1.12f, Apart = 1.35f;  // distance of characters and of columns, relative to the font size
constexpr float SealWidth = 1.15f, SealGap = 0.1f, SealFont = 0.75f;

// A signature with several characters has a vertical seal.
float SealHeight(const std::string& seal) {
    const int characters = Text::Length(seal);
    return characters > 1 ? SealFont * (0.45f + 1.15f * static_cast<float>(characters)) : SealWidth;
}

// Draws the seal of a signature, with the centre of its upper edge at the origin.
void DrawSignature(Painter& painter, const std::string& seal, Color color, float font) {
    const glm::vec2 size(SealWidth * font, SealHeight(seal) * font);
    painter.Push({0, -size.y / 2});
    const std::u32string characters = Text::Characters(seal);
    if (characters.size() == 1) {
        Skin::DrawSeal(painter, {seal, color}, size);
    } else {
        painter.Box({0, 0}, size, font * 0.16f, color);
        painter.Frame({0, 0}, size - font * 0.2f, font * 0.12f, 1, Theme::OnDark.Faded(0.5f));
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

// One cell of a column: a character, a short word or number, a single letter or digit of a longer one, or punctuation
// beside the previous character.
struct Cell {
    static constexpr float LetterTakes = 0.72f;
    std::string text;
    bool isPoint = false, isLetter = false;
    float Takes() const { return isPoint ? 0.4f : isLetter ? LetterTakes : 1; }
};
using Line = std::vector<Cell>;

bool IsNarrow(char32_t character) {
    return character > U' ' && character < 128;
}

float LengthOf(const Line& line) {
    float length = 0;
    for (const Cell& cell : line) length += cell.Takes();
    return length;
}

// Splits a text into columns: at line breaks, and where a column would exceed the height of `places` characters (0:
// unlimited).
std::vector<Line> Lines(const std::string& text, float places = 0) {
    std::vector<Line> lines(1);
    const std::u32string all = Text::Characters(text);
    constexpr size_t SideBySide = 3;  // letters that fit side by side in a column; longer words run downwards
    size_t endOfLong = 0;
    for (size_t i = 0; i < all.size(); ++i) {
        if (all[i] == '\n') {
            lines.emplace_back();
            continue;
        }
        float needs = i < endOfLong ? Cell::LetterTakes : 1;
        if (i >= endOfLong) {
            size_t end = i;
            while (end < all.size() && IsNarrow(all[end])) ++end;
            if (end - i > SideBySide) {
                endOfLong = end;
                needs = Cell::LetterTakes * static_cast<float>(end - i);
            }
        }
        Cell cell;
        Text::Append(cell.text, all[i]);
        cell.isPoint = all[i] == U'，' || all[i] == U'。' || all[i] == U'、';
        cell.isLetter = i < endOfLong;
        while (!cell.isLetter && IsNarrow(all[i]) && i + 1 < all.size() && IsNarrow(all[i + 1]))
            Text::Append(cell.text, all[++i]);
        const bool isFull = LengthOf(lines.back()) + (needs <= places ? needs : 1) > places;
        if (places > 0 && !cell.isPoint && isFull) lines.emplace_back();
        lines.back().push_back(std::move(cell));
    }
    return lines;
}

// A vertical text after layout: its columns, and the font size that fits.
struct Setting {
    std::vector<Line> lines;
    float font;
    float right;  // x of the first column's centre
};

// Splits a column into several of similar length.
std::vector<Line> Split(const Line& line, int count) {
    std::vector<Line> lines(1);
    const float whole = LengthOf(line);
    float taken = 0;
    for (const Cell& cell : line) {
        const float end = whole * static_cast<float>(lines.size()) / static_cast<float>(count);
        if (!cell.isPoint && taken + cell.Takes() / 2 > end) lines.emplace_back();
        lines.back().push_back(cell);
        taken += cell.Takes();
    }
    return lines;
}

// Splits a name into several columns if it would be too small in one.
void SetInColumns(Setting& set, float height, float full) {
    constexpr int Most = 4;
    const Line whole = set.lines[0];
    const float legible = std::max(14.0f, full * 0.45f);
    for (int count = 2; set.font < legible && count <= Most; ++count) {
        std::vector<Line> lines = Split(whole, count);
        const float longest = LengthOf(*std::ranges::max_element(lines, {}, LengthOf));
        const float wide = 1.1f + Apart * static_cast<float>(count - 1);
        const float font = std::min(height / (Step * longest), 2 * full / wide);
        if (font > set.font) set = {std::move(lines), font, 0};
    }
}

Setting SettingOf(const VerticalText& upright) {
    const glm::vec2 size = upright.size, printed = upright.PrintedSize();
    const auto full = static_cast<float>(upright.fontSize);
    Setting set{Lines(upright.text), full, 0};
    const auto middle = [&] { return static_cast<float>(set.lines.size() - 1) * Apart * set.font / 2; };
    if (size.y > 0 && size.x >= (1.1f + Apart) * full) {  // an area for several columns is filled from the right
        const auto fill = [&] { set.lines = Lines(upright.text, size.y / (Step * set.font)); };
        for (fill(); 2 * middle() + 1.1f * set.font > size.x + 1; fill()) set.font *= 0.95f;
        set.right = size.x / 2 - set.font * 0.55f;
        return set;
    }
    if (size.y > 0 && printed.y > size.y) {
        set.font *= size.y / printed.y;
        if (set.lines.size() == 1 && upright.seal.empty()) SetInColumns(set, size.y, full);
    }
    set.right = middle();
    return set;
}

}  // namespace

std::string VerticalText::Phrases(std::string_view text) {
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

glm::vec2 VerticalText::PrintedSize() const {
    const std::vector<Line> lines = Lines(text);
    float longest = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        const bool isSigned = i + 1 == lines.size() && !seal.empty();
        longest = std::max(longest, LengthOf(lines[i]) * Step + (isSigned ? SealGap + SealHeight(seal) : 0));
    }
    return glm::vec2(static_cast<float>(lines.size() - 1) * Apart + 1.1f, longest) * static_cast<float>(fontSize);
}

float VerticalText::ShownFontSize() const {
    return SettingOf(*this).font;
}

void VerticalText::Draw(Painter& painter) {
    if (text.empty()) return;
    const auto [lines, font, right] = SettingOf(*this);
    const Color ink = Label::Readable(Tint(), Label::LiesOnDark(*this));
    const float top = (size.y > 0 ? size.y : PrintedSize().y) / 2;
    float x = right;
    for (size_t i = 0; i < lines.size(); ++i, x -= Apart * font) {
        float y = top;
        for (const Cell& cell : lines[i]) {
            const float takes = Step * font * cell.Takes();
            if (cell.isPoint) {
                painter.Text({x + font * 0.62f, y + font * 0.3f}, cell.text, font, ink);
            } else {
                const float width = Painter::Measure(cell.text, font).x;
                const bool isBracket = cell.text == "【" || cell.text == "】";
                painter.Push({x, y - takes / 2}, isBracket ? -90.0f : 0.0f);
                painter.Text({0, 0}, cell.text, font * std::min(1.0f, font * 1.3f / width), ink);
                painter.Pop();
            }
            y -= takes;
        }
        if (i + 1 < lines.size() || seal.empty()) continue;
        painter.Push({x, y - font * SealGap});
        DrawSignature(painter, seal, sealColor, font);
        painter.Pop();
    }
}
