#include "platform/ui/TextInput.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Theme.h"

namespace {

Ref<TextInput> focusedInput;
constexpr int MaxLength = 200;  // maximum length if no limit is set

// Excludes invisible characters, direction marks and unusual blanks, with which names could imitate other names, as
// well as radicals and compatibility characters that look like ordinary ones.
bool CanBeTyped(char32_t character) {
    struct Range {
        char32_t first, last;
    };
    static constexpr Range excluded[] = {
        {0, 0x1F},          {0x7F, 0xA0},       {0xAD, 0xAD},       {0x300, 0x36F},     {0x61C, 0x61C},
        {0x115F, 0x1160},   {0x1680, 0x1680},   {0x17B4, 0x17B5},   {0x180B, 0x180F},   {0x1AB0, 0x1AFF},
        {0x1DC0, 0x1DFF},   {0x2000, 0x200F},   {0x2028, 0x202F},   {0x205F, 0x206F},   {0x20D0, 0x20FF},
        {0x2800, 0x2800},   {0x2E80, 0x2FDF},   {0x31C0, 0x31EF},   {0x3164, 0x3164},   {0xF900, 0xFAFF},
        {0xFE00, 0xFE0F},   {0xFE20, 0xFE2F},   {0xFEFF, 0xFEFF},   {0xFFA0, 0xFFA0},   {0xFFF0, 0xFFFB},
        {0x1BCA0, 0x1BCA3}, {0x1D173, 0x1D17A}, {0x2F800, 0x2FA1F}, {0xE0000, 0xE0FFF},
    };
    return std::ranges::none_of(
        excluded, [&](const Range& range) { return character >= range.first && character <= range.last; });
}

}  // namespace

TextInput* TextInput::Focused() {
    return focusedInput.Get();
}

void TextInput::SetFocus(bool value) {
    if (value && IsActive()) {
        focusedInput = this;
    } else if (HasFocus()) {
        focusedInput = nullptr;
    }
}

void TextInput::OnCreate() {
    AddClick(gameObject, {this, &TextInput::OnTap});
}

void TextInput::OnDisable() {
    SetFocus(false);
}

void TextInput::Type(std::string_view characters) {
    std::string addedText;
    for (const char32_t character : Text::Characters(characters)) {
        if (CanBeTyped(character)) Text::Append(addedText, character);
    }
    addedText =
        Text::Substring(addedText, 0, std::max(0, (maxLength > 0 ? maxLength : MaxLength) - Text::Length(text)));
    if (addedText.empty()) return;
    text += addedText;
    onChange.Call();
}

void TextInput::EraseLastCharacter() {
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
    painter.Frame({0, 0}, size, 8, isFocused ? 2.0f : 1.2f, isFocused ? Theme::Good : Theme::SecondaryText.Faded(0.5f));
    const float font = static_cast<float>(fontSize), left = -size.x / 2 + 14, availableWidth = size.x - 28;
    if (text.empty() && !isFocused) {
        painter.Text({left, 0}, placeholder, font, Theme::SecondaryText.Faded(0.75f), {-1, 0});
        return;
    }
    std::string visibleText;
    if (isPassword) {
        for (int i = Text::Length(text); i > 0; --i) visibleText += "●";
    } else {
        visibleText = text;
    }
    // Shows the end of a long text, where the player is typing.
    float width = Painter::Measure(visibleText, font).x;
    while (width > availableWidth && !visibleText.empty()) {
        visibleText = Text::Substring(visibleText, 1);
        width = Painter::Measure(visibleText, font).x;
    }
    painter.Text({left, 0}, visibleText, font, Theme::Text, {-1, 0});
    if (isFocused && std::fmod(Time::RealNow(), 1.0) < 0.6) {
        const float x = left + width + 2;
        painter.Line({x, -font * 0.55f}, {x, font * 0.55f}, 2, 2, Theme::Good);
    }
}
