#pragma once
#include "platform/ui/Mesh.h"
#include "platform/ui/Sprite.h"

// A round icon for the lord's portrait, his beast and his skills.
class Medal : public Sprite {
protected:
    void DrawWhole(Painter& painter) override;
};

// Darkens the part of a medal that isn't filled yet.
class MedalShade : public Sprite {
public:
    MedalShade() { name = "shade"; }

protected:
    void DrawWhole(Painter& painter) override;
};

// Remaining or elapsed time as a ring, clockwise from the top.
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
