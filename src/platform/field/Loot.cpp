/*
 * Paints loot as a flat picture that stands on the ground: a shadow, one of three shapes and a
 * glint that comes and goes.
 */
#include "platform/field/Loot.h"

#include <array>
#include <cmath>

#include "platform/scene/Time.h"

void Loot::Paint(Painter& painter) {
    const float radius = size / 2;
    painter.Ellipse({0, 0}, {radius * 1.1f, radius * 0.3f}, Ink::Black.WithAlpha(0.45f), Ink::Black.WithAlpha(0));
    // From here on, one unit is the radius, 0.45 m for a size of 0.9, and the origin lies one
    // radius above the ground. The shadow is drawn before this, so that it stays on the ground and
    // isn't tilted.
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
            const Color clothColor = Color::Bytes(166, 60, 48), shadowColor = Color::Bytes(104, 34, 32);
            painter.Ellipse({0, -0.25f}, {1, 0.75f}, Tinted(clothColor), Tinted(shadowColor));
            painter.Fan(std::array<glm::vec2, 4>{{{0, 0.3f}, {-0.62f, 0.95f}, {0, 0.74f}, {0.62f, 0.95f}}},
                        std::array{Tinted(shadowColor), Tinted(clothColor), Tinted(clothColor), Tinted(clothColor)});
            painter.Line({-0.34f, 0.4f}, {0.34f, 0.4f}, 0.2f, 0.2f, Tinted(gold));
            break;
        }
        case Kind::Diamond: {
            const Color lightColor = Color::Bytes(190, 232, 226), darkColor = Color::Bytes(36, 116, 118);
            const std::array<glm::vec2, 5> outline = {
                {{-0.9f, 0.3f}, {-0.45f, 0.85f}, {0.45f, 0.85f}, {0.9f, 0.3f}, {0, -1}}};
            painter.Fan(outline, std::array{Tinted(lightColor), Tinted(lightColor), Tinted(Ink::Jade),
                                            Tinted(darkColor), Tinted(darkColor)});
            // Joins the two widest corners; this line and the next rely on the order of the
            // outline.
            painter.Line(outline[0], outline[3], 0.07f, 0.07f, Tinted(lightColor));
            painter.Line({-0.3f, 0.3f}, outline[4], 0.05f, 0.05f, Tinted(lightColor));
            break;
        }
    }
    // a periodic glint
    const float glintPhase = std::sin(Time::IdleAnimationTime() * 2.5f + static_cast<float>(gameObject->Id()));
    // The sine exceeds 0.6 for about 30 % of its 2.5 s period. A phase of 0.8 gives arms of 0.4;
    // at 0.6 they have no length, so the glint grows and shrinks without a jump. The id shifts the
    // phase from object to object.
    if (glintPhase > 0.6f) {
        const float glintLength = (glintPhase - 0.6f) * 2;
        for (const glm::vec2 glintOffset : {glm::vec2(glintLength, 0), glm::vec2(0, glintLength)}) {
            painter.Line(glm::vec2(0.4f, 0.5f) - glintOffset, {0.4f, 0.5f}, 0, 0.12f, Color{});
            painter.Line({0.4f, 0.5f}, glm::vec2(0.4f, 0.5f) + glintOffset, 0.12f, 0, Color{});
        }
    }
    painter.Pop();
}
