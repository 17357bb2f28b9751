#include "platform/field/Loot.h"

#include <array>
#include <cmath>

#include "platform/scene/Time.h"

void Loot::Paint(Painter& painter) {
    const float radius = size / 2;
    painter.Ellipse({0, 0}, {radius * 1.1f, radius * 0.3f}, Ink::Black.WithAlpha(0.45f), Ink::Black.WithAlpha(0));
    painter.Push({0, radius}, -8, glm::vec2(radius));
    const Color dark = Color::Bytes(124, 82, 22), gold = Color::Bytes(238, 192, 88);
    switch (kind) {
        case Kind::Gold:
            painter.Ellipse({-0.16f, -0.04f}, {0.86f, 1}, Tinted(dark), Tinted(dark));
            painter.Ellipse({0, 0}, {0.86f, 1}, Tinted(gold), Tinted(Ink::Gold));
            painter.Ring({0, 0}, {0.74f, 0.87f}, 0.09f, Tinted(dark.WithAlpha(0.7f)));
            painter.Box({0, 0}, {0.44f, 0.5f}, 0, Tinted(dark));
            break;
        case Kind::Item: {
            const Color cloth = Color::Bytes(166, 60, 48), shade = Color::Bytes(104, 34, 32);
            painter.Ellipse({0, -0.25f}, {1, 0.75f}, Tinted(cloth), Tinted(shade));
            painter.Fan(std::array<glm::vec2, 4>{{{0, 0.3f}, {-0.62f, 0.95f}, {0, 0.74f}, {0.62f, 0.95f}}},
                        std::array{Tinted(shade), Tinted(cloth), Tinted(cloth), Tinted(cloth)});
            painter.Line({-0.34f, 0.4f}, {0.34f, 0.4f}, 0.2f, 0.2f, Tinted(gold));
            break;
        }
        case Kind::Diamond: {
            const Color light = Color::Bytes(190, 232, 226), deep = Color::Bytes(36, 116, 118);
            const std::array<glm::vec2, 5> edge = {
                {{-0.9f, 0.3f}, {-0.45f, 0.85f}, {0.45f, 0.85f}, {0.9f, 0.3f}, {0, -1}}};
            painter.Fan(edge, std::array{Tinted(light), Tinted(light), Tinted(Ink::Jade), Tinted(deep), Tinted(deep)});
            painter.Line(edge[0], edge[3], 0.07f, 0.07f, Tinted(light));
            painter.Line({-0.3f, 0.3f}, edge[4], 0.05f, 0.05f, Tinted(light));
            break;
        }
    }
    // a periodic glint
    const float beat = std::sin(Time::IdleTime() * 2.5f + static_cast<float>(gameObject->Id()));
    if (beat > 0.6f) {
        const float reach = (beat - 0.6f) * 2;
        for (const glm::vec2 way : {glm::vec2(reach, 0), glm::vec2(0, reach)}) {
            painter.Line(glm::vec2(0.4f, 0.5f) - way, {0.4f, 0.5f}, 0, 0.12f, Color{});
            painter.Line({0.4f, 0.5f}, glm::vec2(0.4f, 0.5f) + way, 0.12f, 0, Color{});
        }
    }
    painter.Pop();
}
