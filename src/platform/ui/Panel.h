#pragma once

#include "platform/ui/Widget.h"

// A part of the interface that is faded, clipped and put in front as a whole. Panels are drawn by depth, wherever they
// hang, but never behind the panel they stand on. One of depth 0 is drawn in its place like any widget, so a clipped
// area within a window needs no depth.
class Panel : public Widget {
public:
    bool clips = false;  // hides what leaves its size

    void Refresh();  // lays out the tables below it

    void OnEnable() override;
    void OnDisable() override;
};
