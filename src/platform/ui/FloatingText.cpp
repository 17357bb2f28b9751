#include "platform/ui/FloatingText.h"

#include "platform/scene/Time.h"
#include "platform/ui/Painter.h"

void FloatingText::Add(std::string text, Color textColor, float stay) {
    m_texts.push_back({std::move(text), textColor, 0, stay});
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
        above = y + static_cast<float>(fontSize) * 1.1f;
        const float pop = 1 + 0.5f * std::max(0.0f, 1 - entry->age / 0.12f);
        const float alpha = way > 0.6f ? (1 - way) / 0.4f : 1;
        painter.Text({0, y}, entry->text, static_cast<float>(fontSize) * pop, entry->color.Faded(alpha));
    }
}
