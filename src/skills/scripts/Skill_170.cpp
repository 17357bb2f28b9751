#include "skills/BaseSkill.h"

// 木牛流马: summons a wooden ox beside the caster. It replaces the previous one.
class Skill_170 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int typeId = Truncate(A);
        const glm::vec3 position = m_actor->gameObject->Position() + glm::vec3(0, 0, 3);
        const glm::quat rotation = m_actor->gameObject->Rotation();
        ShowEffect(main, position, {}, rotation);
        DismissSummons();
        SummonFighter(typeId, level(), position, rotation);
    }
};
static const Registered<Skill_170> skill170(170);
