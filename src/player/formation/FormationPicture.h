#pragma once
#include <string>

#include "platform/ui/Widget.h"

// The background of the formation window: eight places, connected like an old battle plan, around the formation's sign
// or animal.
class FormationPicture : public Widget {
public:
    static constexpr int SlotCount = 8;
    static glm::vec2 SlotPosition(int index);  // centre of a slot; index 0 is at the top, the others follow clockwise

    std::string animalSymbol;

    void Draw(Painter& painter) override;
};

// The ring below a slot: golden if unlocked, faint if locked.
class FormationSlotRing : public Widget {
public:
    bool isUnlocked = false;
    bool isSelected = false;

    void Draw(Painter& painter) override;
};
