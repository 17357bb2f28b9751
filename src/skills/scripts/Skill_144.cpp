#include "skills/BaseSkill.h"

// 攻其不备: the caster's normal attacks may silence their target.
class Skill_144 : public BaseSkill {
    void SkillInit() override {
        ShowMainOnceFighting();
        ListenToOwner(CustomEventType::Fighter_normal_attack, &Skill_144::OnStrike);
    }
    void OnStrike(Fighter* target) {
        const float chance = A, seconds = B;
        if (ProbabilityHappen(chance)) Silence(target, seconds);
    }
};
static const Registered<Skill_144> skill144(144);
