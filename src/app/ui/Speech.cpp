#include "app/ui/Speech.h"

#include <algorithm>

#include "platform/scene/Time.h"

Speech* Speech::Make(Layout& ui, float width, float height, int fontSize, Side side) {
    Speech* speech = nullptr;
    const float piece = height * 1.08f;
    const bool isLeft = side == Side::Left;
    const auto words = [&] {
        ui.Column({.gap = 6, .fill = true}, [&] {
            ui.Ground(Skin::TabOn, {.padding = 5}, [&] { speech->nameLb = ui.Centred(20, 96); });
            speech->contentLb = ui.Paragraph(fontSize);
        });
    };
    ui.Stack(width, height, [&] {
        speech = ui.Here()->Add<Speech>();
        const Align across = isLeft ? Align::Start : Align::End;
        speech->stroke = ui.Brush({.width = width, .height = height, .padding = 12, .across = across}, [&] {
            GameObject* row = ui.Row({.width = width * (isLeft ? 0.8f : 0.74f), .height = height - 24, .gap = 0}, [&] {
                if (isLeft) ui.Space(piece * 0.62f);
                words();
                if (!isLeft) ui.Space(piece * 0.62f);
            });
            speech->words = row->Get<Widget>();
        });
        speech->stroke->mirrored = !isLeft;
        const float begin = width / 2 - piece * 0.05f;
        ui.At(isLeft ? -begin : begin, 0, [&] { speech->speaker = ui.Piece(piece); });
        speech->speaker->facesLeft = !isLeft;
        if (!isLeft) speech->speaker->wood = Ink::Wood::Lacquer;
    });
    return speech;
}

void Speech::Say(std::string_view icon, std::string_view name, std::string_view text) {
    speaker->name = icon;
    nameLb->text = name;
    nameLb->gameObject->Parent()->SetActive(!name.empty());
    // The name plate is as wide as the name, but never wider than the text.
    constexpr float Plate = 96, Edges = 10;
    const float longest = std::max(Plate, contentLb->size.x - Edges);
    nameLb->size.x = std::clamp(nameLb->PrintedSize().x + 1, Plate, longest);
    contentLb->text = text;
    Paint(0);
}

void Speech::OnFrame() {
    constexpr float Seconds = 0.25f;
    Paint(std::min(1.0f, stroke->part + Time::UnscaledDelta() / Seconds));
}

void Speech::Paint(float part) {
    stroke->part = part;
    constexpr float Words = 0.8f;  // the text fades in once this fraction of the stroke is painted
    words->SetAlpha(std::max(0.0f, (part - Words) / (1 - Words)));
}
