#pragma once
#include <string>

#include "platform/ui/Widget.h"

// The eight places of the formation on the ground, joined as on an old plan of battle, with its sign between them: an
// animal where it is one.
class FormationPlan : public Widget {
public:
    static constexpr int Places = 8;
    static glm::vec2 PlaceOf(int index);  // from the far one on, clockwise

    std::string sign;

    void Draw(Painter& painter) override;
};

// Where a hero can stand: a golden ring once it is open, a faint hollow before.
class FormationSpot : public Widget {
public:
    bool isOpen = false;
    bool isChosen = false;

    void Draw(Painter& painter) override;
};
