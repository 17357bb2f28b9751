#pragma once

#include <string_view>

#include "platform/ui/Widget.h"

// The month as a plum branch with one blossom per day. Each sign-in paints a blossom red, like a traditional winter
// calendar.
namespace PlumBranch {

constexpr int DayCount = 31;

glm::vec2 BlossomPosition(int day);  // position of a day's blossom on the screen; days start at 1
void Draw(Painter& painter);
// A silk purse with a gift.
void DrawPurse(Painter& painter, glm::vec2 position, float height, std::string_view signText = {});

}  // namespace PlumBranch

class DayBlossom : public Widget {
public:
    enum class State { Upcoming, Today, Painted };

    // Shows the blossom of a day. The change from Today to Painted is animated.
    void SetDay(int day, State state);
    void Draw(Painter& painter) override;

private:
    int m_day = 0;
    State m_state = State::Upcoming;
    double m_paintedAt = -10;  // time of the sign-in, when the animation of the blossom starts
};
