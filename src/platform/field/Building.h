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
    Mesh PaintRoof(float half, float eaves, float ridge) const;

    std::vector<Mesh> m_roofs;  // one for each storey
    struct Look {
        glm::vec2 size{0};
        int storeys = 0;
        Color ink;
        bool operator==(const Look&) const = default;
    } m_look;  // of the created meshes
};
