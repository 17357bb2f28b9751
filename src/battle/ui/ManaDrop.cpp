#include "battle/ui/ManaDrop.h"

#include <array>
#include <cmath>

#include "app/GameFactory.h"
#include "platform/ui/Layout.h"

// Draws a drop of the given size with a dark edge.
static void Pour(Painter& painter, glm::vec2 size, Color light, Color dark) {
    static const Mesh drop = [] {
        std::vector<glm::vec2> around{{0, 50}};
        for (int i = 0; i <= 14; ++i) {
            const float angle = (28 - static_cast<float>(i) * 236 / 14) * 0.01745329f;
            around.push_back({36 * std::cos(angle), 36 * std::sin(angle) - 13});
        }
        return Ink::Shape(around, Color{}, 3);
    }();
    painter.Push({0, 0}, 0, size * 0.01f);
    painter.Draw(drop, dark);
    painter.Push({0, -1}, 0, glm::vec2(0.82f));
    painter.Draw(drop, light);
    painter.Pop();
    painter.Pop();
}

void ManaDrop::Draw(Painter& painter) {
    const float side = std::min(size.x * 1.25f, size.y);
    Pour(painter, glm::vec2(side), Color::Bytes(72, 76, 84), Color::Bytes(26, 24, 26));
    if (fill <= 0) return;
    const bool isWhole = fill >= 1;
    if (!isWhole) painter.PushClip({0, (fill - 1) * side / 2}, {side, side * fill});
    const Color light = frozen    ? Color::Bytes(176, 186, 196)
                        : isWhole ? Color::Bytes(138, 194, 242)
                                  : Color::Bytes(104, 150, 200);
    Pour(painter, glm::vec2(side), light, Color::Bytes(38, 66, 108));
    if (!isWhole) painter.PopClip();
    painter.Ellipse({-side * 0.1f, -side * 0.08f}, {side * 0.07f, side * 0.1f}, Color{1, 1, 1, 0.85f},
                    Color{1, 1, 1, 0.3f});
}

GameObject* GameFactory::CreateCostMana() {
    return CreateUIOBJ<ManaDrop>("CostMana")->gameObject;
}

static const Template<ManaDrop> cost("Prefabs/UI/CostMana", [](ManaDrop& drop, Layout& ui) {
    ui.Size(14, 18);
    drop.size = {14, 18};
});
