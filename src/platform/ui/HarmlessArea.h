#pragma once

#include "platform/scene/Component.h"

// Marks a widget where a tap can't cost anything: it claims a reward, closes a window or continues a story. Impatient
// taps are only ignored there until the widget can be read, and not at all if the tap before hit the same one.
class HarmlessArea : public Component {
public:
    bool isCloseButton = false;  // all close buttons count as one, so that ✕ ✕ ✕ closes three windows
};
