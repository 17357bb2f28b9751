#include "skills/BaseSkill.h"

// 冰羽箭: makes the caster shoot arrows of ice, which may freeze the target.
class Skill_138 : public BaseSkill {
    void SkillInit() override {
        m_actor->attribute->projectileTypeID = Truncate(A);
        ListenToOwner(CustomEventType::Fighter_normal_attack, &Skill_138::OnStrike);
    }
    void OnStrike(Fighter* target) {
        const float chance = B, seconds = C;
        if (ProbabilityHappen(chance)) FrozenTarget(target, seconds, main);
    }
};
static const Registered<Skill_138> skill138(138);
