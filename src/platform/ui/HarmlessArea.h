#pragma once

#include "platform/scene/Component.h"

// Marks a button or area where a tap can't cost anything: it claims a reward, closes a window, continues a story or
// commands a fight. Impatient taps are only ignored there until it can be read, and not at all if the tap before hit
// the same one.
class HarmlessArea : public Component {
public:
    // All close buttons count as one, so that ✕ ✕ ✕ closes three windows. After a tap on anything else, they ignore a
    // burst for as long as a button that costs something, so that it doesn't close the window that it has opened.
    bool isCloseButton = false;
};
