#include "skills/BaseSkill.h"

// 白马义从: summons two riders on both sides of the farthest enemy. They stay until the next cast or the end of the
// stage.
class Skill_82 : public BaseSkill {
    void OnCastBegin() override {
        DismissSummons();
        ShowEffect(main, m_actor);
    }
    void OnCastAnimaLanuch() override {
        DismissSummons();
        const Fighter* farthest = GetFarthestEnemy();
        if (!IsTargetValid(farthest)) return;
        for (const float side : {1.0f, -1.0f}) {
            const glm::vec3 position = farthest->gameObject->Position() + glm::vec3(3 * side, 0, 0);
            const glm::quat rotation = glm::angleAxis(glm::radians(-90 * side), glm::vec3(0, 1, 0));
            const int typeId = Truncate(A);
            const auto summonRider = [=, this] {
                SummonFighter(typeId, m_actor->attribute->level, position, rotation);
            };
            ShowEffect(main, position, summonRider, rotation);
        }
    }
};
static const Registered<Skill_82> skill82(82, CastAnimaType::SpecialAnima);
