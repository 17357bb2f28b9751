#include "platform/ui/Lettering.h"

#include <algorithm>
#include <vector>

#include "platform/base/Text.h"
#include "platform/ui/Label.h"
#include "platform/ui/Skin.h"

namespace {

constexpr float Step = 1.12f, Apart = 1.35f, SealStep = 1.3f;  // in font sizes

std::vector<std::u32string> Lines(const std::string& text) {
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

glm::vec2 UprightText::PrintedSize() const {
    const std::vector<std::u32string> lines = Lines(text);
    float longest = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        const bool isSigned = i + 1 == lines.size() && !seal.empty();
        longest = std::max(longest, static_cast<float>(lines[i].size()) * Step + (isSigned ? SealStep : 0));
    }
    return glm::vec2(static_cast<float>(lines.size() - 1) * Apart + 1.1f, longest) * static_cast<float>(fontSize);
}

void UprightText::Draw(Painter& painter) {
    if (text.empty()) return;
    const glm::vec2 printed = PrintedSize();
    float font = static_cast<float>(fontSize);
    if (size.y > 0 && printed.y > size.y) font *= size.y / printed.y;
    const Color ink = Label::Readable(Tint(), Label::LiesOnDark(*this));
    const std::vector<std::u32string> lines = Lines(text);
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
        painter.Push({x, y - font * 0.08f});
        Skin::DrawSeal(painter, {seal, sealColor}, glm::vec2(font * 1.15f));
        painter.Pop();
    }
}

void EdgedText::Draw(Painter& painter) {
    if (text.empty()) return;
    const float font = static_cast<float>(fontSize), width = std::clamp(font * 0.07f, 1.5f, 4.0f);
    const float mark = seal.empty() ? 0 : font * 1.05f, gap = seal.empty() ? 0 : font * 0.14f;
    const float whole = Painter::Measure(text, font).x + mark + gap;
    if (!seal.empty()) {
        painter.Push({(mark - whole) / 2, 0});
        painter.Box({0, 0}, glm::vec2(mark + width), mark * 0.16f, edge);
        Skin::DrawSeal(painter, {seal, sealColor}, glm::vec2(mark));
        painter.Pop();
    }
    Ink::DrawEdged(painter, {whole / 2, 0}, text, font, Tint(), edge, width, {1, 0});
}
