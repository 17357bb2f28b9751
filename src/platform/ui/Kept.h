#pragma once

#include <functional>

#include "platform/ui/Painter.h"

// A painter that keeps content which stands still as a texture, and shows that instead of drawing it anew.
class KeepingPainter : public Painter {
public:
    virtual void Keep(const void* owner, const std::function<void()>& draw) = 0;
};

// Draws content through such a painter's cache: a widget, or an object of a scene. Other painters just draw it. The
// owner tells one content from another from frame to frame. The cache compares the calls that `draw` makes, so content
// needn't say when it changes; of content that moves in part, the rest is kept.
inline void DrawKept(Painter& painter, const void* owner, const std::function<void()>& draw) {
    if (auto* keeping = dynamic_cast<KeepingPainter*>(&painter)) {
        keeping->Keep(owner, draw);
    } else {
        draw();
    }
}
