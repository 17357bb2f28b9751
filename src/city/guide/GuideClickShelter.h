#pragma once

#include <array>

#include "platform/ui/Widget.h"

// Blocks taps on the whole screen except for one area, which is highlighted.
class GuideClickShelter : public Widget {
public:
    void Close();
    // letsTapsThrough: taps in the area reach the widgets below; otherwise they are blocked as well.
    void Open(glm::vec2 center, glm::vec2 halfSize, bool letsTapsThrough = true);
    GameObject* GetTapBlocker() const { return m_tapBlockers[0]->gameObject; }  // the widget that receives blocked taps

    struct Area {
        glm::vec2 center{0}, halfSize{0};  // centre and half size; 0 if no area is highlighted
    };
    const Area& GetHighlightedArea() const { return m_highlightedArea; }

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    std::array<Widget*, 4> m_tapBlockers{};
    Widget* m_highlight = nullptr;  // the highlight, only shown where a tap is expected
    Area m_highlightedArea;
};

// The darkness around the highlighted area of a GuideClickShelter. It keeps its shape while it fades out.
class GuideDarkness : public Widget {
public:
    const GuideClickShelter* shelter = nullptr;

    void Draw(Painter& painter) override;

private:
    GuideClickShelter::Area m_highlightedArea;
};
