#include "skills/HaloSkill.h"

// 暖炉: an aura that shortens the time for which friends are frozen, even more if the caster's bond with certain heroes
// is active.
class Skill_180 : public AttrHalo<&FighterBattleAttribute::MinusFrozenTime> {
    float Bonus() const override {
        const int bond = Truncate(C);
        return AttrHalo::Bonus() + (m_actor->IsJiBanActive(bond) ? D : 0);
    }
};
static const Registered<Skill_180> skill180(180);
