#pragma once

#include <string>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// Where a battle waits: a village on the way, or a gate that bars it. It stands on the lower edge of its place.
class Gate : public Widget {
public:
    bool isGate = false;      // else a village
    bool isAwaiting = false;  // its columns are red: the next to be taken
    bool isNight = false;
    std::string board;  // its name, where it is large enough to bear one

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    void PaintVillage();
    void PaintGate();
    void AddRoof(glm::vec2 eaves, float half, float height);
    void AddColumns(glm::vec2 foot, float half, float height, int count);
    void AddBox(glm::vec2 low, glm::vec2 high, Color upper, Color lower);
    Color Lit(Color color) const;  // as it looks by day or by night

    Mesh m_mesh;  // one unit wide, around the middle of its foot
    struct Made {
        float width = 0;
        bool isGate = false, isAwaiting = false, isNight = false;
        bool operator==(const Made&) const = default;
    } m_made;
};
