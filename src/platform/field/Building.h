#pragma once

#include <string>

#include "platform/field/Renderer.h"

// A house of the city: columns under swept roofs, with a board that says what it is.
class Building : public Renderer {
public:
    std::string text;  // on the board
    Color color = Ink::Red;
    glm::vec2 size{8, 6};  // to the sides and upward, in metres
    int storeys = 1;
    bool isShut = false;  // pale, as if it stood in mist

    void Paint(Painter& painter) override;

private:
    Color Shade(Color color) const;
    void PaintRoof(Painter& painter, float half, float eaves, float ridge) const;
};
