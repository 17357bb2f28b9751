#pragma once

#include "platform/ui/Shapes.h"
#include "platform/ui/Widget.h"

// A slip of bamboo to write on, from the top down. Side by side, five units apart, two cords hold them together.
class Bamboo : public Widget {
public:
    int seed = 1;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
    int m_made = 0;
};
