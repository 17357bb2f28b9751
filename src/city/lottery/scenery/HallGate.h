#pragma once
#include "platform/ui/Ink.h"
#include "platform/ui/OpaqueBackground.h"

// The background of the lottery: a gate seen from inside the hall. Drawn heroes and items appear in its light.
class HallGate : public OpaqueBackground {
public:
    static constexpr glm::vec2 EntrancePosition{0, -60};  // position where heroes appear

    void Open(float seconds = 0.8f, float delay = 0) { MoveDoors(1, seconds, delay); }
    float Close();                           // returns the seconds until the doors are closed; 0 if they already are
    void CloseAtOnce() { MoveDoors(0, 0); }  // closes the doors without animation

    std::optional<bool> IsDarkAt(glm::vec2 position) const override;
    void Draw(Painter& painter) override;

private:
    void MoveDoors(float targetOpenFraction, float seconds, float delay = 0);
    float GetDoorOpenFraction() const;  // current position of the doors: 0 closed, 1 open

    void DrawLandscape(Painter& painter) const;
    void DrawDoor(Painter& painter, float side) const;
    void DrawLightInGap(Painter& painter) const;

    // The current or last movement of the doors: start time, duration, and positions at its start and end.
    double m_moveStartTime = 0;
    float m_moveSeconds = 0;
    float m_startOpenFraction = 0, m_endOpenFraction = 0;
    float m_drawnOpenFraction = 0;  // position of the doors in the last drawn frame
};

// Flakes of gold in the light.
class GoldFlakes : public Widget {
    void Draw(Painter& painter) override;
};
