#pragma once
#include "platform/ui/Backcloth.h"
#include "platform/ui/Shapes.h"

// A hall open to the night, with the moon over a lake: where the league meets. It is the ground of a whole screen.
class BanquetHall : public Backcloth {
public:
    float moon = 0;                   // where it stands
    float dim = 0;                    // so dark is what lies behind other things
    std::vector<glm::vec2> lanterns;  // where they hang from; the outer ones are larger
    glm::vec2 table{0};               // the near one: the height of its edge, and half its width there; none without

    BanquetHall() { size = {1280, 720}; }
    std::optional<bool> IsDarkAt(glm::vec2 place) const override;
    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    void Paint();

    float m_age = 0;
    Mesh m_night, m_lake, m_floor, m_wood, m_table;
};

// A scroll of paper that hangs between two rolls.
class HangingScroll : public Widget {
public:
    std::optional<bool> IsDarkAt(glm::vec2) const override { return false; }
    void Draw(Painter& painter) override;
};

// A cup on three legs around its foot, one unit high.
class CupShape {
public:
    // "filled": from 0, which is dark, to 1, which has wine in it. An emptied one lies on its side.
    static void Draw(Painter& painter, glm::vec2 foot, float size, float filled, bool isLying = false);
};
