#include "skills/BaseSkill.h"

// 乘人之危: strikes the most wounded enemy. If he has changed sides by then, it heals him.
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
