/*
 * Paints a chest from simple shapes whose measures follow the widget's size, with the origin in
 * its centre and y pointing up. Later shapes cover earlier ones, so the order matters: shadow,
 * lid, body, rim and finally the lock.
 */
#include "app/ui/RewardChest.h"

#include "platform/ui/Shapes.h"

void RewardChest::Draw(Painter& painter) {
    const Color woodColor = Color::Bytes(122, 34, 30), shadedWoodColor = Color::Bytes(84, 22, 22),
                darkWoodColor = Color::Bytes(40, 24, 20);
    const glm::vec2 halfSize = size / 2.0f;
    // For a height of 100, halfSize.y is 50 and the gap lies at y = 5. Lid and body both refer to
    // it, so moving it moves the seam.
    const float gapHeight = halfSize.y * 0.1f;  // height of the gap between chest and lid
    // Lid and body use the same x positions, so their bands line up.
    const auto drawMetalBands = [&](float bottomY, float topY, Color metalColor = Ink::Gold) {
        for (const float x : {-0.62f, 0.62f})
            painter.Box({x * halfSize.x, (bottomY + topY) / 2}, {size.x * 0.11f, topY - bottomY}, 1, metalColor);
    };
    painter.Ellipse({0, -halfSize.y}, {halfSize.x * 1.2f, size.x * 0.1f}, Ink::Black.WithAlpha(0.35f),
                    Ink::Black.WithAlpha(0));
    if (isOpen) {  // the lid is tilted back, so that its inside and the empty chest are visible
        // The open lid rises above the widget: for a height of 100 it spans y = 26 to 65, while
        // the widget ends at 50.
        const float hingeY = halfSize.y * 0.52f, lidTop = halfSize.y * 1.3f;
        painter.Box({0, (hingeY + lidTop) / 2}, {size.x * 0.98f, lidTop - hingeY}, size.x * 0.1f, woodColor,
                    shadedWoodColor);
        // A smaller dark box on the lid leaves a wooden border and shows the inside. The bands
        // must follow it, or it would cover them.
        painter.Box({0, (hingeY + lidTop) / 2 - halfSize.y * 0.05f}, {size.x * 0.84f, (lidTop - hingeY) * 0.72f},
                    size.x * 0.06f, darkWoodColor, Ink::Lightened(darkWoodColor, 0.14f));
        drawMetalBands(hingeY, lidTop, Ink::Darkened(Ink::Gold, 0.3f));
        // The opening between rim and hinge narrows from 94% to 84% of the width, which gives it
        // depth.
        painter.Fan(std::array{glm::vec2(-halfSize.x * 0.94f, gapHeight), glm::vec2(halfSize.x * 0.94f, gapHeight),
                               glm::vec2(halfSize.x * 0.84f, hingeY), glm::vec2(-halfSize.x * 0.84f, hingeY)},
                    std::array{Ink::Black, Ink::Black, darkWoodColor, darkWoodColor});
    } else {
        painter.Box({0, halfSize.y * 0.56f}, {size.x, halfSize.y * 0.9f}, size.x * 0.12f, woodColor, shadedWoodColor);
        drawMetalBands(gapHeight, halfSize.y);
    }
    // For a height of 100, the centre is at -22.5 and the height is 55, so the body reaches from
    // -50 to the gap at 5.
    painter.Box({0, (gapHeight - halfSize.y) / 2}, {size.x * 0.96f, halfSize.y + gapHeight}, 3, woodColor,
                shadedWoodColor);
    drawMetalBands(-halfSize.y, gapHeight);
    painter.Line({-halfSize.x * 0.98f, gapHeight}, {halfSize.x * 0.98f, gapHeight}, size.x * 0.04f, size.x * 0.04f,
                 Ink::Gold);
    // The lock belongs to the closed chest only, and lies over the rim.
    if (isOpen) return;
    painter.Box({0, gapHeight}, glm::vec2(size.x * 0.23f), 2, Ink::Light, Ink::Gold);
    painter.Ellipse({0, gapHeight}, glm::vec2(size.x * 0.04f), darkWoodColor, darkWoodColor);
}
