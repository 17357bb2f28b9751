#pragma once

#include "platform/ui/OpaqueBackground.h"

// The background of the login scene: heroes in front of a gate, with a free place in their middle for the player. While
// the player types, the yard is empty and calm.
class GateYard : public OpaqueBackground {
public:
    Component* startPanel = nullptr;  // panel with the start button; the heroes are only visible while it is active

    bool hidesHeroes = false;

    static constexpr float HorizonY = -22;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    float m_heroOpacity = 1;  // visibility of the heroes, 0 to 1
    double m_lastDrawTime = 0;
};

// The sign of a server or an input: black with a golden border.
class GoldBorderedSign : public Widget {
public:
    bool isHighlighted = false;  // highlights the server that was used last
    bool hasArrow = false;       // draws an arrow: a tap opens another page
    bool hasNails = false;       // draws the two nails that it hangs from
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;
};
