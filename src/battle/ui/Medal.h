#pragma once
#include "platform/ui/Mesh.h"
#include "platform/ui/Sprite.h"

// A round icon for the lord's portrait, his beast and his skills.
class Medal : public Sprite {
protected:
    void DrawUnclipped(Painter& painter) override;
};

// Darkens the part of a medal that isn't filled yet.
class MedalShade : public Sprite {
public:
    MedalShade() { name = "shade"; }

protected:
    void DrawUnclipped(Painter& painter) override;
};

// Remaining or elapsed time as a ring, clockwise from the top.
class TimeRing : public Widget {
public:
    void Set(float value, float maximum) { m_filledFraction = maximum > 0 ? value / maximum : 0; }
    float Fraction() const { return m_filledFraction; }

    void Draw(Painter& painter) override;

private:
    float m_filledFraction = 0;
    Mesh m_ringMesh;
    float m_paintedSize = 0;
};
