#pragma once

#include "platform/ui/OpaqueBackground.h"

// The background of the login scene: heroes in front of a gate, with a free place in their middle for the player. While
// the player types, the yard is empty and calm.
class GateYard : public OpaqueBackground {
public:
    Component* start = nullptr;  // panel with the start button; the heroes are only visible while it is active

    bool isEmpty = false;  // never shows the heroes

    static constexpr float Horizon = -22;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    float m_here = 1;  // visibility of the heroes, 0 to 1
    double m_last = 0;
};

// The sign of a server or an input: black with a golden border.
class GoldBoard : public Widget {
public:
    bool isLit = false;      // highlights the server that was used last
    bool hasArrow = false;   // draws an arrow: a tap opens another page
    bool isHanging = false;  // draws the two nails that it hangs from
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};
