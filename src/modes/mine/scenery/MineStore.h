#pragma once

#include "config/modes/MineConfig.h"
#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A storeroom in the rock, used as a dark background for texts.
class StoreRoom : public Widget {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
    glm::vec2 m_meshSize{0};
};

// A basket with a mine's yield.
class OreBasket : public Widget {
public:
    MineType type = MineType::Gold_Big;
    bool isGlowing = false;

    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
    MineType m_meshType{};
};

// A battle report on a wooden slip, which hangs from its upper edge.
class ReportSlip : public Widget {
public:
    Color sealColor = Ink::Red;

    static void DrawSlip(Painter& painter, glm::vec2 size);
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;
};

// The picture of the button for battle reports: two wooden slips with a feather, the sign of urgent messages.
class BattleReportsIcon : public Widget {
public:
    void Draw(Painter& painter) override;
};
