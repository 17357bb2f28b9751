#include "battle/ui/SkillUI.h"

#include "app/GameFactory.h"

SkillUI* GameFactory::CreateSkillUI(GameObject* parent, bool isLord, const std::string& profix) {
    auto* button = CreateUIOBJ<SkillUI>(isLord ? "LordSkillUI" : "SkillUI");
    if (!button) return nullptr;
    button->gameObject->name += profix;
    InitWithParentTransform(button->gameObject, parent);
    return button;
}
