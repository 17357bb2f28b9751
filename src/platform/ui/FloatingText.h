#pragma once

#include <string>
#include <vector>

#include "platform/ui/Widget.h"

// Texts that rise from its place and fade: damage, healing, what was gained.
class FloatingText : public Widget {
public:
    int fontSize = 32;
    float seconds = 1;  // that a text is seen
    float rise = 90;    // units that it rises meanwhile
    bool unscaled = false;

    FloatingText() { color = Ink::Black; }
    void Add(std::string text) { Add(std::move(text), color); }
    void Add(std::string text, Color textColor, float stay = 0);  // stands still for so long before it rises
    std::vector<std::string> Shown() const;                       // oldest first

    void OnAnimate() override;
    void OnDisable() override { m_texts.clear(); }
    void Draw(Painter& painter) override;

private:
    struct Entry {
        std::string text;
        Color color;
        float age = 0;
        float stay = 0;
    };
    std::vector<Entry> m_texts;
};
