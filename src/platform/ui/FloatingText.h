#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/ui/Widget.h"

// Texts that rise from its place and fade: damage, healing, what was gained. None covers another, also of a neighbour.
class FloatingText : public Widget {
public:
    int fontSize = 32;
    float seconds = 1;  // that a text is seen
    float rise = 90;    // units that it rises meanwhile
    bool unscaled = false;

    // A character at the beginning of a text may stand for a word on a seal: "a-486" for a critical hit.
    struct Word {
        std::string text;
        Color color;
    };
    using Words = std::map<char, Word>;
    const Words* words = nullptr;

    FloatingText() { color = Ink::Black; }
    void Add(std::string text) { Add(std::move(text), color); }
    // It stands still for so long before it rises. Without a size of its own it has the fontSize.
    void Add(std::string text, Color textColor, float stay = 0, int size = 0);
    std::vector<std::string> Shown() const;  // oldest first

    void OnAnimate() override;
    void OnDisable() override { m_texts.clear(); }
    void Draw(Painter& painter) override;

private:
    struct Entry {
        std::string text;
        Color color;
        float size = 0;
        float age = 0;
        float stay = 0;
        float height = 0;  // above its place: it never sinks
    };
    // What an entry consists of.
    struct Parts {
        const Word* word = nullptr;
        std::string_view text;  // after the word
        glm::vec2 seal{0};      // around the word
        float gap = 0;
        float width = 0;  // of all of it
    };
    Parts PartsOf(const Entry& entry) const;
    bool MakeRoom(Entry& entry, float highest) const;
    static void DrawText(Painter& painter, const Entry& entry, const Parts& parts);

    std::vector<Entry> m_texts;
};
