#include "skills/BaseSkill.h"

// 辕门射戟: strikes all enemies and takes their whole armour for a while. Who stands above him may keep his.
class Skill_182 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(GetFarthestEnemy(), Everywhere, [this](Fighter* enemy) {
            const float resistance = C, seconds = D;
            PhysicalSkillHurtTarget(enemy, Level(A, B));
            if (!LevelProbabilityHappen(enemy, resistance)) return;
            Weaken(enemy, FighterAttrEnum::Armor_physical, enemy->attribute->armor_physical, seconds);
        });
    }
};
static const Registered<Skill_182> skill182(182);
