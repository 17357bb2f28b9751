#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/Sprite.h"

// A round wooden piece with a character, for everything that has an icon. Like any Sprite it takes an icon's name; if
// `text` is set, it is shown instead.
class PieceWidget : public Sprite {
public:
    std::string text;
    Ink::DiscMaterial discMaterial = Ink::DiscMaterial::Ivory;  // lacquer for enemies
    int stage = -1;            // hero stage whose colour the ring has; -1: same colour as the written character
    bool hasStageRim = false;  // colours the rim by `stage`, instead of the ring
    bool facesLeft = false;    // turns the disc to the left, so that its right side is visible
    bool isFlat = false;       // drawn flat, as if lying on the ground
    bool isGlowing = false;    // glows, to mark a selected piece or an available action
    bool isEmptySlot = false;  // draws an empty round slot instead of a piece

    // Radius and centre of the disc's face. Its centre isn't the widget's, since the disc's side is visible as well.
    float FaceRadius() const;
    glm::vec2 FaceCenter() const;

    std::optional<bool> IsDarkAt(glm::vec2 position) const override;
    void Draw(Painter& painter) override;
};
