#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/Sprite.h"

// A round wooden piece with a character, for everything that has an icon. Like any Sprite it takes an icon's name; if
// `text` is set, it is shown instead.
class PieceWidget : public Sprite {
public:
    std::string text;
    Ink::Wood wood = Ink::Wood::Ivory;  // lacquer for enemies
    int stage = -1;                     // colour of the ring; -1: same as the character
    bool hasStageRim = false;           // colours the rim instead of the ring
    bool facesLeft = false;             // direction in which the side of the disc is visible
    bool isFlat = false;                // lying on the ground
    bool isLit = false;                 // glows: selected, or something is available
    bool isHollow = false;              // only the empty place of the piece

    std::optional<bool> IsDarkAt(glm::vec2 place) const override;
    void Draw(Painter& painter) override;
};
