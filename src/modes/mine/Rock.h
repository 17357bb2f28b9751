#pragma once

#include "config/modes/MineConfig.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Shapes.h"

// Shapes of rock for the mine windows, in interface units. Build them once and keep the meshes.
namespace Rock {

constexpr Color Dark = Color::Bytes(26, 20, 19);  // colour of the edges of rooms and shafts
constexpr Color Timber = Color::Bytes(168, 122, 78);

// A rough, closed outline. With a higher power its shape is closer to a rectangle.
Ink::Polyline Blob(glm::vec2 middle, glm::vec2 radii, float rough, int seed, int corners = 36, float power = 2);
Mesh Nugget(glm::vec2 place, float radius, int seed, Color bright, Color middle, Color deep);
// The resource of a mine as a heap on the floor: gold, water or crystals. light is 0 in the dark and 1 in full light.
Mesh Heap(MineType type, glm::vec2 foot, float light, int seed);
inline bool IsSpring(MineType type) {
    return type >= MineType::Exp_Small && type <= MineType::Exp_Big;
}
inline int RichnessOf(MineType type) {  // from 1 for a small mine to 3 for a large one
    return (static_cast<int>(type) - 1) % 3 + 1;
}
// Adds a mine timber: two posts and a beam.
void AddTimber(Mesh& mesh, glm::vec2 foot, glm::vec2 room, Color wood);

}  // namespace Rock

// A cross-section of the earth below hills and sky.
class CutEarth : public OpaqueBackground {
public:
    bool hasCity = false;  // true: draws a hill with a shaft and tunnels; false: a fossil dragon

    float Surface(float x) const;
    std::optional<bool> IsDarkAt(glm::vec2 place) const override { return place.y < Surface(place.x); }
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_far, m_earth;
};

// Rock without sky, the background of windows about a single mine.
class DeepRock : public OpaqueBackground {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
};
