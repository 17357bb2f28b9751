#pragma once

#include <string>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// The picture of a battle on the map: a village or a city gate. It stands on the lower edge of the widget.
class Gate : public Widget {
public:
    bool isGate = false;      // a city gate; otherwise a village
    bool isAwaiting = false;  // marks the next battle with red columns
    bool isNight = false;
    std::string board;  // text on the sign above the gate; without a text there is no sign

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    void PaintVillage();
    void PaintGate();
    void AddRoof(glm::vec2 eaves, float half, float height);
    void AddColumns(glm::vec2 foot, float half, float height, int count);
    void AddBox(glm::vec2 low, glm::vec2 high, Color upper, Color lower);
    Color Lit(Color color) const;  // adapts a colour to day or night

    Mesh m_mesh;  // one unit wide, with the centre of its lower edge at the origin
    struct Made {
        float width = 0;
        bool isGate = false, isAwaiting = false, isNight = false;
        bool operator==(const Made&) const = default;
    } m_made;
};
