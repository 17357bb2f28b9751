#include "skills/BaseSkill.h"

// 擒贼擒王: hurts the enemy with the highest physical power and stuns him for 6 seconds.
class Skill_113 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(main, GetPowerfulEnmey(), [this](Fighter* enemy) {
            MagicalSkillHurtTarget(enemy, Level(A, B));
            StunTarget(enemy, 6);
        });
    }
};
static const Registered<Skill_113> skill113(113);
