#pragma once

#include "app/ui/ToolTips.h"

// The scene's tooltip for skills and items, which fades in beside what is pressed.
class SkillToolTip : public Component {
public:
    FixedToolTip* toolTip = nullptr;

    // What a press handler says: beside its object while it is pressed; no text hides the tip.
    static void Tell(const std::string& text, const GameObject* place);

private:
    void ShowText(const std::string& tooltipText, const glm::vec3& position);
};
