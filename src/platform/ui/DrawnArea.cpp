/*
 * Finds the screen rectangle that an object and its subtree visibly cover, by running the widgets'
 * own drawing code against a painter that only measures. Each drawing call passes its extent and
 * opacity to one function, which applies the current transform and grows a bounding box. The box
 * of each widget is cut to that widget's clip rectangle before it joins the total.
 */
#include "platform/ui/DrawnArea.h"

#include <cmath>
#include <glm/common.hpp>
#include <vector>

#include "platform/ui/Painter.h"

namespace {

// Draws nothing, but measures the area of what would be drawn.
class AreaPainter : public Painter {
public:
    // Starts inverted, with min above max, so the first shape replaces both corners.
    Ui::VisibleWidget::Area area{glm::vec2(1e6f), glm::vec2(-1e6f)};

    // Composes with the enclosing transform: points are scaled first, then rotated, then moved. At
    // 90 degrees the new x axis is the old y axis, and the new y axis is the old x axis negated.
    void Push(glm::vec2 offset, float degrees, glm::vec2 scale, float alpha) override {
        const Transform& transform = m_transforms.back();
        const float angle = glm::radians(degrees), cosine = std::cos(angle), sine = std::sin(angle);
        m_transforms.push_back({(transform.x * cosine + transform.y * sine) * scale.x,
                                (transform.y * cosine - transform.x * sine) * scale.y, transform.ToScreen(offset),
                                transform.alpha * alpha});
    }
    void Pop() override { m_transforms.pop_back(); }
    void PushClip(glm::vec2, glm::vec2) override {}
    void PopClip() override {}

    void Box(glm::vec2 center, glm::vec2 size, float, Color top, Color bottom) override {
        ExtendArea(center, size * 0.5f, std::max(top.a, bottom.a));
    }
    void Frame(glm::vec2 center, glm::vec2 size, float, float, Color color) override {
        ExtendArea(center, size * 0.5f, color.a);
    }
    void Shadow(glm::vec2, glm::vec2, float, float, Color) override {}
    // Takes the lower of the two opacities, so an ellipse that fades from 0.8 to 0 at its rim does
    // not count, whereas a box with those values does.
    void Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) override {
        ExtendArea(center, radii, std::min(inner.a, outer.a));
    }
    void Ring(glm::vec2 center, glm::vec2 radii, float, Color color) override { ExtendArea(center, radii, color.a); }
    void Line(glm::vec2 from, glm::vec2 to, float, float, Color color) override {
        ExtendArea(from, {}, color.a);
        ExtendArea(to, {}, color.a);
    }
    void Fan(std::span<const glm::vec2> points, std::span<const Color> colors) override {
        for (size_t i = 0; i < points.size(); ++i) ExtendArea(points[i], {}, colors[i].a);
    }
    void Draw(const Mesh& mesh, Color tint, float) override {
        for (size_t i = 0; i < mesh.points.size(); ++i) ExtendArea(mesh.points[i], {}, mesh.colors[i].a * tint.a);
    }
    float UnitsPerPixel() const override { return 1; }
    void Text(glm::vec2 position, std::string_view text, float size, Color color, glm::vec2 anchor) override {
        const glm::vec2 halfSize = Measure(text, size) * 0.5f;
        // Anchor 0 centres the text on the position; anchor -1 in x shifts the centre right by
        // half the width, making the position the left edge.
        ExtendArea(position - anchor * halfSize, halfSize, color.a);
    }

private:
    struct Transform {
        glm::vec2 x, y, origin;  // axes to the right and upwards, and the origin, on the screen
        float alpha;
        glm::vec2 ToScreen(glm::vec2 point) const { return origin + point.x * x + point.y * y; }
    };

    void ExtendArea(glm::vec2 center, glm::vec2 halfSize, float alpha) {
        constexpr float MinOpacity = 0.4f;
        const Transform& transform = m_transforms.back();
        // Opacities multiply down the stack: 0.5 inside 0.7 gives 0.35, which is too faint to
        // count.
        if (alpha * transform.alpha < MinOpacity) return;
        // Summing the absolute axes gives the upright box around a rotated one: half size (10, 2)
        // turned by 90 degrees becomes (2, 10).
        const glm::vec2 screenCenter = transform.ToScreen(center),
                        screenHalfSize = glm::abs(transform.x * halfSize.x) + glm::abs(transform.y * halfSize.y);
        area = {glm::min(area.min, screenCenter - screenHalfSize), glm::max(area.max, screenCenter + screenHalfSize)};
    }

    // The identity at the bottom keeps back() valid, provided that every Pop matches an earlier
    // Push.
    std::vector<Transform> m_transforms{{{1, 0}, {0, 1}, {0, 0}, 1}};
};

}  // namespace

std::optional<Ui::VisibleWidget::Area> Ui::DrawnAreaOf(const GameObject* object) {
    VisibleWidget::Area drawnArea{glm::vec2(1e6f), glm::vec2(-1e6f)};
    for (const VisibleWidget& visible : VisibleWidgets()) {
        const GameObject* drawnObject = visible.widget->gameObject;
        if (!visible.widget->enabled || !drawnObject->IsInSubtreeOf(object)) continue;
        // A new painter for each widget keeps its area separate, because clip rectangles differ
        // between widgets.
        AreaPainter painter;
        painter.Push(visible.position, visible.degrees, visible.scale, visible.alpha);
        visible.widget->Draw(painter);
        const VisibleWidget::Area area{glm::max(painter.area.min, visible.clipMin),
                                       glm::min(painter.area.max, visible.clipMax)};
        if (!area.IsEmpty()) drawnArea = {glm::min(drawnArea.min, area.min), glm::max(drawnArea.max, area.max)};
    }
    return drawnArea.IsEmpty() ? std::nullopt : std::optional(drawnArea);
}
