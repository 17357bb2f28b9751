#pragma once

#include "platform/ui/Backcloth.h"
#include "platform/ui/Ink.h"

// A chamber deep in the rock, as far as one lamp lets it be seen: it hangs over what counts. It covers the screen.
class LampRoom : public Backcloth {
public:
    float lamp = 0;  // where it hangs

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
};
