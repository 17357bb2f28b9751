#include "skills/BaseSkill.h"

// 义兵: summons a fighter in place of the first friend who dies, once in a battle.
class Skill_104 : public BaseSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_deadAnimaEnd, &Skill_104::OnFallen); }
    void OnFallen(Fighter* fallen) {
        if (hasSummoned || !m_actor->canCastSkill() || !IsFallenFriend(fallen)) return;
        hasSummoned = true;
        const int typeId = Truncate(A);
        const glm::vec3 position = fallen->gameObject->Position() + glm::vec3(0, 0, -2.3f);
        const glm::quat rotation = m_actor->gameObject->Rotation();
        ShowEffect(main, position, {}, rotation);
        SummonFighter(typeId, level(), position, rotation);
        Active();
    }

    bool hasSummoned = false;
};
static const Registered<Skill_104> skill104(104);
