/*
 * Paints a mana drop as a grey body over which a blue filling rises from the bottom, with a small
 * highlight on top. Draw reads the fill level and the frozen state afresh on each call; a frozen
 * drop keeps its level but turns pale grey. The template at the end sets the default size.
 */
#include "battle/ui/ManaDrop.h"

#include <array>
#include <cmath>

#include "app/GameFactory.h"
#include "platform/ui/Layout.h"

// Draws a drop of the given size with a dark edge.
static void DrawDrop(Painter& painter, glm::vec2 size, Color light, Color dark) {
    // Built on the first call and then reused. The outline is about 100 units high, so a hundredth
    // of the size is the right scale.
    static const Mesh drop = [] {
        std::vector<glm::vec2> outline{{0, 50}};
        for (int i = 0; i <= 14; ++i) {
            // Goes from 28 down to -208 degrees: the arc begins right of the tip, passes the
            // bottom at y = -49 and ends at the mirrored point on the left.
            const float angle = (28 - static_cast<float>(i) * 236 / 14) * 0.01745329f;
            outline.push_back({36 * std::cos(angle), 36 * std::sin(angle) - 13});
        }
        return Ink::Shape(outline, Color{}, 3);
    }();
    painter.Push({0, 0}, 0, size * 0.01f);
    painter.Draw(drop, dark);
    painter.Push({0, -1}, 0, glm::vec2(0.82f));
    painter.Draw(drop, light);
    painter.Pop();
    painter.Pop();
}

void ManaDrop::Draw(Painter& painter) {
    const float dropSize = std::min(size.x * 1.25f, size.y);
    DrawDrop(painter, glm::vec2(dropSize), Color::Bytes(72, 76, 84), Color::Bytes(26, 24, 26));
    if (fill <= 0) return;
    const bool isFull = fill >= 1;
    // Keeps only the lowest part: with fill 0.25 and a drop of 16, the clip is centred at y = -6
    // and 4 high, from -8 to -4. PopClip below needs the same condition, or the clips get out of
    // balance.
    if (!isFull) painter.PushClip({0, (fill - 1) * dropSize / 2}, {dropSize, dropSize * fill});
    const Color lightColor = frozen   ? Color::Bytes(176, 186, 196)
                             : isFull ? Color::Bytes(138, 194, 242)
                                      : Color::Bytes(104, 150, 200);
    DrawDrop(painter, glm::vec2(dropSize), lightColor, Color::Bytes(38, 66, 108));
    if (!isFull) painter.PopClip();
    painter.Ellipse({-dropSize * 0.1f, -dropSize * 0.08f}, {dropSize * 0.07f, dropSize * 0.1f}, Color{1, 1, 1, 0.85f},
                    Color{1, 1, 1, 0.3f});
}

GameObject* GameFactory::CreateCostMana() {
    return CreateUIOBJ<ManaDrop>("CostMana")->gameObject;
}

static const Template<ManaDrop> cost("Prefabs/UI/CostMana", [](ManaDrop& drop, Layout& ui) {
    ui.Size(14, 18);
    drop.size = {14, 18};
});
