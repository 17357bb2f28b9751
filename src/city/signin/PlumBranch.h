#pragma once

#include <string_view>

#include "platform/ui/Widget.h"

// The month as a plum branch with a blossom for each day: who comes paints it red. So people once counted the days
// until spring.
namespace PlumBranch {

constexpr int Days = 31;

glm::vec2 Seat(int day);  // of a day's blossom, from 1; around the middle of the screen
void Draw(Painter& painter);
// A purse of silk: a gift waits there.
void DrawPurse(Painter& painter, glm::vec2 place, float height, std::string_view sign = {});

}  // namespace PlumBranch

class DayBlossom : public Widget {
public:
    enum class State { ToCome, Today, Painted };

    // One that stood open and is painted now turns red under the finger.
    void Set(int day, State state);
    void Draw(Painter& painter) override;

private:
    int m_day = 0;
    State m_state = State::ToCome;
    double m_since = -10;  // it was painted
};
