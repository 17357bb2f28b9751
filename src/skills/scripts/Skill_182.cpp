#include "skills/BaseSkill.h"

// 辕门射戟: hurts all enemies and reduces their physical armour to 0 for a while, unless they resist.
class Skill_182 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(GetFarthestEnemy(), UnlimitedRadius, [this](Fighter* enemy) {
            const float resistance = C, seconds = D;
            PhysicalSkillHurtTarget(enemy, Level(A, B));
            if (!LevelProbabilityHappen(enemy, resistance)) return;
            Weaken(enemy, FighterAttrEnum::Armor_physical, enemy->attribute->armor_physical, seconds);
        });
    }
};
static const Registered<Skill_182> skill182(182);
