#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// The ore vein below a city. It reaches from the lowest to the highest lord level for which the city is open, and is
// golden if the city is open to the player.
class OreBody : public Widget {
public:
    int minLordLevel = 20, maxLordLevel = 34;
    bool isOpenToPlayer = false;

    static float LevelToY(int level);
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_mesh;
    struct MeshKey {
        int minLordLevel = 0, maxLordLevel = 0;
        bool isOpenToPlayer = false;
        bool operator==(const MeshKey&) const = default;
    } m_meshKey;
};

// The lamp on its rope, and the light around it.
class LampLight : public Widget {
public:
    int level = 1;

    void Draw(Painter& painter) override;
};

// Darkness below the light of the lamp.
class DepthShadow : public Widget {
public:
    const LampLight* lamp = nullptr;

    void Draw(Painter& painter) override;
};

// The picture of a city; it is larger if its ore is deeper.
class Town : public Widget {
public:
    int rank = 1;
    bool isGangTown = false;

    void Draw(Painter& painter) override;
};
