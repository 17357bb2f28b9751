#pragma once

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A stick of incense whose length shows the remaining cooldown between two fights.
class IncenseTimer : public Widget {
public:
    float remainingFraction = 1;

    void Draw(Painter& painter) override;

private:
    Mesh m_bowl, m_smoke;
};
