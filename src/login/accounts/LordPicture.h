#pragma once

#include <string>

#include "platform/ui/Widget.h"

// The player's lord as a wooden piece: a helmet and spears, or a scarf and hairpins. Of two, the chosen one stands in a
// golden ring, the other one in the shade.
class LordPicture : public Widget {
public:
    bool isLady = false;
    bool isChosen = false;
    bool isAlone = false;
    float radius = 100;

    void Draw(Painter& painter) override;
};

// A great banner that hangs from its crossbar; a name is written on it from the top down.
void DrawNameBanner(Painter& painter, glm::vec2 top, glm::vec2 size, Color cloth, const std::string& name, float foot,
                    float time);
