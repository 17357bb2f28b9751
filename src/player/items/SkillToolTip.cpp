#include "player/items/SkillToolTip.h"

#include <glm/common.hpp>

void SkillToolTip::Tell(const std::string& text, const GameObject* place) {
    static Ref<SkillToolTip> instance;
    if (!instance) instance = FindComponent<SkillToolTip>();
    if (!instance) return;
    if (text.empty()) {
        instance->toolTip->Hide();
    } else {
        instance->ShowText(text, place->Position());
    }
}

void SkillToolTip::ShowText(const std::string& tooltipText, const glm::vec3& position) {
    constexpr float MaxWidth = 380, Finger = 60, Margin = 12;
    Label& label = *toolTip->text;
    label.text = tooltipText;
    label.size = {MaxWidth, 0};
    label.size = glm::ceil(label.PrintedSize());
    // Above the finger, or below it where there is no room, and never beyond the screen.
    const glm::vec2 half = (label.size + toolTip->backGroundPadding) / 2.0f;
    const glm::vec2 room = glm::vec2(UIRoot::Width, UIRoot::Height) / 2.0f - half - Margin;
    glm::vec2 place(position.x, position.y + Finger + half.y);
    if (place.y > room.y) place.y = position.y - Finger - half.y;
    place = glm::clamp(place, -room, room);
    toolTip->ShowText(tooltipText, {place.x, place.y, toolTip->gameObject->Position().z});
}

static const Template<SkillToolTip> skillToolTip("Prefabs/UI/SkillToolTip", [](SkillToolTip& tip, Layout& ui) {
    ui.Screen();
    ui.Panel(900, [&] {  // before every window
        ui.Stack(420, 100, [&] {
            tip.toolTip = ui.Here()->Add<FixedToolTip>();
            tip.toolTip->background = ui.Sprite(420, 100, Skin::Paper);
            tip.toolTip->backGroundPadding = {40, 32};
            tip.toolTip->text = ui.Paragraph(19, 380);
            tip.toolTip->text->alignment = Label::Alignment::Left;
        });
    });
});
