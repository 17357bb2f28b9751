/*
 * Builds a menu button as a widget that paints its own paper, with the caption as a separate text
 * in front of it.
 */
#include "city/menu/MenuSlip.h"

MenuSlip* MenuSlip::Make(Layout& ui, std::string_view name, std::string_view caption) {
    // A common Chinese character takes 3 bytes in UTF-8: two make 6 and keep size 32, three make 9
    // and get size 24.
    constexpr size_t TwoCharacterBytes = 6;  // size in bytes; longer names get a smaller font
    auto* menuButton = ui.Add<MenuSlip>(58, 86);
    menuButton->gameObject->name = name;
    ClickListener::Of(menuButton->gameObject)->isButton = true;
    ui.InFrontOf(menuButton->gameObject, 0, 0,
                 [&] { ui.VerticalText(caption, caption.size() > TwoCharacterBytes ? 24 : 32); });
    return menuButton;
}

void MenuSlip::Draw(Painter& painter) {
    constexpr float CornerRadius = 7;
    const Color topColor = isRed ? Color::Mix(Ink::Red, Color{}, 0.08f) : Color::Bytes(254, 249, 236);
    // The shadow is offset downwards and must be drawn before the paper that covers most of it.
    painter.Box({0, -4}, size, CornerRadius, Ink::Black.WithAlpha(0.2f));
    painter.Box({0, 0}, size, CornerRadius, topColor, isRed ? Ink::Red : Color::Bytes(242, 232, 209));
    painter.Frame({0, 0}, size - 9.0f, 4, 1.1f,
                  isRed ? Theme::TextOnDark.WithAlpha(0.5f) : Color::Bytes(160, 138, 104, 90));
}
