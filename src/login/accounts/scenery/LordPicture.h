#pragma once

#include <string>

#include "platform/ui/Widget.h"

// The player's lord, drawn as a round wooden piece: a man with helmet and spears, or a lady with scarf and hairpins.
// When both are offered, the chosen one has a golden ring and the other one is darker.
class LordPicture : public Widget {
public:
    bool isFemale = false;
    bool isSelected = false;  // a change is animated
    bool isOnlyChoice = false;
    float radius = 100;  // while another lord is selected, this one is drawn smaller

    void OnStart() override { m_selectedFraction = isSelected ? 1.0f : 0.0f; }
    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    float m_selectedFraction = 0;
};

// Draws a large banner that hangs from a bar, with a name written on it from top to bottom.
void DrawNameBanner(Painter& painter, glm::vec2 topCenter, glm::vec2 size, Color clothColor, const std::string& name,
                    float bottomY, float time);
