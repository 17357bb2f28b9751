#include "skills/BaseSkill.h"

// 惊雷: a thunderbolt strikes the enemy with the strongest arm and stuns him, for longer with his bond.
class Skill_186 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(main, GetPowerfulEnmey(), [this](Fighter* enemy) {
            const int bond = Truncate(D);
            MagicalSkillHurtTarget(enemy, Level(A, B));
            StunTarget(enemy, IsTargetHaveJiban(m_actor, bond) ? C + E : C);
        });
    }
};
static const Registered<Skill_186> skill186(186);
