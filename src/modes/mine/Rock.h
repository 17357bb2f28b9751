#pragma once

#include "config/modes/MineConfig.h"
#include "platform/ui/Backcloth.h"
#include "platform/ui/Shapes.h"

// The earth that the mines lie in. Its pictures are painted once, in the interface's units.
namespace Rock {

constexpr Color Dark = Color::Bytes(26, 20, 19);  // the edge of whatever is cut into it
constexpr Color Timber = Color::Bytes(168, 122, 78);

// A rough round outline; the greater its power, the more it is a box.
Ink::Way Blob(glm::vec2 middle, glm::vec2 radii, float rough, int seed, int corners = 36, float power = 2);
Mesh Nugget(glm::vec2 place, float radius, int seed, Color bright, Color middle, Color deep);
// What a mine yields, heaped up on its floor: gold, a spring or crystals, the more the richer it is. `light` from 0, in
// the dark, to 1.
Mesh Heap(MineType type, glm::vec2 foot, float light, int seed);
inline bool IsSpring(MineType type) {
    return type >= MineType::Exp_Small && type <= MineType::Exp_Big;
}
inline int RichnessOf(MineType type) {  // 1 to 3
    return (static_cast<int>(type) - 1) % 3 + 1;
}
// Two posts and a beam that hold a roof.
void AddTimber(Mesh& mesh, glm::vec2 foot, glm::vec2 room, Color wood);

}  // namespace Rock

// The earth cut open, under the sky and a range of hills.
class CutEarth : public Backcloth {
public:
    bool hasCity = false;  // on a hill, over a shaft with galleries on both sides; else a dragon's bones lie there

    float Surface(float x) const;
    std::optional<bool> IsDarkAt(glm::vec2 place) const override { return place.y < Surface(place.x); }
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_far, m_earth;
};

// Rock alone, far below.
class DeepRock : public Backcloth {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
};
