#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/Sprite.h"

// A round wooden piece: whoever has an icon, as a figure that can be set on a board. It takes an icon's name as any
// sprite does, so a window can fill it as one; a text of its own comes first.
class Carving : public Sprite {
public:
    std::string text;
    Ink::Wood wood = Ink::Wood::Ivory;  // ours; lacquer for the enemy's
    int stage = -1;                     // the ring has its colour; below 0 it has that of the character
    bool hasStageRim = false;           // the stage colours its rim instead
    bool facesLeft = false;             // its thickness is seen on the right
    bool isFlat = false;                // fallen
    bool isLit = false;                 // chosen, or it has good news
    bool isHollow = false;              // taken away: the place that it left

    std::optional<bool> IsDarkAt(glm::vec2 place) const override;
    void Draw(Painter& painter) override;
};
