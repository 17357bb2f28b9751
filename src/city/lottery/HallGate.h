#pragma once
#include "platform/ui/Backcloth.h"
#include "platform/ui/Ink.h"

// The gate of the hall in which guests are received, seen from within. It covers the screen; whoever comes stands in
// its light.
class HallGate : public Backcloth {
public:
    static constexpr glm::vec2 Threshold{0, -60};  // where guests appear

    void Open(float seconds = 0.8f);  // from shut
    void Shut() { m_seconds = 0; }

    std::optional<bool> IsDarkAt(glm::vec2 place) const override;
    void Draw(Painter& painter) override;

private:
    void DrawOutside(Painter& painter) const;
    void DrawDoor(Painter& painter, float side) const;
    void DrawLightWithin(Painter& painter) const;

    double m_since = 0;   // when it began to open
    float m_seconds = 0;  // that it takes; 0 while it is shut
    float m_open = 0;     // from 0 to 1, as it was drawn last
};

// Flakes of gold that drift through the light.
class GoldFlakes : public Widget {
    void Draw(Painter& painter) override;
};
