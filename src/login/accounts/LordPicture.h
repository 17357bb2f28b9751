#pragma once

#include <string>

#include "platform/ui/Widget.h"

// The player's lord, drawn as a round wooden piece: a man with helmet and spears, or a lady with scarf and hairpins.
// When both are offered, the chosen one has a golden ring and the other one is darker.
class LordPicture : public Widget {
public:
    bool isFemale = false;
    bool isSelected = false;
    bool isOnlyChoice = false;
    float radius = 100;

    void Draw(Painter& painter) override;
};

// Draws a large banner that hangs from a bar, with a name written on it from top to bottom.
void DrawNameBanner(Painter& painter, glm::vec2 topCenter, glm::vec2 size, Color clothColor, const std::string& name,
                    float bottomY, float time);
