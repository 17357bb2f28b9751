#pragma once

#include <algorithm>

#include "config/modes/MineConfig.h"
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Shapes.h"

// Shapes of rock for the mine windows, in interface units. Build them once and keep the meshes.
namespace Rock {

constexpr Color EdgeColor = Color::Bytes(26, 20, 19);  // colour of the edges of rooms and shafts
constexpr Color TimberColor = Color::Bytes(168, 122, 78);

// A rough, closed outline. With a higher power its shape is closer to a rectangle.
Ink::Polyline RoughOutline(glm::vec2 middle, glm::vec2 radii, float roughness, int seed, int pointCount = 36,
                           float power = 2);
Mesh PaintNugget(glm::vec2 position, float radius, int seed, Color bright, Color middle, Color dark);
// The resource of a mine as a heap on the floor: gold, water or crystals. brightness is 0 in the dark and 1 in full
// light.
Mesh PaintResourceHeap(MineType type, glm::vec2 floorCenter, float brightness, int seed);
inline bool IsWaterSpring(MineType type) {
    return type >= MineType::Exp_Small && type <= MineType::Exp_Big;
}
inline int GetRichness(MineType type) {  // from 1 for a small or unknown mine to 3 for a large one
    return std::max(static_cast<int>(type) - 1, 0) % 3 + 1;
}
// Adds a mine timber: two posts and a beam.
void AddMineTimber(Mesh& mesh, glm::vec2 floorCenter, glm::vec2 size, Color wood);

}  // namespace Rock

// A cross-section of the earth below hills and sky.
class EarthCrossSection : public OpaqueBackground {
public:
    bool hasCity = false;  // true: draws a hill with a shaft and tunnels; false: a fossil dragon

    float SurfaceY(float x) const;
    std::optional<bool> IsDarkAt(glm::vec2 position) const override { return position.y < SurfaceY(position.x); }
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_skyAndHills, m_earth;
};

// Rock without sky, the background of windows about a single mine.
class DeepRock : public OpaqueBackground {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
};
