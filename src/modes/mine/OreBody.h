#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// The ore vein below a city. It reaches from the lowest to the highest lord level for which the city is open, and is
// golden if the city is open to the player.
class OreBody : public Widget {
public:
    int from = 20, to = 34;
    bool isOpen = false;

    static float Depth(int level);  // y at which a lord level is drawn
    void Draw(Painter& painter) override;

private:
    void Paint();
    Mesh m_mesh;
    struct Made {
        int from = 0, to = 0;
        bool isOpen = false;
        bool operator==(const Made&) const = default;
    } m_made;
};

// The lamp on its rope, and the light around it.
class LampLight : public Widget {
public:
    int level = 1;

    void Draw(Painter& painter) override;
};

// Darkness below the light of the lamp.
class Depths : public Widget {
public:
    const LampLight* lamp = nullptr;

    void Draw(Painter& painter) override;
};

// The picture of a city; it is larger if its ore is deeper.
class Town : public Widget {
public:
    int rank = 1;
    bool isGang = false;

    void Draw(Painter& painter) override;
};
