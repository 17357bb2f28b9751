#pragma once

#include <limits>

// A change of the picture that is shown gradually: the former look of the changed layers fades away over the present
// one. All other layers, such as a running fight behind a dialog, are shown as they are.
struct CrossFade {
    static constexpr int Lowest = std::numeric_limits<int>::min(), Highest = std::numeric_limits<int>::max();

    int number = 0;                   // identifies the fade
    int from = Lowest, to = Highest;  // depths of the changed layers. The scene behind the interface has the lowest
    float former = 0;                 // opacity of the former look

    bool Includes(int depth) const { return depth >= from && depth <= to; }
};
