#pragma once

#include <string>

#include "platform/field/Renderer.h"

// A house in the city with columns, a curved roof and a sign.
class Building : public Renderer {
public:
    std::string text;  // text on the sign
    Color color = Ink::Red;
    glm::vec2 size{8, 6};  // width and height in metres
    int storeyCount = 1;
    bool isLocked = false;  // drawn pale, for a locked feature

    void Paint(Painter& painter) override;

private:
    Color ApplyLockedTint(Color color) const;
    Mesh PaintRoof(float halfWidth, float eavesY, float ridgeY) const;

    std::vector<Mesh> m_roofMeshes;  // one for each storey
    struct Appearance {
        glm::vec2 size{0};
        int storeyCount = 0;
        Color lineColor;
        bool operator==(const Appearance&) const = default;
    } m_meshAppearance;  // appearance for which the meshes were created
};
