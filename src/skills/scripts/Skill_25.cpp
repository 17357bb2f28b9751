#include "skills/HaloSkill.h"

// 吸魂: an aura that heals friends by a part of the magic damage that they deal.
class Skill_25 : public AttrHalo<&FighterBattleAttribute::mana_suckPercent> {
    float Bonus() const override { return ToPercent(LevelFraction(10, A)); }
};
static const Registered<Skill_25> skill25(25);
