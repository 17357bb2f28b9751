#include "skills/HaloSkill.h"

// 吸魂: a little of what his friends' magic takes heals them.
class Skill_25 : public HaloSkill {
    void OnAddBuff(Fighter* fighter) override { fighter->attribute->mana_suckPercent += Bonus(); }
    void OnRemoveBuff(Fighter* fighter) override { fighter->attribute->mana_suckPercent -= Bonus(); }
    float Bonus() const { return ToPercent(LevelShare(10, A)); }
};
static const Registered<Skill_25> skill25(25);
