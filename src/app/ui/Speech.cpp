#include "app/ui/Speech.h"

#include <algorithm>

#include "platform/scene/Time.h"

Speech* Speech::Make(Layout& ui, float width, float height, int fontSize) {
    Speech* speech = nullptr;
    const float piece = height * 1.08f;
    ui.Stack(width, height, [&] {
        speech = ui.Here()->Add<Speech>();
        speech->stroke = ui.Brush({.width = width, .height = height, .padding = 12}, [&] {
            ui.Row({.width = width * 0.8f, .height = height - 24, .gap = 0}, [&] {
                ui.Space(piece * 0.62f);
                ui.Column({.gap = 6, .fill = true}, [&] {
                    ui.Ground(Skin::TabOn, {.padding = 5}, [&] {
                        speech->nameLb = ui.Label(20, 96);
                        speech->nameLb->alignment = Label::Alignment::Middle;
                    });
                    speech->contentLb = ui.Paragraph(fontSize);
                });
            });
        });
        ui.At(-width / 2 + piece * 0.05f, 0, [&] { speech->speaker = ui.Piece(piece); });
    });
    return speech;
}

void Speech::Say(std::string_view icon, std::string_view name, std::string_view text) {
    speaker->name = icon;
    nameLb->text = name;
    nameLb->gameObject->Parent()->SetActive(!name.empty());
    contentLb->text = text;
    stroke->part = 0;
    Layout::Arrange(gameObject);
}

void Speech::OnFrame() {
    constexpr float Seconds = 0.25f;
    stroke->part = std::min(1.0f, stroke->part + Time::UnscaledDelta() / Seconds);
}
