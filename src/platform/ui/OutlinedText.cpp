#include "platform/ui/OutlinedText.h"

#include <algorithm>

#include "platform/ui/Skin.h"

void OutlinedText::Draw(Painter& painter) {
    if (text.empty()) return;
    const float font = static_cast<float>(fontSize), width = std::clamp(font * 0.07f, 1.5f, 6.5f);
    const float mark = seal.empty() ? 0 : font * 1.05f, gap = seal.empty() ? 0 : font * 0.14f;
    const float whole = Painter::Measure(text, font).x + mark + gap;
    if (!seal.empty()) {
        painter.Push({(mark - whole) / 2, 0});
        painter.Box({0, 0}, glm::vec2(mark + width), mark * 0.16f, edge);
        Skin::DrawSeal(painter, {seal, sealColor}, glm::vec2(mark));
        painter.Pop();
    }
    Ink::DrawOutlined(painter, {whole / 2, 0}, text, font, Tint(), edge, width, {1, 0});
}
