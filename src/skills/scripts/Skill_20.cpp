#include "skills/BaseSkill.h"

// 力士听令: summons a fighter beside the caster. It replaces the previous one.
class Skill_20 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int typeId = Truncate(A);
        const glm::vec3 position = m_actor->gameObject->Position() + glm::vec3(0, 0, 1);
        const glm::quat rotation = m_actor->gameObject->Rotation();
        const auto summonFighter = [=, this] {
            DismissSummons();
            SummonFighter(typeId, level(), position, rotation);
        };
        ShowEffect(main, position, summonFighter, rotation);
    }
};
static const Registered<Skill_20> skill20(20);
