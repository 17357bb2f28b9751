/*
 * Turns a text with colour tags into coloured lines that fit a widget, and draws them in colours
 * readable on what lies behind. ParseLetters resolves the tags into letters with a colour and a
 * relative width, BreakLetters divides these into lines, and MakeLine joins neighbours of one
 * colour into segments. UpdateLayout repeats the breaking at smaller fonts until the text fits or
 * has to be shortened, and keeps the result in m_layout for Draw, FittedFontSize and TextFits. The
 * background is searched for on each Draw instead, by walking the object tree outwards from the
 * text.
 */
#include "platform/ui/Label.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "platform/base/Hash.h"
#include "platform/base/Text.h"
#include "platform/ui/Arrangement.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Theme.h"
#include "platform/ui/UIRoot.h"

namespace {

struct Letter {
    char32_t character;
    Color color;
    // Multiplied by the font size when lines are built, so the letters can be broken again at
    // another size without being parsed or measured again.
    float width;  // relative to the font size

    // Lets std::find search a range of letters for a character, as KeepClauseTogether does to find
    // the end of a paragraph.
    bool operator==(char32_t other) const { return character == other; }
};

// Returns -1 for anything but a hexadecimal digit. Setting bit 0x20 turns 'A' to 'F' into 'a' to
// 'f', so both cases are accepted.
int HexDigit(char32_t character) {
    if (character >= '0' && character <= '9') return static_cast<int>(character - '0');
    const char32_t lower = character | 0x20;
    return lower >= 'a' && lower <= 'f' ? static_cast<int>(lower - 'a') + 10 : -1;
}

// Parses the colour tag at this position; length is set to its size.
std::optional<Color> ParseColorTag(const std::u32string& text, size_t start, size_t& length) {
    // The distance from the opening to the closing bracket decides between the two forms. The
    // bounds check comes first, so a bracket near the end of the text is simply no tag.
    for (const size_t digitCount : {size_t{6}, size_t{8}}) {
        if (start + digitCount + 1 >= text.size() || text[start + digitCount + 1] != ']') continue;
        // Alpha stays 255 unless the tag has eight digits. "[FF8000]" gives 255, 128, 0, 255.
        int bytes[4] = {0, 0, 0, 255};
        bool isTag = true;
        for (size_t i = 0; i < digitCount; ++i) {
            const int digit = HexDigit(text[start + 1 + i]);
            isTag = isTag && digit >= 0;
            bytes[i / 2] = i % 2 == 0 ? digit : bytes[i / 2] * 16 + digit;
        }
        if (!isTag) continue;
        // Includes both brackets, so it is 8 or 10.
        length = digitCount + 2;
        return Color::Bytes(bytes[0], bytes[1], bytes[2], bytes[3]);
    }
    return {};
}

// Measures a character once at size 100 and keeps its width for the rest of the run. This relies
// on widths growing in proportion to the font size.
float CharacterWidth(char32_t character) {
    static std::unordered_map<char32_t, float> widths;
    const auto [entry, isNew] = widths.try_emplace(character, 0.0f);
    if (isNew) {
        std::string text;
        Text::Append(text, character);
        entry->second = Painter::Measure(text, 100).x / 100;
    }
    return entry->second;
}

// Keeps a stack of colours, so a nested tag returns to the colour around it at "[-]". A bracket
// that starts no valid tag stays in the text as an ordinary letter.
std::vector<Letter> ParseLetters(std::string_view text, Color color) {
    const std::u32string characters = Text::Characters(text);
    std::vector<Letter> letters;
    letters.reserve(characters.size());
    std::vector<Color> colors{color};
    for (size_t i = 0; i < characters.size(); ++i) {
        if (characters[i] == '[') {
            size_t length = 0;
            if (const std::optional<Color> tag = ParseColorTag(characters, i, length)) {
                colors.push_back(*tag);
                // The loop adds the last step itself, hence one less than the length of the tag.
                i += length - 1;
                continue;
            }
            if (characters.compare(i, 3, U"[-]") == 0) {
                // The base colour at the bottom stays, so a surplus "[-]" has no effect and
                // colors.back() is valid for every letter.
                if (colors.size() > 1) colors.pop_back();
                i += 2;
                continue;
            }
        }
        if (characters[i] == '\r') continue;
        letters.push_back({characters[i], colors.back(), characters[i] == '\n' ? 0 : CharacterWidth(characters[i])});
    }
    return letters;
}

// Lines may break on either side of such a character without a space, unless punctuation forbids
// it.
bool IsWideCharacter(char32_t character) {
    return character >= 0x2E80;
}

// Closing punctuation can't start a line; words and numbers aren't split.
bool MayBreakLineBefore(char32_t previous, char32_t character) {
    if (Text::IsClosingPunctuation(character)) return false;
    if (previous == U'（' || previous == U'《' || previous == U'「' || previous == U'“') return false;
    return previous == ' ' || IsWideCharacter(previous) || IsWideCharacter(character);
}

// Builds a line from the letters in [from, to). A segment's x is the line width reached when its
// colour begins: after two letters of relative width 0.5 at font size 20, the next colour starts
// at x = 20.
Label::Line MakeLine(const Letter* from, const Letter* to, float fontSize) {
    Label::Line line;
    for (const Letter* letter = from; letter < to; ++letter) {
        if (line.segments.empty() || line.segments.back().color != letter->color) {
            line.segments.push_back({"", letter->color, line.width});
        }
        Text::Append(line.segments.back().text, letter->character);
        line.width += letter->width * fontSize;
    }
    return line;
}

// If a single word would remain for the last line, moves its whole clause there, provided that the line above stays at
// least half full.
const Letter* KeepClauseTogether(const Letter* start, const Letter* lineEnd, const Letter* end, float width) {
    static const std::u32string marks = U"，。！？；：、";
    const Letter* const paragraphEnd = std::find(lineEnd, end, U'\n');
    // Four or more remaining letters are enough for a last line, so the break stays where it is.
    if (paragraphEnd - lineEnd >= 4) return lineEnd;
    float takenWidth = 0;
    for (const Letter* letter = lineEnd; letter < paragraphEnd; ++letter) takenWidth += letter->width;
    // Walks back to the nearest punctuation mark. In a line of ten letters whose seventh is a
    // comma, seven letters stay and three move down. "Half full" is counted in letters, not in
    // width. The search also ends once the moved part is wider than a line; width is relative to
    // the font size here, like the letter widths.
    for (const Letter* breakPosition = lineEnd; breakPosition - start > (lineEnd - start) / 2; --breakPosition) {
        if (takenWidth > width) break;
        if (marks.find(breakPosition[-1].character) != std::u32string::npos) return breakPosition;
        takenWidth += breakPosition[-1].width;
    }
    return lineEnd;
}

std::vector<Label::Line> BreakLetters(const std::vector<Letter>& letters, float fontSize, float width) {
    std::vector<Label::Line> lines;
    const Letter* const end = letters.data() + letters.size();
    const Letter* start = letters.data();
    // Including end lets an empty text produce one empty line.
    while (start <= end) {
        const Letter* lineEnd = start;
        const Letter* possibleBreak = nullptr;
        float lineWidth = 0;
        while (lineEnd < end && lineEnd->character != '\n') {
            lineWidth += lineEnd->width * fontSize;
            if (lineEnd > start && MayBreakLineBefore(lineEnd[-1].character, lineEnd->character))
                possibleBreak = lineEnd;
            // At least one letter is taken per line, even if it is too wide, because otherwise
            // start would not advance. A space past the limit doesn't cause a break. The small
            // tolerance absorbs rounding errors.
            if (width > 0 && lineWidth > width + 0.01f && lineEnd > start && lineEnd->character != ' ') {
                // Without a permitted break, a word longer than the line is split before the
                // letter that no longer fits.
                lineEnd = possibleBreak ? KeepClauseTogether(start, possibleBreak, end, width / fontSize) : lineEnd;
                break;
            }
            ++lineEnd;
        }
        lines.push_back(MakeLine(start, lineEnd, fontSize));
        if (lineEnd == end) break;
        // A line break is consumed; after wrapping, the next line starts with the letter at the
        // break.
        start = lineEnd->character == '\n' ? lineEnd + 1 : lineEnd;
        if (start == end) break;  // a line break at the end doesn't add a line
    }
    return lines;
}

// Whether an object provides a dark or light background at a position; nullopt if it provides none.
std::optional<bool> IsBackgroundDark(const GameObject* object, glm::vec2 position, bool includesChildren) {
    if (!object->ActiveSelf()) return {};
    if (includesChildren) {
        const std::vector<GameObject*>& children = object->Children();
        // Goes from the last child to the first, because later ones are drawn on top. Children are
        // asked before the object's own bounds are checked, so they count even where they extend
        // beyond it.
        for (auto child = children.rbegin(); child != children.rend(); ++child) {
            const glm::vec2 childPosition = position - glm::vec2((*child)->localPosition);
            if (const std::optional<bool> isDark = IsBackgroundDark(*child, childPosition, true)) return isDark;
        }
    }
    // The position is relative to the object's centre, so doubling it compares it with the full
    // size.
    const Widget* widget = object->Get<Widget>();
    if (!widget || !widget->enabled || std::abs(position.x) * 2 > widget->size.x ||
        std::abs(position.y) * 2 > widget->size.y)
        return {};
    return widget->IsDarkAt(position);
}

}  // namespace

// Keeps the hue, and makes the colour dark enough for paper or light enough for ink.
Color Label::ReadableColor(Color color, bool isOnDark) {
    // Brightness from 0.45 to 0.55 passes unchanged on both backgrounds. On a light one, pure
    // yellow has 0.89 and is scaled by 0.38 / 0.89 to about 0.43 red and green. On a dark one,
    // very dark colours are replaced by the theme's text colour, since black has no hue to keep.
    const float brightness = 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
    if (!isOnDark && brightness > 0.55f) {
        const float factor = 0.38f / brightness;
        return {color.r * factor, color.g * factor, color.b * factor, color.a};
    }
    if (isOnDark && brightness < 0.2f) return Theme::TextOnDark.WithAlpha(color.a);
    if (isOnDark && brightness < 0.45f) return Color::Mix(color, Theme::TextOnDark, 0.6f).WithAlpha(color.a);
    return color;
}

// Only wraps: the font isn't reduced and nothing is cut off, unlike in UpdateLayout.
std::vector<Label::Line> Label::WrapText(std::string_view text, float fontSize, float width, Color color) {
    return BreakLetters(ParseLetters(text, color), fontSize, width);
}

// Uses the same parser as drawing, so exactly the tags that would be applied are removed. Line
// breaks stay, carriage returns don't.
std::string Label::WithoutTags(std::string_view text) {
    std::string plain;
    for (const Letter& letter : ParseLetters(text, {})) Text::Append(plain, letter.character);
    return plain;
}

// Recomputes only if a value compared below has changed. The returned reference points to
// m_layout, so a later call can overwrite its content.
const Label::TextLayout& Label::UpdateLayout() const {
    // The tint belongs to the comparison because the segments store final colours.
    const Color tint = Tint();
    if (m_layout.text == text && m_layout.size == size && m_layout.fontSize == fontSize &&
        m_layout.maxLines == maxLines && m_layout.color == tint) {
        return m_layout;
    }
    m_layout = {text, size, fontSize, maxLines, tint};
    std::vector<Letter> letters = ParseLetters(text, tint);
    // The smallest font is 60 percent of the requested one, but not below 11 unless less was
    // requested: 30 gives 18, 16 gives 11, and 10 stays 10.
    const float requestedFontSize = static_cast<float>(fontSize),
                minFont = std::min(requestedFontSize, std::max(11.0f, requestedFontSize * 0.6f));
    if (maxLines == 1) {
        for (Letter& letter : letters) {
            // A line break has no width, so it is replaced by a space with its measured width.
            if (letter.character == '\n') letter = {' ', letter.color, CharacterWidth(' ')};
        }
        while (!letters.empty() && letters.back().character == ' ') letters.pop_back();
    }
    // With maxLines 0, only the height limits the number of lines.
    size_t maxLineCount = maxLines > 0 ? static_cast<size_t>(maxLines) : SIZE_MAX;
    const auto fits = [&](float fontHeight) {
        if (m_layout.lines.size() > maxLineCount) return false;
        for (const Line& line : m_layout.lines) {
            if (size.x > 0 && line.width > size.x + 0.5f) return false;
        }
        // The height doesn't matter for one line or for a name, which may extend beyond the
        // widget's area vertically.
        const float height = static_cast<float>(m_layout.lines.size()) * LineHeight * fontHeight;
        return size.y <= 0 || m_layout.lines.size() == 1 || isName || height <= size.y + 1;
    };
    float totalWidth = 0;  // width of the whole text in one line, relative to the font size
    for (const Letter& letter : letters) totalWidth += letter.width;
    const auto maxLineWidthAt = [&](float fontHeight) {
        // A width of 0 turns wrapping off, so a single line that is too long fails the width check
        // and gets a smaller font.
        if (maxLineCount == 1) return 0.0f;
        // A name is wrapped after half its length, which gives two similar lines.
        return isName ? std::min(size.x, (totalWidth / 2 + 0.6f) * fontHeight) : size.x;
    };
    float font = requestedFontSize;
    // Lowers the shared font by one unit at a time, and breaks the lines anew each time because
    // the breaks depend on it. A second call continues from the size the first one reached.
    const auto shrinkToFit = [&](float minFontSize) {
        while (true) {
            m_layout.lines = BreakLetters(letters, font, maxLineWidthAt(font));
            m_layout.fits = fits(font);
            if (m_layout.fits || font <= minFontSize) break;
            font = std::max(minFontSize, font - 1);
        }
    };
    // A name gives up one-line layout early to avoid tiny text. Requested at 30 with maxLines 1,
    // it shrinks to 21.6 at the least, then is tried on two lines from there down to 11.
    shrinkToFit(isName ? std::max(minFont, requestedFontSize * 0.72f) : minFont);
    if (isName && !m_layout.fits) {
        maxLineCount = 2;
        shrinkToFit(std::min(font, 11.0f));
    }
    m_layout.fittedFontSize = font;
    if (m_layout.fits) return m_layout;

    // Too long even at the minimum size: cuts the text off with an ellipsis.
    const Letter ellipsis{U'…', letters.empty() ? tint : letters.back().color, CharacterWidth(U'…')};
    // Tries the first count letters plus the ellipsis, and leaves the resulting lines in m_layout.
    const auto fitsShortened = [&](size_t count) {
        std::vector<Letter> shortenedLetters(letters.begin(), letters.begin() + static_cast<std::ptrdiff_t>(count));
        shortenedLetters.push_back(ellipsis);
        m_layout.lines = BreakLetters(shortenedLetters, font, maxLineWidthAt(font));
        return fits(font);
    };
    // Binary search between a count taken as fitting and one known to be too long. If 6 of 10
    // letters fit, it tries 5, 7 and 6. Zero is taken as fitting without a test, so at worst the
    // ellipsis stands alone.
    size_t fittingLetterCount = 0, excessiveLetterCount = letters.size();
    while (fittingLetterCount + 1 < excessiveLetterCount) {
        const size_t middle = (fittingLetterCount + excessiveLetterCount) / 2;
        (fitsShortened(middle) ? fittingLetterCount : excessiveLetterCount) = middle;
    }
    // The last attempt may have been one that was too long, so the lines are built again for the
    // count found. m_layout.fits stays false, which is how TextFits reports the cut.
    fitsShortened(fittingLetterCount);
    return m_layout;
}

// Measures at the requested font size, not the fitted one, and leaves the cached layout alone.
glm::vec2 Label::TextSize() const {
    const float font = static_cast<float>(fontSize);
    const std::vector<Line> lines = WrapText(text, font, maxLines == 1 ? 0 : size.x, color);
    // An empty text still yields one line, so its height is set to 0 explicitly.
    glm::vec2 textSize(0, static_cast<float>(text.empty() ? 0 : lines.size()) * font * LineHeight);
    for (const Line& line : lines) textSize.x = std::max(textSize.x, line.width);
    return textSize;
}

// Text and font size enter the hash only if the arrangement takes a size from the text, including
// a label of several lines with no requested height. Otherwise the hash is that of the base class.
uint64_t Label::ContentHash() const {
    const uint64_t key = Widget::ContentHash();
    const bool isSizedByText =
        arrangement && (arrangement->isSizedByText || (maxLines != 1 && arrangement->requestedSize.y == 0));
    return isSizedByText ? MixBits(MixBytes(key, text.data(), text.size()), static_cast<uint64_t>(fontSize)) : key;
}

float Label::FittedFontSize() const {
    return UpdateLayout().fittedFontSize;
}

bool Label::TextFits() const {
    return UpdateLayout().fits;
}

// Finds the background of a text: of the widgets drawn before the text, the last one that contains the text's centre.
bool Label::IsOnDarkBackground(const Widget& text) {
    // The text's centre, in the coordinates of the object being examined. Each step outwards adds
    // the local position: a text at (10, 5) in a panel at (100, 0) is at (110, 5) for the panel's
    // parent.
    glm::vec2 position(0);
    const GameObject* object = text.gameObject;
    if (const std::optional<bool> isDark = IsBackgroundDark(object, position, false)) return *isDark;
    for (const GameObject* ancestor = object->Parent(); ancestor; object = ancestor, ancestor = ancestor->Parent()) {
        position += glm::vec2(object->localPosition);
        const std::vector<GameObject*>& siblings = ancestor->Children();
        // Searches from the back to find the object itself; the increment in the loop then skips
        // it and continues with the siblings drawn earlier.
        auto sibling = std::find(siblings.rbegin(), siblings.rend(), object);
        while (sibling != siblings.rend() && ++sibling != siblings.rend()) {
            const glm::vec2 siblingPosition = position - glm::vec2((*sibling)->localPosition);
            if (const std::optional<bool> isDark = IsBackgroundDark(*sibling, siblingPosition, true)) return *isDark;
        }
        // The ancestor's own widget lies beneath its children, so it is asked after them.
        if (const std::optional<bool> isDark = IsBackgroundDark(ancestor, position, false)) return *isDark;
        // A full-screen widget without a background lies on light paper. The height is checked as well, since lists can
        // be as wide as the screen.
        const Widget* widget = ancestor->Get<Widget>();
        if (widget && widget->size.x >= Screen::MinSize.x && widget->size.y >= Screen::MinSize.y) return false;
    }
    return false;
}

void Label::DrawLine(Painter& painter, const Line& line, glm::vec2 leftEnd, float fontSize, bool isOnDark) {
    for (const Segment& segment : line.segments) {
        painter.Text({leftEnd.x + segment.x, leftEnd.y}, segment.text, fontSize, ReadableColor(segment.color, isOnDark),
                     {-1, 0});
    }
}

void Label::Draw(Painter& painter) {
    // Without this, an empty text would go through layout and the background search for one empty
    // line.
    if (text.empty()) return;
    const TextLayout& layout = UpdateLayout();
    const bool isOnDark = IsOnDarkBackground(*this);
    const float lineHeight = layout.fittedFontSize * LineHeight;
    // Taken from the laid-out lines, so a name split in two is centred as a block: with a line
    // height of 26, the lines are at 13 and -13.
    const float totalHeight = lineHeight * static_cast<float>(layout.lines.size());
    // A paragraph starts at the top of its area, a single line is vertically centred.
    float y = (maxLines == 1 || size.y <= 0 ? totalHeight : size.y) / 2 - lineHeight / 2;
    for (const Line& line : layout.lines) {
        float left = -size.x / 2;
        if (alignment == Alignment::Middle) left = -line.width / 2;
        if (alignment == Alignment::Right) left = size.x / 2 - line.width;
        DrawLine(painter, line, {left, y}, layout.fittedFontSize, isOnDark);
        y -= lineHeight;
    }
}
