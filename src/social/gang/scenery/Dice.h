#pragma once

#include <glm/mat3x3.hpp>

#include "platform/ui/Widget.h"

// An ivory die in the bowl or on its way there. Instead of a six it shows a hero's name.
class Dice : public Widget {
public:
    static constexpr float FlightSeconds = 0.5f;  // duration of a die's flight in seconds
    static constexpr int SideCount = 6;

    int index = 0;  // index of its position in the bowl

    int num() const { return m_shownNumber; }  // current number; 0: hidden
    void Show(int num);
    // Throws the die; the higher its throwIndex, the later. A die that already shows a six isn't thrown.
    void ShowWithAni(int num, int throwIndex);
    void SlideTo(int slot);  // animates the die's move to another position in the bowl
    void StopAnimation();
    void Hide();  // fades the die out

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    glm::vec2 CurrentPosition() const;
    void DrawWithNumber(Painter& painter, int number) const;

    int m_shownNumber = 0;
    int m_hiddenNumber = 0;  // last number of a hidden die, which fades out
    float m_hiddenOpacity = 0;
    float m_secondsUntilThrow = 0;  // seconds until the throw
    float m_flightProgress = 1;     // progress of the throw, 0 to 1
    float m_slideProgress = 1;
    glm::vec2 m_slideStartPosition{0};
    int m_bowlSlot = -1;  // position in the bowl; -1: the default position, which depends on index
};

// The background of the dice game: table and bowl.
namespace DiceTable {

constexpr glm::vec2 BowlPosition{0, -44};

void DrawHall(Painter& painter);
void DrawTable(Painter& painter);
void DrawBowl(Painter& painter);
void DrawDiceCup(Painter& painter);
void DrawDarkCorners(Painter& painter);

}  // namespace DiceTable
