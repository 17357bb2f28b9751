#pragma once

#include "platform/field/Renderer.h"
#include "platform/ui/Shapes.h"

// The top of the long wall, held through the night. The nearer the last wave, the nearer the morning.
class Rampart : public Renderer {
public:
    void ShowWaves(int come, int all);
    void OnFrame() override;
    void PaintSeen(Painter& painter, const Camera& camera) override;

private:
    Color By(Color night, Color day) const { return Color::Mix(night, day, m_dawn); }
    void PaintSky(Painter& painter, float horizon) const;
    void PaintHost(Painter& painter, const Camera& camera, float horizon, float edge) const;
    void PaintSiege(Painter& painter, const Camera& camera, float time) const;
    void PaintFloor(Painter& painter, const Camera& camera, float edge) const;
    void PaintParapet(Painter& painter, const Camera& camera) const;
    void PaintFires(Painter& painter, const Camera& camera, float time) const;

    float m_dawn = 0, m_dawnWanted = 0;  // so much of the night is over
};
