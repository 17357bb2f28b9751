#include "skills/BaseSkill.h"

// 惊雷: a thunderbolt strikes the enemy with the strongest arm and stuns him, for longer with his bond.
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
