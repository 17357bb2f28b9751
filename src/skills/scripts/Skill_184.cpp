#include "skills/HaloSkill.h"

// 稳如泰山: an aura that raises the stun resistance of all friends, even more if the caster's bond with certain heroes
// is active.
class Skill_184 : public AttrHalo<&FighterBattleAttribute::ImmuneStunProb> {
    float Bonus() const override {
        const float chanceDecreasePerLevel = B;
        const int bond = Truncate(C);
        return LevelProbability(m_actor, m_actor->IsJiBanActive(bond) ? A + D : A, chanceDecreasePerLevel);
    }
};
static const Registered<Skill_184> skill184(184);
