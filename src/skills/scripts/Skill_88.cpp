#include "skills/HaloSkill.h"

// 断粮: an aura that reduces all healing of the enemies.
class Skill_88 : public HaloSkill {
    void SkillInit() override { actOnEnemy = true; }
    void OnAddBuff(Fighter* enemy) override { enemy->attribute->healMulty -= ToPercent(LevelFraction(A, B)); }
    void OnRemoveBuff(Fighter* enemy) override { enemy->attribute->healMulty += ToPercent(LevelFraction(A, B)); }
};
static const Registered<Skill_88> skill88(88);
