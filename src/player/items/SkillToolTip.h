#pragma once

#include "app/ui/ToolTips.h"

// The scene's tooltip for skills, which fades in beside the pressed widget.
class SkillToolTip : public Component {
public:
    FixedToolTip* toolTip = nullptr;

    // For press handlers: shows the text beside the anchor; an empty text hides the tooltip.
    static void ShowTip(const std::string& text, const GameObject* anchor);

private:
    void ShowText(const std::string& tooltipText, const glm::vec3& position);
};
