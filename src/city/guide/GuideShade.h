#pragma once

#include <array>

#include "platform/ui/Widget.h"

// Keeps taps from the whole screen but one place, and lets that place stand out: in golden light, if need be out of the
// dark.
class GuideShade : public Widget {
public:
    bool isDark = false;

    void Close();
    // What lies there takes the taps itself, unless it is only to be looked at.
    void Open(glm::vec2 middle, glm::vec2 half, bool takesTaps = true);
    GameObject* Cover() const { return m_cover[0]->gameObject; }  // what takes the taps where it is closed

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    std::array<Widget*, 4> m_cover{};
    Widget* m_light = nullptr;         // lies where a tap leads on
    glm::vec2 m_middle{0}, m_half{0};  // of the place; none when it has no size
};
