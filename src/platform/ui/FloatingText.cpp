#include "platform/ui/FloatingText.h"

#include <algorithm>
#include <glm/common.hpp>
#include <utility>

#include "platform/scene/Time.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Skin.h"
#include "platform/ui/UIRoot.h"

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

// The area that a floating text covers on the screen in this frame.
struct Stand {
    const FloatingText* of;
    glm::vec2 middle, half;
};
static std::vector<Stand> stands;

static constexpr float Furthest = 4;  // maximum distance, in lines, that a text moves up to avoid others
static constexpr float Seen = 0.35f;  // seconds after which a text can be removed early to make room

// Moves a text above others at the same position, within limits. Returns false if there is no room.
bool FloatingText::MakeRoom(Entry& entry, float highest) const {
    constexpr float LineHeight = 1.1f, Margin = 6;
    const glm::vec2 origin = gameObject->Position(), scale = gameObject->Scale();
    const glm::vec2 half = scale * glm::vec2(PartsOf(entry).width, entry.size * LineHeight) / 2.0f;
    const float reach = half.x * entry.Scale() + Margin, side = std::max(Screen::Half().x - reach, 0.0f);
    entry.aside = std::clamp(std::clamp(origin.x, -side, side) - origin.x, -reach, reach) / scale.x;
    const auto middle = [&] { return origin + scale * glm::vec2(entry.aside, entry.height); };
    const float edge = (Screen::Half().y - half.y - origin.y) / scale.y;
    entry.height = std::min(entry.height, edge);
    highest = std::min(highest, edge);
    for (bool isMoved = true; isMoved && entry.height <= highest;) {
        isMoved = false;
        for (const Stand& other : stands) {
            const glm::vec2 apart = glm::abs(middle() - other.middle), needed = half + other.half;
            if (apart.x >= needed.x || apart.y >= needed.y - 0.5f) continue;
            entry.height = (other.middle.y + needed.y - origin.y) / scale.y;
            isMoved = true;
        }
    }
    const bool hasRoom = entry.height <= edge;
    entry.height = std::min(entry.height, edge);
    if (hasRoom || entry.age < Seen) stands.push_back({this, middle(), half});
    return hasRoom;
}

void FloatingText::Draw(Painter& painter) {
    if (m_texts.empty()) return;
    static int64_t frame = 0;
    const bool isNewFrame = std::exchange(frame, Time::Frame()) != Time::Frame();
    // The cache may draw a widget twice in a frame.
    std::erase_if(stands, [&](const Stand& stand) { return isNewFrame || stand.of == this; });
    // Newest first: older texts move up to make room for newer ones.
    for (auto entry = m_texts.rbegin(); entry != m_texts.rend(); ++entry) {
        const float way = std::max(0.0f, entry->age - entry->stay) / seconds;
        const float height = rise * way * (2 - way);
        entry->height = std::max(entry->height, height);
        if (!MakeRoom(*entry, height + Furthest * entry->size) && entry->age >= Seen) {
            entry->age = entry->stay + seconds;
            continue;
        }
        painter.Push({entry->aside, entry->height}, 0, glm::vec2(entry->Scale()), way > 0.6f ? (1 - way) / 0.4f : 1);
        DrawText(painter, *entry, PartsOf(*entry));
        painter.Pop();
    }
}

FloatingText::Parts FloatingText::PartsOf(const Entry& entry) const {
    Parts parts{.text = entry.text};
    if (words && !parts.text.empty()) {
        const auto found = words->find(parts.text.front());
        if (found != words->end()) parts.word = &found->second, parts.text.remove_prefix(1);
    }
    const float size = entry.size;
    if (parts.word) parts.seal = {Painter::Measure(parts.word->text, size * 0.8f).x + size * 0.4f, size * 1.15f};
    if (parts.word && !parts.text.empty()) parts.gap = size * 0.12f;
    parts.width = parts.seal.x + parts.gap + Painter::Measure(parts.text, size).x;
    return parts;
}

void FloatingText::DrawText(Painter& painter, const Entry& entry, const Parts& parts) {
    const float size = entry.size, edge = std::clamp(size * 0.07f, 1.5f, 4.0f), left = -parts.width / 2;
    if (parts.word) {
        const glm::vec2 middle(left + parts.seal.x / 2, 0);
        painter.Box(middle, parts.seal + edge, size * 0.2f, Ink::Paper);
        painter.Box(middle, parts.seal - edge, size * 0.16f, parts.word->color);
        painter.Text(middle, parts.word->text, size * 0.8f, Ink::Paper);
    }
    const glm::vec2 place(left + parts.seal.x + parts.gap, 0);
    for (const glm::vec2& side :
         {glm::vec2(1, 0), {0.7f, 0.7f}, {0, 1}, {-0.7f, 0.7f}, {-1, 0}, {-0.7f, -0.7f}, {0, -1}, {0.7f, -0.7f}})
        painter.Text(place + side * edge, parts.text, size, Ink::Paper, {-1, 0});
    painter.Text(place, parts.text, size, entry.color, {-1, 0});
}
