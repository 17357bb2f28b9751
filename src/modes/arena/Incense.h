#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A stick of incense in a bronze bowl: what is left of it is the time that is left.
class Incense : public Widget {
public:
    float left = 1;  // of its whole length

    void Draw(Painter& painter) override;

private:
    Mesh m_bowl, m_smoke;
};
