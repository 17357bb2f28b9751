#pragma once

#include <functional>

#include "platform/ui/Widget.h"

// Gives a widget the size of the screen, and arranges its contents again when the screen's size changes. Layout adds it
// to all full-screen objects.
class FullScreenUIAdapter : public Component {
public:
    Widget* target = nullptr;        // the object's own widget
    std::function<void()> onResize;  // called after the contents were arranged for a new size

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void Fit();
    glm::vec2 m_fitted{0};  // the screen's size when the contents were arranged
};
