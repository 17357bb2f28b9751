#pragma once

#include "platform/field/Renderer.h"
#include "platform/ui/Shapes.h"

// The scene of guard battles: the top of a wall at night. With each wave it gets closer to dawn.
class Rampart : public Renderer {
public:
    void ShowWaveProgress(int arrivedWaves, int totalWaves);
    void OnFrame() override;
    void PaintWithCamera(Painter& painter, const Camera& camera) override;

private:
    Color MixByDawn(Color night, Color day) const { return Color::Mix(night, day, m_dawnProgress); }
    void DrawSky(Painter& painter, float horizonY) const;
    void DrawArmy(Painter& painter, const Camera& camera, float horizonY, float parapetY) const;
    void DrawSiegeTowers(Painter& painter, const Camera& camera, float time) const;
    void DrawFloor(Painter& painter, const Camera& camera, float parapetY) const;
    void DrawParapet(Painter& painter, const Camera& camera) const;
    void DrawFires(Painter& painter, const Camera& camera, float time) const;

    float m_dawnProgress = 0, m_targetDawnProgress = 0;  // progress of the night from 0 to 1 (dawn): current and target
};
