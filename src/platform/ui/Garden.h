#pragma once

#include <functional>
#include <vector>

#include "platform/ui/Shapes.h"

// Pictures of a peach garden in spring, and tall flags. Positions are relative to the centre of the screen.
namespace Garden {

// A peach tree or a branch: limbs are given, twigs and blossoms are generated. The constructor computes the mesh, so
// keep the object.
class PeachTree {
public:
    struct Limb {
        Ink::Polyline path;
        float startWidth = 20, endWidth = 4;
        int twigCount = 4;
        int seed = 1;
        float size = 1;             // scale of twigs and blossoms
        float bareFraction = 0.3f;  // fraction of the tree limb, from its start, that has no twigs
        Ink::Polyline extension =
            {};  // continues the limb beyond its start, for long phones and tablets; without twigs
    };
    // isOccupied returns true for positions where nothing may grow.
    explicit PeachTree(const std::vector<Limb>& limbs, std::function<bool(glm::vec2)> isOccupied = {},
                       const Ink::Polyline& rootOutline = {});
    void Draw(Painter& painter) const;

private:
    void AddLimb(const Limb& limb);
    void AddTwig(glm::vec2 from, float angle, float length, float width, int depth, int seed, float size);
    void AddBlossoms(glm::vec2 position, float radius, int count, float size);

    std::function<bool(glm::vec2)> m_isPositionOccupied;
    Mesh m_hazeMesh, m_backBlossomMesh, m_woodMesh, m_frontBlossomMesh;
    int m_blossomCount = 0;
};

// Hills, distant trees and a meadow.
void DrawMeadow(Painter& painter, int seed);
Mesh PaintPetals(int count, glm::vec2 areaMin, glm::vec2 areaMax, int seed, float size = 1);  // petals on the ground
void DrawFallingPetals(Painter& painter, int count, int seed, float time);

// A tall, waving flag for vertical text, with its upper left corner at the origin.
void DrawCloth(Painter& painter, glm::vec2 size, Color clothColor, int seed, Color tint = {});
void DrawPole(Painter& painter, glm::vec2 basePoint, float height, float width = 8);
// A golden light on the ground that marks a free place for a flag.
void DrawEmptySlot(Painter& painter, glm::vec2 position, glm::vec2 radii);

}  // namespace Garden
