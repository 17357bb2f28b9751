/*
 * Shows short texts that rise, avoid each other and fade out. Add appends an entry or adds its
 * number to the newest one, OnAnimate ages the entries and removes expired ones, and Draw computes
 * their heights, finds places through AvoidOverlap and paints them. The places taken in the
 * current frame are in a static list shared by all widgets, so texts drawn earlier take
 * precedence.
 */
#include "platform/ui/FloatingText.h"

#include <algorithm>
#include <glm/common.hpp>
#include <optional>
#include <utility>

#include "platform/base/Numbers.h"
#include "platform/scene/Time.h"
#include "platform/ui/ClearAreas.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Skin.h"
#include "platform/ui/UIRoot.h"

// The sum of two numbers with the same sign, such as "-12" and "-30"; otherwise nothing. Both may begin with the same
// character for a seal, as in "a-12".
static std::optional<std::string> Sum(const std::string& one, const std::string& other) {
    const size_t sign = one.find_first_of("+-");
    // Without a sign, find_first_of returns npos, which is also greater than 1. Equal prefixes
    // ensure that the other text is long enough for substr: "a-12" and "a-30" give "a-42", while
    // "-12" and "+30" aren't added.
    if (sign > 1 || one.compare(0, sign + 1, other, 0, sign + 1) != 0) return {};
    const std::optional<int> first = ParseInt(one.substr(sign + 1)), second = ParseInt(other.substr(sign + 1));
    if (!first || !second) return {};
    return one.substr(0, sign + 1) + std::to_string(int64_t{*first} + *second);
}

void FloatingText::Add(std::string text, Color textColor, float delay, int size) {
    constexpr float CountingSeconds = 0.4f;  // numbers that follow this soon are added to the previous one
    if (!m_risingTexts.empty() && m_risingTexts.back().age < CountingSeconds && delay == 0) {
        Entry& newest = m_risingTexts.back();
        if (const auto sum = Sum(newest.text, text)) {
            // The entry keeps its age, colour and size, so further numbers don't prolong it.
            newest.text = *sum;
            return;
        }
    }
    m_risingTexts.push_back({std::move(text), textColor, static_cast<float>(size > 0 ? size : fontSize), 0, delay});
}

std::vector<std::string> FloatingText::VisibleTexts() const {
    std::vector<std::string> visibleTexts;
    for (const Entry& entry : m_risingTexts) visibleTexts.push_back(entry.text);
    return visibleTexts;
}

static constexpr float PlacingSeconds = 0.05f;  // a new text looks for a place that covers no face
static constexpr float CoveringAgeFactor = 10;  // a text disappears faster once a face is behind it

void FloatingText::OnAnimate() {
    const float deltaTime = usesUnscaledTime ? Time::UnscaledDelta() : Time::Delta();
    for (Entry& entry : m_risingTexts) entry.age += entry.coversFace ? CoveringAgeFactor * deltaTime : deltaTime;
    std::erase_if(m_risingTexts, [this](const Entry& entry) { return entry.age >= entry.delay + seconds; });
}

// The area that a floating text covers on the screen in this frame.
struct OccupiedArea {
    const FloatingText* widget;
    glm::vec2 center, halfSize;
};
static std::vector<OccupiedArea> occupiedAreas;

static constexpr float MaxShiftInLines = 4;        // maximum distance, in lines, that a text moves up to avoid others
static constexpr float MinVisibleSeconds = 0.35f;  // seconds after which a text can be removed early to make room

// Moves a text above others at the same position, within limits. Returns false if there is no room.
bool FloatingText::AvoidOverlap(Entry& entry, float maxHeight) const {
    constexpr float LineHeight = 1.1f, Margin = 6;
    const glm::vec2 origin = gameObject->Position(), scale = gameObject->Scale();
    const glm::vec2 halfSize = scale * glm::vec2(MeasureParts(entry).width, entry.size * LineHeight) / 2.0f;
    const float halfWidth = halfSize.x * entry.Scale() + Margin,
                maxX = std::max(Screen::HalfSize().x - halfWidth, 0.0f);
    // The shift is limited to half the width, which is enough for a widget on the screen; a text
    // whose widget is far outside leaves with it. With a half width of 50 on a screen that reaches
    // to 640, a widget at x = 620 shifts its text by -30.
    entry.offsetToRight = std::clamp(std::clamp(origin.x, -maxX, maxX) - origin.x, -halfWidth, halfWidth) / scale.x;
    const auto currentCenter = [&] { return origin + scale * glm::vec2(entry.offsetToRight, entry.height); };
    const float screenMaxHeight = (Screen::HalfSize().y - halfSize.y - origin.y) / scale.y;
    entry.height = std::min(entry.height, screenMaxHeight);
    maxHeight = std::min(maxHeight, screenMaxHeight);
    const bool isNew = entry.age < entry.delay + PlacingSeconds;
    // A move can put the text onto an area that was already checked, so the search repeats until
    // nothing moves it or maxHeight is exceeded.
    for (bool wasMoved = true; wasMoved && entry.height <= maxHeight;) {
        wasMoved = false;
        for (const OccupiedArea& other : occupiedAreas) {
            const glm::vec2 distance = glm::abs(currentCenter() - other.center),
                            minDistance = halfSize + other.halfSize;
            // The tolerance of 0.5 keeps rounding from counting two stacked texts as overlapping,
            // which would repeat the search.
            if (distance.x >= minDistance.x || distance.y >= minDistance.y - 0.5f) continue;
            entry.height = (other.center.y + minDistance.y - origin.y) / scale.y;
            wasMoved = true;
        }
        // Only a new text moves above a face. An older one stays where it is and ages faster
        // through coversFace.
        const ClearAreas::Circle* face = isNew ? ClearAreas::FindCovered(currentCenter(), halfSize) : nullptr;
        if (!face) continue;
        entry.height = (face->center.y + face->radius + halfSize.y - origin.y) / scale.y;
        wasMoved = true;
    }
    entry.coversFace = ClearAreas::FindCovered(currentCenter(), halfSize) != nullptr;
    const bool hasRoom = entry.height <= screenMaxHeight;
    entry.height = std::min(entry.height, screenMaxHeight);
    // Matches the condition for removal in Draw, so a text that is about to go reserves no place.
    if (hasRoom || entry.age < MinVisibleSeconds) occupiedAreas.push_back({this, currentCenter(), halfSize});
    return hasRoom;
}

void FloatingText::Draw(Painter& painter) {
    if (m_risingTexts.empty()) return;
    static int64_t lastFrame = 0;
    // lastFrame is shared by all widgets: the first one drawn in a frame clears the list, and the
    // others remove just their own areas, so that a second drawing doesn't avoid the first.
    const bool isNewFrame = std::exchange(lastFrame, Time::Frame()) != Time::Frame();
    // The cache may draw a widget twice in a frame.
    std::erase_if(occupiedAreas, [&](const OccupiedArea& area) { return isNewFrame || area.widget == this; });
    // Newest first: older texts move up to make room for newer ones.
    for (auto entry = m_risingTexts.rbegin(); entry != m_risingTexts.rend(); ++entry) {
        const float progress = std::max(0.0f, entry->age - entry->delay) / seconds;
        // The rise slows down: half of the time brings 75% of riseHeight, which is 67.5 of 90
        // units.
        const float height = riseHeight * progress * (2 - progress);
        // AvoidOverlap may have raised the text above this curve, and it must not fall back.
        entry->height = std::max(entry->height, height);
        if (!AvoidOverlap(*entry, height + MaxShiftInLines * entry->size) && entry->age >= MinVisibleSeconds) {
            // Erasing here would disturb the iteration; at this age, the next OnAnimate removes
            // the entry.
            entry->age = entry->delay + seconds;
            continue;
        }
        painter.Push({entry->offsetToRight, entry->height}, 0, glm::vec2(entry->Scale()),
                     progress > 0.6f ? (1 - progress) / 0.4f : 1);
        DrawText(painter, *entry, MeasureParts(*entry));
        painter.Pop();
    }
}

FloatingText::Parts FloatingText::MeasureParts(const Entry& entry) const {
    // The parts point into entry.text and the map of seals, so they are valid only while both stay
    // unchanged.
    Parts parts{.text = entry.text};
    if (sealWordsByCharacter && !parts.text.empty()) {
        const auto foundWord = sealWordsByCharacter->find(parts.text.front());
        if (foundWord != sealWordsByCharacter->end()) parts.sealWord = &foundWord->second, parts.text.remove_prefix(1);
    }
    const float size = entry.size;
    if (parts.sealWord)
        parts.sealSize = {Painter::Measure(parts.sealWord->text, size * 0.8f).x + size * 0.4f, size * 1.15f};
    if (parts.sealWord && !parts.text.empty()) parts.gap = size * 0.12f;
    parts.width = parts.sealSize.x + parts.gap + Painter::Measure(parts.text, size).x;
    return parts;
}

void FloatingText::DrawText(Painter& painter, const Entry& entry, const Parts& parts) {
    const float size = entry.size, outlineWidth = std::clamp(size * 0.07f, 1.5f, 4.0f), left = -parts.width / 2;
    if (parts.sealWord) {
        const glm::vec2 sealCenter(left + parts.sealSize.x / 2, 0);
        painter.Box(sealCenter, parts.sealSize + outlineWidth, size * 0.2f, Ink::Paper);
        painter.Box(sealCenter, parts.sealSize - outlineWidth, size * 0.16f, parts.sealWord->color);
        painter.Text(sealCenter, parts.sealWord->text, size * 0.8f, Ink::Paper);
    }
    const glm::vec2 textPosition(left + parts.sealSize.x + parts.gap, 0);
    // Eight shifted copies form the outline, so the coloured text must come last. At size 32 the
    // outline is 2.24 units wide.
    for (const glm::vec2& direction :
         {glm::vec2(1, 0), {0.7f, 0.7f}, {0, 1}, {-0.7f, 0.7f}, {-1, 0}, {-0.7f, -0.7f}, {0, -1}, {0.7f, -0.7f}})
        painter.Text(textPosition + direction * outlineWidth, parts.text, size, Ink::Paper, {-1, 0});
    painter.Text(textPosition, parts.text, size, entry.color, {-1, 0});
}
