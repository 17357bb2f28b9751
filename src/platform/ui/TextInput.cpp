/*
 * Edits and draws a text field, with the focus held in one variable shared by all inputs, so at
 * most one has it. A tap sets the focus; Submit and OnDisable give it up. Type filters and cuts
 * what comes in, and, like EraseLastCharacter, raises onChange just when the text has changed.
 * Draw reads the same state to choose between placeholder, text and password dots.
 */
#include "platform/ui/TextInput.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Text.h"
#include "platform/scene/Time.h"
#include "platform/ui/Characters.h"
#include "platform/ui/Clicks.h"
#include "platform/ui/Painter.h"
#include "platform/ui/Theme.h"

namespace {

Ref<TextInput> focusedInput;
constexpr int MaxLength = 200;  // maximum length if no limit is set

}  // namespace

TextInput* TextInput::Focused() {
    return focusedInput.Get();
}

void TextInput::SetFocus(bool value) {
    // An inactive input can't take the focus. Giving it up concerns its holder alone, so disabling
    // one input leaves another's focus in place.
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
        if (IsPrintable(character) && (isPassword || acceptsMissingGlyphs || IsInFont(character)))
            Text::Append(addedText, character);
    }
    // With a limit of 10 and 8 characters present, 2 more fit. A text set by code may already
    // exceed the limit, hence the lower bound of 0.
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
    // Comes first, so that a handler can pass the focus on to another input.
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
    // The width is kept up to date because the cursor is placed behind it.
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
