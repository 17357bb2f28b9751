#pragma once

#include <array>
#include <optional>

#include "platform/ui/UIRoot.h"

// Highlights an area of the screen, and blocks all taps outside of the target in it.
class GuideClickShelter : public Widget {
public:
    void Close();  // highlights nothing and blocks all taps
    // tapArea: taps in it reach the widgets behind the shelter; nullopt blocks all taps. It is smaller than the
    // highlighted area if the target's drawings extend beyond its widget.
    void Open(const Ui::VisibleWidget::Area& highlightedArea, const std::optional<Ui::VisibleWidget::Area>& tapArea);
    GameObject* GetTapBlocker() const { return m_tapBlockers[0]->gameObject; }  // the widget that receives blocked taps

    struct Area {
        glm::vec2 center{0}, halfSize{0};  // centre and half size; 0 if no area is highlighted
    };
    const Area& GetHighlightedArea() const { return m_highlightedArea; }

    void OnCreate() override;
    void Draw(Painter& painter) override;

private:
    std::array<Widget*, 4> m_tapBlockers{};
    Widget* m_tapArea = nullptr;  // lets taps through; the playthrough taps its position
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
