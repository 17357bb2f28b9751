#pragma once
#include "platform/ui/Mesh.h"
#include "platform/ui/Sprite.h"

// A round seal: the lord's portrait, his beast and his skills.
class Medal : public Sprite {
protected:
    void DrawWhole(Painter& painter) override;
};

// Lies on a medal as a shade that its fill uncovers.
class MedalShade : public Sprite {
public:
    MedalShade() { name = "shade"; }

protected:
    void DrawWhole(Painter& painter) override;
};

// Time as a ring that closes or runs out, clockwise from the top.
class TimeRing : public Widget {
public:
    void Set(float part, float whole) { m_part = whole > 0 ? part / whole : 0; }
    float Part() const { return m_part; }

    void Draw(Painter& painter) override;

private:
    float m_part = 0;
    Mesh m_mesh;
    float m_made = 0;
};
