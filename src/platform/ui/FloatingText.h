#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "platform/ui/Widget.h"

// Texts that rise from the widget's position and fade out, for damage, healing and gains. They don't overlap each
// other, including those of neighbouring widgets, and stay on the screen as long as the widget's position is on it.
class FloatingText : public Widget {
public:
    int fontSize = 32;
    float seconds = 1;      // how long a text rises until it disappears
    float riseHeight = 90;  // how far it rises, in interface units
    bool usesUnscaledTime = false;

    // A word that is drawn on a seal in place of a text's first character: with 'a' for "暴", "a-486" shows "暴" and
    // "-486".
    struct SealWord {
        std::string text;
        Color color;
    };
    using SealWords = std::map<char, SealWord>;
    const SealWords* sealWordsByCharacter = nullptr;

    FloatingText() { color = Ink::Black; }
    void Add(std::string text) { Add(std::move(text), color); }
    // delay: seconds until it starts to rise. size 0: uses fontSize.
    void Add(std::string text, Color textColor, float delay = 0, int size = 0);
    std::vector<std::string> VisibleTexts() const;  // visible texts, oldest first

    void OnAnimate() override;
    void OnDisable() override { m_risingTexts.clear(); }
    void Draw(Painter& painter) override;

private:
    struct Entry {
        std::string text;
        Color color;
        float size = 0;
        float age = 0;
        float delay = 0;
        float height = 0;         // distance that the text has risen; decreases only at the top of the screen
        float offsetToRight = 0;  // distance to the right that keeps it inside the screen
        bool coversFace = false;  // a fighter's face is behind the text
        float Scale() const { return 1 + 0.5f * std::max(0.0f, 1 - age / 0.12f); }  // a new text starts enlarged
    };
    // The layout of a text: its word on a seal, if it has one, and the rest.
    struct Parts {
        const SealWord* sealWord = nullptr;
        std::string_view text;  // text after the seal
        glm::vec2 sealSize{0};
        float gap = 0;
        float width = 0;  // total width of seal and text
    };
    Parts MeasureParts(const Entry& entry) const;
    bool AvoidOverlap(Entry& entry, float maxHeight) const;
    static void DrawText(Painter& painter, const Entry& entry, const Parts& parts);

    std::vector<Entry> m_risingTexts;
};
