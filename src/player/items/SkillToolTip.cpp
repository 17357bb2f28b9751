#include "player/items/SkillToolTip.h"

SkillToolTip* SkillToolTip::Instance() {
    static Ref<SkillToolTip> instance;
    if (!instance) instance = FindComponent<SkillToolTip>();
    return instance.Get();
}

void SkillToolTip::ShowText(const std::string& tooltipText, const glm::vec3& position) {
    toolTip->ShowText(tooltipText, {position.x, position.y, toolTip->gameObject->Position().z});
}
