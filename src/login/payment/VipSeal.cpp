/*
 * Paints either a struck seal or its empty mould, then lays the level's text over it in several
 * slightly shifted coats, with the unshifted one last and on top.
 */
#include "login/payment/VipSeal.h"

#include <algorithm>
#include <string>

#include "platform/ui/Decor.h"

void VipSeal::Draw(Painter& painter) {
    const std::string sealText = "V" + std::to_string(level);
    // Text up to 1.4 wide at font size 1 gets half the seal's width as its font size. Wider text
    // shrinks to span 70% of the seal, e.g. a width of 2 gives the factor 0.35.
    const float width = size.x, fontSize = width * std::min(0.5f, 0.7f / Painter::Measure(sealText, 1).x);
    const auto drawSealText = [&](float offset, Color color) {
        const float boldOffset = width * 0.006f;
        for (const float x : {-boldOffset, boldOffset}) painter.Text({offset + x, -offset}, sealText, fontSize, color);
    };
    if (isReached) {
        Decor::DrawOfficeSeal(painter, width, isHighlighted, isDimmed ? 0.5f : 0);
        drawSealText(2.5f, Color::Bytes(255, 240, 190).WithAlpha(isDimmed ? 0.3f : 0.86f));
        drawSealText(0, Color::Bytes(92, 52, 18));
    } else {
        Decor::DrawSealMould(painter, width);
        drawSealText(-1.5f, Color::Bytes(0, 0, 0, 190));
        drawSealText(1.5f, Color::Bytes(112, 98, 86, 200));
        drawSealText(0, Color::Bytes(58, 50, 44));
    }
}
