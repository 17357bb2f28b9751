#pragma once

#include "platform/field/Renderer.h"
#include "platform/ui/Shapes.h"

// The scene of guard battles: the top of a wall at night. With each wave it gets closer to dawn.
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

    float m_dawn = 0, m_dawnWanted = 0;  // progress of the night from 0 to 1 (dawn): current and target
};
