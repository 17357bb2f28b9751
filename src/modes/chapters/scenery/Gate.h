#pragma once

#include <string>

#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// The picture of a battle on the map: a village or a city gate. It stands on the lower edge of the widget.
class Gate : public Widget {
public:
    bool isCityGate = false;    // a city gate; otherwise a village
    bool isNextBattle = false;  // marks the next battle with red columns
    bool isNight = false;
    Color haze{0, 0, 0, 0};  // mixed with all colours; its alpha is its strength
    std::string signText;    // text on the sign above the gate; without a text there is no sign

    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    void Paint();
    void PaintVillage();
    void PaintGate();
    void AddRoof(glm::vec2 eaves, float half, float height);
    void AddColumns(glm::vec2 baseCenter, float half, float height, int count);
    void AddBox(glm::vec2 bottomLeft, glm::vec2 topRight, Color topColor, Color bottomColor);
    Color ApplyDaylight(Color color) const;  // adapts a colour to day or night

    Mesh m_mesh;  // one unit wide, with the centre of its lower edge at the origin
    struct MeshKey {
        float width = 0;
        bool isCityGate = false, isNextBattle = false, isNight = false;
        Color haze;
        bool operator==(const MeshKey&) const = default;
    } m_meshKey;
};
