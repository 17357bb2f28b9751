#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// Ore below a city, at the end of its shaft. It reaches from the city's lowest level to its highest, and is gold for
// whoever may go there.
class OreBody : public Widget {
public:
    int from = 20, to = 34;
    bool isOpen = false;

    static float Depth(int level);  // where a level lies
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

// The lord's lamp on its rope, and how far its light reaches to the sides.
class LampLight : public Widget {
public:
    int level = 1;

    void Draw(Painter& painter) override;
};

// What lies far below the lamp is swallowed by the dark.
class Depths : public Widget {
public:
    const LampLight* lamp = nullptr;

    void Draw(Painter& painter) override;
};

// The city above: the deeper its ore, the greater it is.
class Town : public Widget {
public:
    int rank = 1;
    bool isGang = false;

    void Draw(Painter& painter) override;
};
