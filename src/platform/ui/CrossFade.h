#pragma once

#include <limits>

// A change of the picture that is shown gradually: the former look of the changed layers fades away over the present
// one. All other layers, such as a running fight behind a dialog, are shown as they are.
struct CrossFade {
    static constexpr int MinDepth = std::numeric_limits<int>::min(), MaxDepth = std::numeric_limits<int>::max();

    int id = 0;  // identifies the fade
    int minDepth = MinDepth,
        maxDepth = MaxDepth;  // depths of the changed layers. The scene behind the interface has the lowest
    float previousOpacity = 0;

    bool Includes(int depth) const { return depth >= minDepth && depth <= maxDepth; }
};
