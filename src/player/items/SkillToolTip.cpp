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
    constexpr float MaxWidth = 380;
    Label& label = *toolTip->text;
    label.text = tooltipText;
    label.size = {MaxWidth, 0};
    label.size = glm::ceil(label.PrintedSize());
    const glm::vec2 place = CustomToolTip::BesideFinger(position, label.size + toolTip->backGroundPadding);
    toolTip->ShowText(tooltipText, {place.x, place.y, toolTip->gameObject->Position().z});
}

static const Template<SkillToolTip> skillToolTip("Prefabs/UI/SkillToolTip", [](SkillToolTip& tip, Layout& ui) {
    ui.Screen();
    ui.Panel(900, [&] {  // the depth puts the tooltip above all windows
        ui.Stack(420, 100, [&] {
            tip.toolTip = ui.Apart(ui.Here())->Add<FixedToolTip>();
            tip.toolTip->background = ui.Sprite(420, 100, Skin::Paper);
            tip.toolTip->backGroundPadding = {40, 32};
            tip.toolTip->text = ui.Paragraph(19, 380);
            tip.toolTip->text->alignment = Label::Alignment::Left;
        });
    });
});
