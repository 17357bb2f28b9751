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
    float width;  // relative to the font size

    bool operator==(char32_t other) const { return character == other; }
};

int HexDigit(char32_t character) {
    if (character >= '0' && character <= '9') return static_cast<int>(character - '0');
    const char32_t lower = character | 0x20;
    return lower >= 'a' && lower <= 'f' ? static_cast<int>(lower - 'a') + 10 : -1;
}

// Parses the colour tag at this position; length is set to its size.
std::optional<Color> TagAt(const std::u32string& text, size_t start, size_t& length) {
    for (const size_t digits : {size_t{6}, size_t{8}}) {
        if (start + digits + 1 >= text.size() || text[start + digits + 1] != ']') continue;
        int bytes[4] = {0, 0, 0, 255};
        bool isTag = true;
        for (size_t i = 0; i < digits; ++i) {
            const int digit = HexDigit(text[start + 1 + i]);
            isTag = isTag && digit >= 0;
            bytes[i / 2] = i % 2 == 0 ? digit : bytes[i / 2] * 16 + digit;
        }
        if (!isTag) continue;
        length = digits + 2;
        return Color::Bytes(bytes[0], bytes[1], bytes[2], bytes[3]);
    }
    return {};
}

float WidthOf(char32_t character) {
    static std::unordered_map<char32_t, float> widths;
    const auto [entry, isNew] = widths.try_emplace(character, 0.0f);
    if (isNew) {
        std::string text;
        Text::Append(text, character);
        entry->second = Painter::Measure(text, 100).x / 100;
    }
    return entry->second;
}

std::vector<Letter> Letters(std::string_view text, Color color) {
    const std::u32string characters = Text::Characters(text);
    std::vector<Letter> letters;
    letters.reserve(characters.size());
    std::vector<Color> colors{color};
    for (size_t i = 0; i < characters.size(); ++i) {
        if (characters[i] == '[') {
            size_t length = 0;
            if (const std::optional<Color> tag = TagAt(characters, i, length)) {
                colors.push_back(*tag);
                i += length - 1;
                continue;
            }
            if (characters.compare(i, 3, U"[-]") == 0) {
                if (colors.size() > 1) colors.pop_back();
                i += 2;
                continue;
            }
        }
        if (characters[i] == '\r') continue;
        letters.push_back({characters[i], colors.back(), characters[i] == '\n' ? 0 : WidthOf(characters[i])});
    }
    return letters;
}

bool IsWide(char32_t character) {
    return character >= 0x2E80;
}

// Closing punctuation can't start a line; words and numbers aren't split.
bool MayBreakBefore(char32_t before, char32_t character) {
    static const std::u32string closing = U"，。、！？；：）》」』”’…·％,.!?;:)]}%";
    if (closing.find(character) != std::u32string::npos) return false;
    if (before == U'（' || before == U'《' || before == U'「' || before == U'“') return false;
    return before == ' ' || IsWide(before) || IsWide(character);
}

Label::Line Compose(const Letter* from, const Letter* to, float fontSize) {
    Label::Line line;
    for (const Letter* letter = from; letter < to; ++letter) {
        if (line.pieces.empty() || line.pieces.back().color != letter->color) {
            line.pieces.push_back({"", letter->color, line.width});
        }
        Text::Append(line.pieces.back().text, letter->character);
        line.width += letter->width * fontSize;
    }
    return line;
}

// If a single word would remain for the last line, moves its whole clause there, provided that the line above stays at
// least half full.
const Letter* KeepTogether(const Letter* start, const Letter* stop, const Letter* end, float width) {
    static const std::u32string marks = U"，。！？；：、";
    const Letter* const last = std::find(stop, end, U'\n');
    if (last - stop >= 4) return stop;
    float taken = 0;
    for (const Letter* letter = stop; letter < last; ++letter) taken += letter->width;
    for (const Letter* place = stop; place - start > (stop - start) / 2; --place) {
        if (taken > width) break;
        if (marks.find(place[-1].character) != std::u32string::npos) return place;
        taken += place[-1].width;
    }
    return stop;
}

std::vector<Label::Line> BreakLetters(const std::vector<Letter>& letters, float fontSize, float width) {
    std::vector<Label::Line> lines;
    const Letter* const end = letters.data() + letters.size();
    const Letter* start = letters.data();
    while (start <= end) {
        const Letter* stop = start;
        const Letter* chance = nullptr;
        float taken = 0;
        while (stop < end && stop->character != '\n') {
            taken += stop->width * fontSize;
            if (stop > start && MayBreakBefore(stop[-1].character, stop->character)) chance = stop;
            if (width > 0 && taken > width + 0.01f && stop > start && stop->character != ' ') {
                stop = chance ? KeepTogether(start, chance, end, width / fontSize) : stop;
                break;
            }
            ++stop;
        }
        lines.push_back(Compose(start, stop, fontSize));
        if (stop == end) break;
        start = stop->character == '\n' ? stop + 1 : stop;
        if (start == end) break;  // a line break at the end doesn't add a line
    }
    return lines;
}

// Whether an object provides a dark or light background at a position; nullopt if it provides none.
std::optional<bool> GroundOf(const GameObject* object, glm::vec2 place, bool alsoBelow) {
    if (!object->ActiveSelf()) return {};
    if (alsoBelow) {
        const std::vector<GameObject*>& children = object->Children();
        for (auto child = children.rbegin(); child != children.rend(); ++child) {
            const glm::vec2 within = place - glm::vec2((*child)->localPosition);
            if (const std::optional<bool> dark = GroundOf(*child, within, true)) return dark;
        }
    }
    const Widget* widget = object->Get<Widget>();
    if (!widget || !widget->enabled || std::abs(place.x) * 2 > widget->size.x || std::abs(place.y) * 2 > widget->size.y)
        return {};
    return widget->IsDarkAt(place);
}

}  // namespace

// Keeps the hue, and makes the colour dark enough for paper or light enough for ink.
Color Label::Readable(Color color, bool onDark) {
    const float light = 0.3f * color.r + 0.59f * color.g + 0.11f * color.b;
    if (!onDark && light > 0.6f) {
        const float factor = 0.45f / light;
        return {color.r * factor, color.g * factor, color.b * factor, color.a};
    }
    if (onDark && light < 0.2f) return Theme::OnDark.WithAlpha(color.a);
    if (onDark && light < 0.45f) return Color::Mix(color, Theme::OnDark, 0.6f).WithAlpha(color.a);
    return color;
}

std::vector<Label::Line> Label::Break(std::string_view text, float fontSize, float width, Color color) {
    return BreakLetters(Letters(text, color), fontSize, width);
}

std::string Label::WithoutTags(std::string_view text) {
    std::string plain;
    for (const Letter& letter : Letters(text, {})) Text::Append(plain, letter.character);
    return plain;
}

const Label::Set& Label::Update() const {
    const Color tint = gradient ? Color::Mix(gradientTop, gradientBottom, 0.5f).WithAlpha(1) : Tint();
    if (m_set.text == text && m_set.size == size && m_set.fontSize == fontSize && m_set.maxLines == maxLines &&
        m_set.color == tint) {
        return m_set;
    }
    m_set = {text, size, fontSize, maxLines, tint};
    std::vector<Letter> letters = Letters(text, tint);
    const float wanted = static_cast<float>(fontSize), least = std::min(wanted, std::max(11.0f, wanted * 0.6f));
    if (maxLines == 1) {
        for (Letter& letter : letters) {
            if (letter.character == '\n') letter = {' ', letter.color, WidthOf(' ')};
        }
        while (!letters.empty() && letters.back().character == ' ') letters.pop_back();
    }
    size_t most = maxLines > 0 ? static_cast<size_t>(maxLines) : SIZE_MAX;
    const auto fits = [&](float fontHeight) {
        if (m_set.lines.size() > most) return false;
        for (const Line& line : m_set.lines) {
            if (size.x > 0 && line.width > size.x + 0.5f) return false;
        }
        const float height = static_cast<float>(m_set.lines.size()) * LineHeight * fontHeight;
        return size.y <= 0 || m_set.lines.size() == 1 || isName || height <= size.y + 1;
    };
    float whole = 0;  // width of the whole text in one line, relative to the font size
    for (const Letter& letter : letters) whole += letter.width;
    const auto widthAt = [&](float fontHeight) {
        if (most == 1) return 0.0f;
        // A name is wrapped after half its length, which gives two similar lines.
        return isName ? std::min(size.x, (whole / 2 + 0.6f) * fontHeight) : size.x;
    };
    float shown = wanted;
    const auto shrink = [&](float smallest) {
        while (true) {
            m_set.lines = BreakLetters(letters, shown, widthAt(shown));
            m_set.fits = fits(shown);
            if (m_set.fits || shown <= smallest) break;
            shown = std::max(smallest, shown - 1);
        }
    };
    shrink(isName ? std::max(least, wanted * 0.72f) : least);
    if (isName && !m_set.fits) {
        most = 2;
        shrink(std::min(shown, 11.0f));
    }
    m_set.shownSize = shown;
    if (m_set.fits) return m_set;

    // Too long even at the minimum size: cuts the text off with an ellipsis.
    const Letter ellipsis{U'…', letters.empty() ? tint : letters.back().color, WidthOf(U'…')};
    const auto keep = [&](size_t count) {
        std::vector<Letter> shortened(letters.begin(), letters.begin() + static_cast<std::ptrdiff_t>(count));
        shortened.push_back(ellipsis);
        m_set.lines = BreakLetters(shortened, shown, widthAt(shown));
        return fits(shown);
    };
    size_t kept = 0, tooMany = letters.size();
    while (kept + 1 < tooMany) {
        const size_t middle = (kept + tooMany) / 2;
        (keep(middle) ? kept : tooMany) = middle;
    }
    keep(kept);
    return m_set;
}

glm::vec2 Label::PrintedSize() const {
    const float font = static_cast<float>(fontSize);
    const std::vector<Line> lines = Break(text, font, maxLines == 1 ? 0 : size.x, color);
    glm::vec2 printed(0, static_cast<float>(text.empty() ? 0 : lines.size()) * font * LineHeight);
    for (const Line& line : lines) printed.x = std::max(printed.x, line.width);
    return printed;
}

uint64_t Label::ContentKey() const {
    const uint64_t key = Widget::ContentKey();
    const bool isAsText = arrangement && (arrangement->byText || (maxLines != 1 && arrangement->wanted.y == 0));
    return isAsText ? MixBits(MixBytes(key, text.data(), text.size()), static_cast<uint64_t>(fontSize)) : key;
}

float Label::ShownFontSize() const {
    return Update().shownSize;
}

bool Label::Fits() const {
    return Update().fits;
}

// Finds the background of a text: of the widgets drawn before the text, the last one that contains the text's centre.
bool Label::LiesOnDark(const Widget& text) {
    glm::vec2 place(0);
    const GameObject* object = text.gameObject;
    if (const std::optional<bool> dark = GroundOf(object, place, false)) return *dark;
    for (const GameObject* above = object->Parent(); above; object = above, above = above->Parent()) {
        place += glm::vec2(object->localPosition);
        const std::vector<GameObject*>& siblings = above->Children();
        auto before = std::find(siblings.rbegin(), siblings.rend(), object);
        while (before != siblings.rend() && ++before != siblings.rend()) {
            const glm::vec2 within = place - glm::vec2((*before)->localPosition);
            if (const std::optional<bool> dark = GroundOf(*before, within, true)) return *dark;
        }
        if (const std::optional<bool> dark = GroundOf(above, place, false)) return *dark;
        // A full-screen widget without a background lies on light paper. The height is checked as well, since lists can
        // be as wide as the screen.
        const Widget* widget = above->Get<Widget>();
        if (widget && widget->size.x >= Screen::Smallest.x && widget->size.y >= Screen::Smallest.y) return false;
    }
    return false;
}

void Label::DrawLine(Painter& painter, const Line& line, glm::vec2 left, float fontSize, bool onDark) {
    for (const Piece& piece : line.pieces) {
        painter.Text({left.x + piece.x, left.y}, piece.text, fontSize, Readable(piece.color, onDark), {-1, 0});
    }
}

void Label::Draw(Painter& painter) {
    if (text.empty()) return;
    const Set& set = Update();
    const bool onDark = LiesOnDark(*this);
    const float height = set.shownSize * LineHeight;
    const float total = height * static_cast<float>(set.lines.size());
    // A paragraph starts at the top of its area, a single line is vertically centred.
    float y = (maxLines == 1 || size.y <= 0 ? total : size.y) / 2 - height / 2;
    for (const Line& line : set.lines) {
        float left = -size.x / 2;
        if (alignment == Alignment::Middle) left = -line.width / 2;
        if (alignment == Alignment::Right) left = size.x / 2 - line.width;
        DrawLine(painter, line, {left, y}, set.shownSize, onDark);
        y -= height;
    }
}
