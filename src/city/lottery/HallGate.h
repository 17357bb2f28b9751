#pragma once
#include "platform/ui/Backcloth.h"
#include "platform/ui/Ink.h"

// The gate of the hall in which guests are received, seen from within. It covers the screen; whoever comes stands in
// its light.
class HallGate : public Backcloth {
public:
    static constexpr glm::vec2 Threshold{0, -60};  // where guests appear

    void Open(float seconds = 0.8f) { Swing(1, seconds); }
    float Close();                // returns the seconds until the doors are shut; 0 if they are already
    void Shut() { Swing(0, 0); }  // at once

    std::optional<bool> IsDarkAt(glm::vec2 place) const override;
    void Draw(Painter& painter) override;

private:
    void Swing(float to, float seconds);
    float Opening() const;  // of the doors now, from 0 to 1

    void DrawOutside(Painter& painter) const;
    void DrawDoor(Painter& painter, float side) const;
    void DrawLightWithin(Painter& painter) const;

    // The last swing of the doors: its beginning, its duration and the openings between which it runs.
    double m_since = 0;
    float m_seconds = 0;
    float m_from = 0, m_to = 0;
    float m_open = 0;  // as it was drawn last
};

// Flakes of gold that drift through the light.
class GoldFlakes : public Widget {
    void Draw(Painter& painter) override;
};
