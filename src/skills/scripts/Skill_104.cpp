#include "skills/BaseSkill.h"

// 义兵: summons a fighter in place of the first friend who dies, once in a battle.
class Skill_104 : public BaseSkill {
    void SkillInit() override { Listen(CustomEventType::Fighter_deadAnimaEnd, &Skill_104::OnFallen); }
    void OnFallen(Fighter* fallen) {
        if (used || !m_actor->canCastSkill() || !IsFallenFriend(fallen)) return;
        used = true;
        const int typeId = Truncate(A);
        const glm::vec3 place = fallen->gameObject->Position() + glm::vec3(0, 0, -2.3f);
        const glm::quat rotation = m_actor->gameObject->Rotation();
        SummonFighter(typeId, level(), place, rotation);
        ShowEffect(main, place, {}, rotation);
        Active();
    }

    bool used = false;
};
static const Registered<Skill_104> skill104(104);
