#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/OpaqueBackground.h"

// The background of the mine windows: a dark chamber with one lamp above the important part.
class LampRoom : public OpaqueBackground {
public:
    float lampX = 0;

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
};
