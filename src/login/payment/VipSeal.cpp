#include "login/payment/VipSeal.h"

#include <algorithm>
#include <string>

#include "platform/ui/Decor.h"

void VipSeal::Draw(Painter& painter) {
    const std::string sign = "V" + std::to_string(level);
    const float width = size.x, font = width * std::min(0.5f, 0.7f / Painter::Measure(sign, 1).x);
    const auto write = [&](float aside, Color color) {
        const float thick = width * 0.006f;
        for (const float x : {-thick, thick}) painter.Text({aside + x, -aside}, sign, font, color);
    };
    if (isCast) {
        Decor::DrawOfficeSeal(painter, width, isLit, isAside ? 0.5f : 0);
        write(2.5f, Color::Bytes(255, 240, 190).WithAlpha(isAside ? 0.3f : 0.86f));
        write(0, Color::Bytes(92, 52, 18));
    } else {
        Decor::DrawSealMould(painter, width);
        write(-1.5f, Color::Bytes(0, 0, 0, 190));
        write(1.5f, Color::Bytes(112, 98, 86, 200));
        write(0, Color::Bytes(58, 50, 44));
    }
}
