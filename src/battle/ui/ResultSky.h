#pragma once
#include "platform/ui/Mesh.h"
#include "platform/ui/Widget.h"

// The place after the battle: the day goes down over still water, and its sun becomes the seal of the result.
class ResultSky : public Widget {
public:
    void Begin(bool won);
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    void DrawSeal(Painter& painter) const;

    bool m_won = true;
    float m_age = 0;
    Mesh m_clouds, m_hills, m_shore;
};
