#pragma once

#include "config/modes/MineConfig.h"
#include "platform/ui/Ink.h"
#include "platform/ui/Widget.h"

// A room in the rock, held by posts, for what the mines have sent. Its texts lie on something dark.
class StoreRoom : public Widget {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return true; }
    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
    glm::vec2 m_made{0};
};

// A basket full of what a mine yields.
class OreBasket : public Widget {
public:
    MineType type = MineType::Gold_Big;
    bool isGlowing = false;

    void Draw(Painter& painter) override;

private:
    Mesh m_mesh;
    MineType m_made{};
};

// A wooden slip, sealed with clay: a report. It hangs from its upper edge, and what it says stands on it.
class ReportSlip : public Widget {
public:
    Color seal = Ink::Red;

    static void Paint(Painter& painter, glm::vec2 size);
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;
};

// Two of them from afar; the feather says that they hurried.
class ReportSlips : public Widget {
public:
    void Draw(Painter& painter) override;
};
