#include "city/menu/MenuSlip.h"

MenuSlip* MenuSlip::Make(Layout& ui, std::string_view name, std::string_view caption) {
    constexpr size_t TwoCharacters = 6;  // size in bytes; longer names get a smaller font
    auto* slip = ui.Add<MenuSlip>(58, 86);
    slip->gameObject->name = name;
    ClickListener::Of(slip->gameObject)->looksPressed = true;
    ui.On(slip->gameObject, 0, 0, [&] { ui.VerticalText(caption, caption.size() > TwoCharacters ? 24 : 32); });
    return slip;
}

void MenuSlip::Draw(Painter& painter) {
    constexpr float Radius = 7;
    const Color above = isRed ? Color::Mix(Ink::Red, Color{}, 0.08f) : Color::Bytes(254, 249, 236);
    painter.Box({0, -4}, size, Radius, Ink::Black.WithAlpha(0.2f));
    painter.Box({0, 0}, size, Radius, above, isRed ? Ink::Red : Color::Bytes(242, 232, 209));
    painter.Frame({0, 0}, size - 9.0f, 4, 1.1f,
                  isRed ? Theme::OnDark.WithAlpha(0.5f) : Color::Bytes(160, 138, 104, 90));
}
