#include "skills/BaseSkill.h"

// 惊雷: hurts and stuns the enemy with the highest physical power. The stun is longer if the caster's bond with certain
// heroes is active.
class Skill_186 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int bond = Truncate(D);
        const float seconds = IsTargetHaveJiban(m_actor, bond) ? C + E : C;
        PointEffectAtTarget(main, GetPowerfulEnmey(), [=, this](Fighter* enemy) {
            MagicalSkillHurtTarget(enemy, Level(A, B));
            StunTarget(enemy, seconds);
        });
    }
};
static const Registered<Skill_186> skill186(186);
