#pragma once

#include <string>

#include "platform/field/Renderer.h"

// A house in the city with columns, a curved roof and a sign.
class Building : public Renderer {
public:
    std::string text;  // text on the sign
    Color color = Ink::Red;
    glm::vec2 size{8, 6};  // width and height in metres
    int storeys = 1;
    bool isShut = false;  // drawn pale, for a locked feature

    void Paint(Painter& painter) override;

private:
    Color Shade(Color color) const;
    void PaintRoof(Painter& painter, float half, float eaves, float ridge) const;
};
