#include "app/ui/RewardChest.h"

#include "platform/ui/Shapes.h"

void RewardChest::Draw(Painter& painter) {
    const Color wood = Color::Bytes(122, 34, 30), shade = Color::Bytes(84, 22, 22), dark = Color::Bytes(40, 24, 20);
    const glm::vec2 half = size / 2.0f;
    const float rim = half.y * 0.1f;  // height of the gap between chest and lid
    const auto bands = [&](float low, float high, Color metal = Ink::Gold) {
        for (const float x : {-0.62f, 0.62f})
            painter.Box({x * half.x, (low + high) / 2}, {size.x * 0.11f, high - low}, 1, metal);
    };
    painter.Ellipse({0, -half.y}, {half.x * 1.2f, size.x * 0.1f}, Ink::Black.WithAlpha(0.35f), Ink::Black.WithAlpha(0));
    if (isOpen) {  // the lid is tilted back, so that its inside and the empty chest are visible
        const float hinge = half.y * 0.52f, top = half.y * 1.3f;
        painter.Box({0, (hinge + top) / 2}, {size.x * 0.98f, top - hinge}, size.x * 0.1f, wood, shade);
        painter.Box({0, (hinge + top) / 2 - half.y * 0.05f}, {size.x * 0.84f, (top - hinge) * 0.72f}, size.x * 0.06f,
                    dark, Ink::Lighter(dark, 0.14f));
        bands(hinge, top, Ink::Darker(Ink::Gold, 0.3f));
        painter.Fan(std::array{glm::vec2(-half.x * 0.94f, rim), glm::vec2(half.x * 0.94f, rim),
                               glm::vec2(half.x * 0.84f, hinge), glm::vec2(-half.x * 0.84f, hinge)},
                    std::array{Ink::Black, Ink::Black, dark, dark});
    } else {
        painter.Box({0, half.y * 0.56f}, {size.x, half.y * 0.9f}, size.x * 0.12f, wood, shade);
        bands(rim, half.y);
    }
    painter.Box({0, (rim - half.y) / 2}, {size.x * 0.96f, half.y + rim}, 3, wood, shade);
    bands(-half.y, rim);
    painter.Line({-half.x * 0.98f, rim}, {half.x * 0.98f, rim}, size.x * 0.04f, size.x * 0.04f, Ink::Gold);
    if (isOpen) return;
    painter.Box({0, rim}, glm::vec2(size.x * 0.23f), 2, Ink::Light, Ink::Gold);
    painter.Ellipse({0, rim}, glm::vec2(size.x * 0.04f), dark, dark);
}
