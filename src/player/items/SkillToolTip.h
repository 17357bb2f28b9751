#pragma once

#include "app/ui/ToolTips.h"

// The scene's tooltip for skills and items, which fades in beside what is pressed.
class SkillToolTip : public Component {
public:
    FixedToolTip* toolTip = nullptr;

    static SkillToolTip* Instance();

    void ShowText(const std::string& tooltipText, const glm::vec3& position);
    void Hide() { toolTip->Hide(); }
};
