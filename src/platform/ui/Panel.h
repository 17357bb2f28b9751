#pragma once

#include "platform/ui/Widget.h"

// A part of the interface that is faded, clipped and sorted as a whole. Panels are drawn by depth, independently of the
// hierarchy, but never behind the panel that contains them. One with depth 0 is drawn in place, like any widget, so a
// clipped area inside a window needs no depth.
class Panel : public Widget {
public:
    bool clipsContents = false;

    void OnEnable() override;
    void OnDisable() override;
};
