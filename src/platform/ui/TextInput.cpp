#include "platform/ui/TextInput.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Theme.h"

namespace {
Ref<TextInput> focused;
}

TextInput* TextInput::Focused() {
    return focused.Get();
}

void TextInput::SetFocus(bool value) {
    if (value && IsActive()) {
        focused = this;
    } else if (HasFocus()) {
        focused = nullptr;
    }
}

void TextInput::OnCreate() {
    AddClick(gameObject, {this, &TextInput::OnTap});
}

void TextInput::OnDisable() {
    SetFocus(false);
}

void TextInput::Type(std::string_view characters) {
    std::string added;
    for (const char32_t character : Text::Characters(characters)) {
        if (character >= 32 && character != 127) Text::Append(added, character);
    }
    if (limit > 0) added = Text::Substring(added, 0, std::max(0, limit - Text::Length(text)));
    if (added.empty()) return;
    text += added;
    onChange.Call();
}

void TextInput::Erase() {
    if (text.empty()) return;
    text = Text::Substring(text, 0, Text::Length(text) - 1);
    onChange.Call();
}

void TextInput::Submit() {
    SetFocus(false);
    onSubmit.Call();
}

void TextInput::Draw(Painter& painter) {
    const bool isFocused = HasFocus();
    painter.Box({0, 0}, size, 8, Theme::Card);
    painter.Frame({0, 0}, size, 8, isFocused ? 2.0f : 1.2f, isFocused ? Theme::Good : Theme::Soft.Faded(0.5f));
    const float font = static_cast<float>(fontSize), left = -size.x / 2 + 14, room = size.x - 28;
    if (text.empty() && !isFocused) {
        painter.Text({left, 0}, placeholder, font, Theme::Soft.Faded(0.75f), {-1, 0});
        return;
    }
    std::string shown;
    if (password) {
        for (int i = Text::Length(text); i > 0; --i) shown += "●";
    } else {
        shown = text;
    }
    // The end is what is being typed, so it stays in sight.
    float width = Painter::Measure(shown, font).x;
    while (width > room && !shown.empty()) {
        shown = Text::Substring(shown, 1);
        width = Painter::Measure(shown, font).x;
    }
    painter.Text({left, 0}, shown, font, Theme::Text, {-1, 0});
    if (isFocused && std::fmod(Time::RealNow(), 1.0) < 0.6) {
        const float x = left + width + 2;
        painter.Line({x, -font * 0.55f}, {x, font * 0.55f}, 2, 2, Theme::Good);
    }
}
