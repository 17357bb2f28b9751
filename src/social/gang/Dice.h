#pragma once

#include <glm/mat3x3.hpp>

#include "platform/ui/Widget.h"

// A die of ivory in the bowl, or on its way there. Its six is a hero's name.
class Dice : public Widget {
public:
    static constexpr float Flight = 0.5f;  // seconds
    static constexpr int Sides = 6;

    int index = 0;  // its place in the bowl

    int num() const { return m_num; }  // the face that it shows; 0: it isn't there
    void Show(int num);
    // Flies out of the cup after those before it. One that shows a six already stays.
    void ShowWithAni(int num, int order);
    void SlideTo(int place);  // gives its place to another
    void StopAnimation();
    void Hide() { m_num = 0; }

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    glm::vec2 PlaceNow() const;

    int m_num = 0;
    float m_wait = 0;   // before it flies
    float m_flown = 1;  // so much of its way
    float m_slid = 1;
    glm::vec2 m_from{0};
    int m_place = -1;  // below 0: its own
};

// What it falls into, and what is around: the keeper's table at night.
namespace DiceTable {

constexpr glm::vec2 BowlPlace{0, -44};

void PaintHall(Painter& painter);
void PaintTable(Painter& painter);
void PaintBowl(Painter& painter);
void PaintCup(Painter& painter);
void PaintDarkCorners(Painter& painter);

}  // namespace DiceTable
