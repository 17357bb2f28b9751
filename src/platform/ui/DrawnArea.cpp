#include "platform/ui/DrawnArea.h"

#include <cmath>
#include <glm/common.hpp>
#include <vector>

#include "platform/ui/Painter.h"

namespace {

// Draws nothing, but measures the area of what would be drawn.
class AreaPainter : public Painter {
public:
    Ui::Shown::Area area{glm::vec2(1e6f), glm::vec2(-1e6f)};

    void Push(glm::vec2 move, float degrees, glm::vec2 scale, float alpha) override {
        const Transform& now = m_transforms.back();
        const float angle = glm::radians(degrees), cosine = std::cos(angle), sine = std::sin(angle);
        m_transforms.push_back({(now.x * cosine + now.y * sine) * scale.x, (now.y * cosine - now.x * sine) * scale.y,
                                now.At(move), now.alpha * alpha});
    }
    void Pop() override { m_transforms.pop_back(); }
    void PushClip(glm::vec2, glm::vec2) override {}
    void PopClip() override {}

    void Box(glm::vec2 center, glm::vec2 size, float, Color top, Color bottom) override {
        Cover(center, size * 0.5f, std::max(top.a, bottom.a));
    }
    void Frame(glm::vec2 center, glm::vec2 size, float, float, Color color) override {
        Cover(center, size * 0.5f, color.a);
    }
    void Shadow(glm::vec2, glm::vec2, float, float, Color) override {}
    void Ellipse(glm::vec2 center, glm::vec2 radii, Color inner, Color outer) override {
        Cover(center, radii, std::min(inner.a, outer.a));
    }
    void Ring(glm::vec2 center, glm::vec2 radii, float, Color color) override { Cover(center, radii, color.a); }
    void Line(glm::vec2 from, glm::vec2 to, float, float, Color color) override {
        Cover(from, {}, color.a);
        Cover(to, {}, color.a);
    }
    void Fan(std::span<const glm::vec2> points, std::span<const Color> colors) override {
        for (size_t i = 0; i < points.size(); ++i) Cover(points[i], {}, colors[i].a);
    }
    void Draw(const Mesh& mesh, Color tint, float) override {
        for (size_t i = 0; i < mesh.points.size(); ++i) Cover(mesh.points[i], {}, mesh.colors[i].a * tint.a);
    }
    float Pixel() const override { return 1; }
    void Text(glm::vec2 place, std::string_view text, float size, Color color, glm::vec2 anchor) override {
        const glm::vec2 half = Measure(text, size) * 0.5f;
        Cover(place - anchor * half, half, color.a);
    }

private:
    struct Transform {
        glm::vec2 x, y, origin;  // axes to the right and upwards, and the origin, on the screen
        float alpha;
        glm::vec2 At(glm::vec2 place) const { return origin + place.x * x + place.y * y; }
    };

    void Cover(glm::vec2 center, glm::vec2 half, float alpha) {
        constexpr float Faint = 0.4f;
        const Transform& now = m_transforms.back();
        if (alpha * now.alpha < Faint) return;
        const glm::vec2 middle = now.At(center), reach = glm::abs(now.x * half.x) + glm::abs(now.y * half.y);
        area = {glm::min(area.from, middle - reach), glm::max(area.to, middle + reach)};
    }

    std::vector<Transform> m_transforms{{{1, 0}, {0, 1}, {0, 0}, 1}};
};

}  // namespace

std::optional<Ui::Shown::Area> Ui::DrawnAreaOf(const GameObject* object) {
    Shown::Area whole{glm::vec2(1e6f), glm::vec2(-1e6f)};
    for (const Shown& shown : All()) {
        const GameObject* drawn = shown.widget->gameObject;
        if (!shown.widget->enabled || !drawn->IsBelow(object)) continue;
        AreaPainter painter;
        painter.Push(shown.place, shown.degrees, shown.scale, shown.alpha);
        shown.widget->Draw(painter);
        const Shown::Area area{glm::max(painter.area.from, shown.clipMin), glm::min(painter.area.to, shown.clipMax)};
        if (!area.IsEmpty()) whole = {glm::min(whole.from, area.from), glm::max(whole.to, area.to)};
    }
    return whole.IsEmpty() ? std::nullopt : std::optional(whole);
}
