/*
 * Draws the optional seal and the outlined text as one group centred on the widget, with every
 * measure derived from the font size.
 */
#include "platform/ui/OutlinedText.h"

#include <algorithm>

#include "platform/ui/Skin.h"

void OutlinedText::Draw(Painter& painter) {
    if (text.empty()) return;
    const float font = static_cast<float>(fontSize), outlineWidth = std::clamp(font * 0.07f, 1.5f, 6.5f);
    const float sealSize = sealText.empty() ? 0 : font * 1.05f, gap = sealText.empty() ? 0 : font * 0.14f;
    const float totalWidth = Painter::Measure(text, font).x + sealSize + gap;
    if (!sealText.empty()) {
        // With font 30 and a text 100 wide, the total is 135.7, which puts the seal's centre at
        // -52.1.
        painter.Push({(sealSize - totalWidth) / 2, 0});
        painter.Box({0, 0}, glm::vec2(sealSize + outlineWidth), sealSize * 0.16f, outlineColor);
        Skin::DrawSeal(painter, {sealText, sealColor}, glm::vec2(sealSize));
        painter.Pop();
    }
    Ink::DrawOutlined(painter, {totalWidth / 2, 0}, text, font, Tint(), outlineColor, outlineWidth, {1, 0});
}
