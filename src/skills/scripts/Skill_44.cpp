/*
 * Plays one effect on the caster and another at the chosen target, whose callback deals the damage
 * and then tries the freeze.
 */
#include "skills/lord/LordSkill.h"

// 朱雀焚天: hurts one enemy and may freeze him.
class Skill_44 : public LordPointSkill {
    void OnOutFromSpeciaScene() override {
        ShowEffect(hit3, m_actor);
        PointEffectAtTarget(hit1, pointTarget, [this](Fighter* target) {
            const float chance = C, resistance = D, seconds = E;
            MagicalSkillHurtTarget(target, Level(A, B));
            // The damage may have killed the target; resistance is rolled only after the chance
            // succeeds.
            if (IsTargetValid(target) && ProbabilityHappen(chance) &&
                LevelProbabilityHappen(target, resistance, BuffTextType::Immune))
                FrozenTarget(target, seconds, hit2);
        });
    }
};
static const Registered<Skill_44> skill44(44);
