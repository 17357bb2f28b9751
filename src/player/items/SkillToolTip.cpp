/*
 * Shows one shared tooltip for skills beside the widget that is pressed. The static ShowTip finds
 * the tooltip and either hides it or lets ShowText measure and place the text.
 */
#include "player/items/SkillToolTip.h"

#include <glm/common.hpp>

void SkillToolTip::ShowTip(const std::string& text, const GameObject* anchor) {
    static Ref<SkillToolTip> instance;
    // The tooltip is searched for only while the reference is empty. If none is found, the call
    // has no effect.
    if (!instance) instance = FindComponent<SkillToolTip>();
    if (!instance) return;
    if (text.empty()) {
        instance->toolTip->Hide();
    } else {
        instance->ShowText(text, anchor->Position());
    }
}

void SkillToolTip::ShowText(const std::string& tooltipText, const glm::vec3& position) {
    constexpr float MaxWidth = 380;
    Label& label = *toolTip->text;
    label.text = tooltipText;
    // The text is measured at the full width first, and the label then shrinks to the result.
    // Rounding up, such as 200.3 to 201, keeps the last word from wrapping.
    label.size = {MaxWidth, 0};
    label.size = glm::ceil(label.TextSize());
    const glm::vec2 tipPosition =
        CustomToolTip::PositionBesideFinger(position, label.size + toolTip->backGroundPadding);
    // Only x and y follow the anchor; the tooltip keeps its own depth.
    toolTip->ShowText(tooltipText, {tipPosition.x, tipPosition.y, toolTip->gameObject->Position().z});
}

static const Template<SkillToolTip> skillToolTip("Prefabs/UI/SkillToolTip", [](SkillToolTip& tip, Layout& ui) {
    ui.FullScreen();
    ui.Panel(900, [&] {  // the depth puts the tooltip above all windows
        ui.Stack(420, 100, [&] {
            tip.toolTip = ui.IgnoreLayout(ui.Here())->Add<FixedToolTip>();
            tip.toolTip->background = ui.Sprite(420, 100, Skin::Paper);
            tip.toolTip->backGroundPadding = {40, 32};
            tip.toolTip->text = ui.Paragraph(21, 380);
            tip.toolTip->text->alignment = Label::Alignment::Left;
        });
    });
});
