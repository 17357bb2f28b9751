#pragma once

#include <array>

#include "platform/ui/Widget.h"

// Blocks taps on the whole screen except for one area, which is highlighted and optionally surrounded by darkness.
class GuideShade : public Widget {
public:
    bool isDark = false;

    void Close();
    // takesTaps: taps in the area reach the widgets below; otherwise they are blocked as well.
    void Open(glm::vec2 middle, glm::vec2 half, bool takesTaps = true);
    GameObject* Cover() const { return m_cover[0]->gameObject; }  // the widget that receives blocked taps

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    std::array<Widget*, 4> m_cover{};
    Widget* m_light = nullptr;         // the highlight, only shown where a tap is expected
    glm::vec2 m_middle{0}, m_half{0};  // centre and half size of the highlighted area; 0 if there is none
};
