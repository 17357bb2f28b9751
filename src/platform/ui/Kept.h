#pragma once

#include <functional>

#include "platform/ui/Painter.h"

// A painter that can cache static content as a texture.
class KeepingPainter : public Painter {
public:
    virtual void Keep(const void* owner, const std::function<void()>& draw) = 0;
};

// Draws a widget or scene object with the painter's cache, if it has one. owner identifies the content between frames.
// The cache compares the draw calls, so the content doesn't have to report changes; if only a part of it changes, the
// rest stays cached.
inline void DrawKept(Painter& painter, const void* owner, const std::function<void()>& draw) {
    if (auto* keeping = dynamic_cast<KeepingPainter*>(&painter)) {
        keeping->Keep(owner, draw);
    } else {
        draw();
    }
}
