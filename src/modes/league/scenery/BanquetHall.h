#pragma once
#include "platform/ui/OpaqueBackground.h"
#include "platform/ui/Shapes.h"

// The background of the league: a hall at night, open towards a lake.
class BanquetHall : public OpaqueBackground {
public:
    float moonX = 0;
    float darkness = 0;                      // 0 to 1
    std::vector<glm::vec2> lanternCordTops;  // upper ends of the lanterns' cords; the outer lanterns are larger
    glm::vec2 table{0};                      // table in the foreground: y of its edge and half of its width; 0 for none

    std::optional<bool> IsDarkAt(glm::vec2 position) const override;
    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    void Paint();

    float m_elapsedSeconds = 0;
    Mesh m_nightSky, m_lake, m_floor, m_columns, m_table;
};

// A hanging scroll between two rods.
class HangingScroll : public Widget {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;
};

// A three-legged bronze cup; size is its height.
class CupShape {
public:
    // fillLevel: 0 is empty and dark, 1 is full of wine. isLying: an emptied cup on its side.
    static void Draw(Painter& painter, glm::vec2 basePoint, float size, float fillLevel, bool isLying = false);
};
