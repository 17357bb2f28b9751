/*
 * Lays out a portrait beside a brush stroke that carries the text, mirrored for the right side.
 * Say fills in the texts and sets the painted fraction back to 0. OnFrame then raises it to 1, and
 * the text's opacity is derived from the same number, so the two can't drift apart.
 */
#include "app/ui/Speech.h"

#include <algorithm>

#include "platform/scene/Time.h"

Speech* Speech::Make(Layout& ui, float width, float height, int fontSize, Side side) {
    Speech* speech = nullptr;
    const float pieceSize = height * 1.08f;
    const bool isLeft = side == Side::Left;
    const auto buildText = [&] {
        ui.Column({.gap = 6, .fill = true}, [&] {
            ui.Background(Skin::SelectedTab, {.padding = 5}, [&] { speech->nameLb = ui.CenteredLabel(20, 96); });
            speech->contentLb = ui.Paragraph(fontSize);
        });
    };
    ui.Stack(width, height, [&] {
        // Has to exist before the content is built, since the nested lambdas store their widgets
        // in it.
        speech = ui.Here()->Add<Speech>();
        const Align across = isLeft ? Align::Start : Align::End;
        speech->backgroundStroke =
            ui.Brush({.width = width, .height = height, .padding = 12, .crossAlign = across}, [&] {
                GameObject* row =
                    ui.Row({.width = width * (isLeft ? 0.8f : 0.74f), .height = height - 24, .gap = 0}, [&] {
                        // Keeps the text clear of the portrait: at a height of 100 the piece is
                        // 108 wide and the space about 67.
                        if (isLeft) ui.Space(pieceSize * 0.62f);
                        buildText();
                        if (!isLeft) ui.Space(pieceSize * 0.62f);
                    });
                speech->textContainer = row->Get<Widget>();
            });
        speech->backgroundStroke->isMirrored = !isLeft;
        const float pieceX = width / 2 - pieceSize * 0.05f;
        ui.At(isLeft ? -pieceX : pieceX, 0, [&] { speech->speakerPortrait = ui.Piece(pieceSize); });
        speech->speakerPortrait->facesLeft = !isLeft;
        if (!isLeft) speech->speakerPortrait->discMaterial = Ink::DiscMaterial::Lacquer;
        ui.InFrontOf(speech->textContainer->gameObject, width * (isLeft ? 0.417f : -0.417f), -height * 0.33f,
                     [&] { speech->continueMark = ui.Text("▼", 24, Ink::Light)->gameObject; });
    });
    return speech;
}

void Speech::Say(std::string_view icon, std::string_view name, std::string_view text) {
    speakerPortrait->name = icon;
    nameLb->text = name;
    nameLb->gameObject->Parent()->SetActive(!name.empty());
    // The name plate is as wide as the name, but never wider than the text.
    constexpr float MinNameWidth = 96, EdgePadding = 10;
    // std::clamp needs an upper limit that isn't below the lower one. A text 300 wide allows names
    // up to 290, one 90 wide still 96.
    const float maxNameWidth = std::max(MinNameWidth, contentLb->size.x - EdgePadding);
    nameLb->size.x = std::clamp(nameLb->TextSize().x + 1, MinNameWidth, maxNameWidth);
    contentLb->text = text;
    SetPaintedFraction(0);
}

void Speech::OnFrame() {
    constexpr float PaintSeconds = 0.25f;
    SetPaintedFraction(std::min(1.0f, backgroundStroke->drawnFraction + Time::UnscaledDelta() / PaintSeconds));
}

void Speech::SetPaintedFraction(float fraction) {
    backgroundStroke->drawnFraction = fraction;
    constexpr float TextStartFraction = 0.8f;  // the text fades in once this fraction of the stroke is painted
    // Stays 0 up to a fraction of 0.8, then rises to 1; at 0.9 it is 0.5.
    textContainer->SetAlpha(std::max(0.0f, (fraction - TextStartFraction) / (1 - TextStartFraction)));
}
