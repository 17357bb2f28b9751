#include "skills/HaloSkill.h"

// 蚀法: an aura that lowers the magical armour of all enemies.
class Skill_67 : public HaloSkill {
    void SkillInit() override { actOnEnemy = true; }
    void OnAddBuff(Fighter* enemy) override {
        enemy->attribute->armor_magical -= Level(A, B);
        ShowBuffText(enemy, BuffTextType::DefenceDecrese);
    }
    void OnRemoveBuff(Fighter* enemy) override { enemy->attribute->armor_magical += Level(A, B); }
};
static const Registered<Skill_67> skill67(67);
