#pragma once

#include <array>

#include "platform/ui/Widget.h"

// Blocks taps on the whole screen except for one area, which is highlighted.
class GuideClickShelter : public Widget {
public:
    void Close();
    // takesTaps: taps in the area reach the widgets below; otherwise they are blocked as well.
    void Open(glm::vec2 middle, glm::vec2 half, bool takesTaps = true);
    GameObject* Cover() const { return m_cover[0]->gameObject; }  // the widget that receives blocked taps

    struct Area {
        glm::vec2 middle{0}, half{0};  // centre and half size; 0 if no area is highlighted
    };
    const Area& Highlighted() const { return m_area; }

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    std::array<Widget*, 4> m_cover{};
    Widget* m_light = nullptr;  // the highlight, only shown where a tap is expected
    Area m_area;
};

// The darkness around the highlighted area of a GuideClickShelter. It keeps its shape while it fades out.
class GuideDarkness : public Widget {
public:
    const GuideClickShelter* shelter = nullptr;

    void Draw(Painter& painter) override;

private:
    GuideClickShelter::Area m_area;
};
