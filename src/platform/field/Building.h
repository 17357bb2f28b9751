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

    void Paint(Painter& painter) override;

private:
    void PaintRoof(Painter& painter, float half, float eaves, float ridge) const;
};
