#include "skills/BaseSkill.h"

// 冰封千里: hurts all enemies and freezes each with a given chance, or always if the caster's bond with certain heroes
// is active.
class Skill_89 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(m_actor, UnlimitedRadius, [this](Fighter* enemy) {
            const float seconds = C, chance = D;
            const int bond = Truncate(E);
            PhysicalSkillHurtTarget(enemy, Level(A, B), hit1);
            if (IsTargetHaveJiban(m_actor, bond) || ProbabilityHappen(chance)) FrozenTarget(enemy, seconds, hit2);
        });
    }
};
static const Registered<Skill_89> skill89(89, CastAnimaType::SpecialAnima);
