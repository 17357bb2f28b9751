#include "platform/ui/FloatingText.h"

#include "platform/scene/Time.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Skin.h"

void FloatingText::Add(std::string text, Color textColor, float stay, int size) {
    m_texts.push_back({std::move(text), textColor, static_cast<float>(size > 0 ? size : fontSize), 0, stay});
}

std::vector<std::string> FloatingText::Shown() const {
    std::vector<std::string> shown;
    for (const Entry& entry : m_texts) shown.push_back(entry.text);
    return shown;
}

void FloatingText::OnAnimate() {
    const float frame = unscaled ? Time::UnscaledDelta() : Time::Delta();
    for (Entry& entry : m_texts) entry.age += frame;
    std::erase_if(m_texts, [this](const Entry& entry) { return entry.age >= entry.stay + seconds; });
}

void FloatingText::Draw(Painter& painter) {
    float above = -1e6f;
    for (auto entry = m_texts.rbegin(); entry != m_texts.rend(); ++entry) {
        // Each text keeps its distance from the newer ones below it.
        const float way = std::max(0.0f, entry->age - entry->stay) / seconds;
        const float y = std::max(rise * way * (2 - way), above);
        above = y + entry->size * 1.15f;
        const float pop = 1 + 0.5f * std::max(0.0f, 1 - entry->age / 0.12f);
        painter.Push({0, y}, 0, glm::vec2(pop), way > 0.6f ? (1 - way) / 0.4f : 1);
        DrawText(painter, *entry);
        painter.Pop();
    }
}

void FloatingText::DrawText(Painter& painter, const Entry& entry) const {
    std::string_view text = entry.text;
    const float size = entry.size, edge = std::clamp(size * 0.07f, 1.5f, 4.0f);
    const Word* word = nullptr;
    if (words && !text.empty()) {
        const auto found = words->find(text.front());
        if (found != words->end()) word = &found->second, text.remove_prefix(1);
    }
    const glm::vec2 seal(word ? Painter::Measure(word->text, size * 0.8f).x + size * 0.4f : 0, size * 1.15f);
    const float gap = word && !text.empty() ? size * 0.12f : 0;
    const float left = -(seal.x + gap + Painter::Measure(text, size).x) / 2;
    if (word) {
        const glm::vec2 middle(left + seal.x / 2, 0);
        painter.Box(middle, seal + edge, size * 0.2f, Ink::Paper);
        painter.Box(middle, seal - edge, size * 0.16f, word->color);
        painter.Text(middle, word->text, size * 0.8f, Ink::Paper);
    }
    const glm::vec2 place(left + seal.x + gap, 0);
    for (const glm::vec2& side :
         {glm::vec2(1, 0), {0.7f, 0.7f}, {0, 1}, {-0.7f, 0.7f}, {-1, 0}, {-0.7f, -0.7f}, {0, -1}, {0.7f, -0.7f}})
        painter.Text(place + side * edge, text, size, Ink::Paper, {-1, 0});
    painter.Text(place, text, size, entry.color, {-1, 0});
}
