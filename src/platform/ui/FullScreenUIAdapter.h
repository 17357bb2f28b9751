#pragma once

#include <functional>

#include "platform/ui/Widget.h"

// Keeps a widget as large as the screen, and tells its owner when that size changes. UIRoot has one, and the root of
// each full-screen template.
class FullScreenUIAdapter : public Component {
public:
    Widget* target = nullptr;        // the object's own widget
    std::function<void()> onResize;  // called after the contents were arranged for a new size

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void FitToScreen();
    glm::vec2 m_fittedScreenSize{0};  // the screen's size when the contents were arranged
};
