#include "skills/BaseSkill.h"

// 落凤: hurts all enemies and stuns each with a given chance, or always if the caster's bond with certain heroes is
// active.
class Skill_55 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(GetNearestEnemy(), UnlimitedRadius, [this](Fighter* enemy) {
            const float seconds = C, chance = D;
            const int bond = Truncate(E);
            MagicalSkillHurtTarget(enemy, Level(A, B));
            if (IsTargetHaveJiban(m_actor, bond) || ProbabilityHappen(chance)) StunTarget(enemy, seconds);
        });
    }
};
static const Registered<Skill_55> skill55(55, CastAnimaType::SpecialAnima);
