#include "skills/BaseSkill.h"

// 乘人之危: hurts the weakest enemy. If he has changed sides before the hit, it heals him instead.
class Skill_115 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(hit1, GetWeakestEnmey(), [this](Fighter* target) {
            if (IsEnemy(target)) {
                MagicalSkillHurtTarget(target, Level(A, B));
            } else {
                SkillHealTarget(target, 0, Level(A, B));
            }
        });
    }
};
static const Registered<Skill_115> skill115(115, CastAnimaType::NormalAnima2);
