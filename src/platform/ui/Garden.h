#pragma once

#include <functional>
#include <vector>

#include "platform/ui/Shapes.h"

// A peach garden in spring: what blossoms there and the tall flags that are raised in it. Places are around the middle
// of the screen.
namespace Garden {

// A tree, or a bough that reaches into the picture: limbs by hand, twigs by chance, blossoms at their ends. It is
// worked out when it is made; keep it.
class PeachTree {
public:
    struct Limb {
        Ink::Way way;
        float from = 20, to = 4;  // its width at both ends
        int twigs = 4;
        int seed = 1;
        float size = 1;      // of twigs and blossoms
        float first = 0.3f;  // so much of its way is bare
    };
    // Nothing grows where a place is taken.
    explicit PeachTree(const std::vector<Limb>& limbs, std::function<bool(glm::vec2)> isTaken = {},
                       const Ink::Way& roots = {});
    void Draw(Painter& painter) const;

private:
    void Grow(const Limb& limb);
    void Twig(glm::vec2 from, float angle, float length, float width, int depth, int seed, float size);
    void Blossoms(glm::vec2 place, float reach, int count, float size);

    std::function<bool(glm::vec2)> m_isTaken;
    Mesh m_haze, m_back, m_wood, m_front;
    int m_count = 0;
};

// Hills, an orchard in its haze, and the meadow before it.
void DrawMeadow(Painter& painter, int seed);
Mesh Petals(int count, glm::vec2 low, glm::vec2 high, int seed, float size = 1);  // that lie there
void DrawFallingPetals(Painter& painter, int count, int seed, float time);

// A tall flag that the wind bends, for names from the top down. Its upper left corner is at (0, 0).
void DrawCloth(Painter& painter, glm::vec2 size, Color cloth, int seed, Color tint = {});
void DrawPole(Painter& painter, glm::vec2 foot, float height, float width = 8);
// Golden light on the ground: here somebody may stand.
void DrawFreePlace(Painter& painter, glm::vec2 place, glm::vec2 radii);

}  // namespace Garden
