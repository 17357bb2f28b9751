#pragma once

#include <glm/mat3x3.hpp>

#include "platform/ui/Widget.h"

// An ivory die in the bowl or on its way there. Instead of a six it shows a hero's name.
class Dice : public Widget {
public:
    static constexpr float Flight = 0.5f;  // duration of a die's flight in seconds
    static constexpr int Sides = 6;

    int index = 0;  // index of its position in the bowl

    int num() const { return m_num; }  // current number; 0: hidden
    void Show(int num);
    // Throws the die; the higher the order, the later. A die that already shows a six isn't thrown.
    void ShowWithAni(int num, int order);
    void SlideTo(int place);  // animates the die's move to another position in the bowl
    void StopAnimation();
    void Hide() { m_num = 0; }

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    glm::vec2 PlaceNow() const;

    int m_num = 0;
    float m_wait = 0;   // seconds until the throw
    float m_flown = 1;  // progress of the throw, 0 to 1
    float m_slid = 1;
    glm::vec2 m_from{0};
    int m_place = -1;  // position in the bowl; -1: the default position, which depends on index
};

// The background of the dice game: table and bowl.
namespace DiceTable {

constexpr glm::vec2 BowlPlace{0, -44};

void PaintHall(Painter& painter);
void PaintTable(Painter& painter);
void PaintBowl(Painter& painter);
void PaintCup(Painter& painter);
void PaintDarkCorners(Painter& painter);

}  // namespace DiceTable
