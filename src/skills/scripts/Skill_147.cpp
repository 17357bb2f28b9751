#include "skills/HaloSkill.h"

// 兵临城下: an aura that lowers the physical and magical armour of all enemies.
class Skill_147 : public HaloSkill {
    void SkillInit() override { actOnEnemy = true; }
    void OnAddBuff(Fighter* enemy) override {
        enemy->attribute->armor_physical -= Level(A, B);
        enemy->attribute->armor_magical -= Level(C, D);
        ShowBuffText(enemy, BuffTextType::DefenceDecrese);
    }
    void OnRemoveBuff(Fighter* enemy) override {
        enemy->attribute->armor_physical += Level(A, B);
        enemy->attribute->armor_magical += Level(C, D);
    }
};
static const Registered<Skill_147> skill147(147);
