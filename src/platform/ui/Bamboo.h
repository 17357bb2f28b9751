#pragma once

#include "platform/ui/Shapes.h"
#include "platform/ui/Widget.h"

// A bamboo slip for vertical text. Slips that are five units apart look connected by two cords.
class Bamboo : public Widget {
public:
    int seed = 1;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
    int m_meshSeed = 0;
};
