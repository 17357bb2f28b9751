#pragma once
#include <string>

#include "platform/ui/Widget.h"

// The background of the formation window: eight places, connected like an old battle plan, around the formation's sign
// or animal.
class FormationPlan : public Widget {
public:
    static constexpr int Places = 8;
    static glm::vec2 PlaceOf(int index);  // centre of a slot; index 0 is at the top, the others follow clockwise

    std::string sign;

    void Draw(Painter& painter) override;
};

// The ring below a slot: golden if unlocked, faint if locked.
class FormationSpot : public Widget {
public:
    bool isOpen = false;
    bool isChosen = false;

    void Draw(Painter& painter) override;
};
