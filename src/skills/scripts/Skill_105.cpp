#include "skills/BaseSkill.h"

// 死咒: when the caster dies, a random enemy dies three seconds later unless he resists.
class Skill_105 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_deadAnimaEnd, &Skill_105::ApplyCurse); }
    void ApplyCurse() {
        const float resistance = A;
        Fighter* enemy = GetRandomEnemy();
        if (!IsTargetValid(enemy) || !LevelProbabilityHappen(enemy, resistance)) return;
        const int hurt = enemy->attribute->maxHp + 1;
        AddIntervalBuffToTarget(enemy, 3, main, 3.1f,
                                [hurt](Fighter* cursed) { cursed->BeenDebuffHurt(hurt, nullptr); });
    }
};
static const Registered<Skill_105> skill105(105, CastAnimaType::SpecialAnima);
