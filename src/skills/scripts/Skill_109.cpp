#include "skills/BaseSkill.h"

// 缴械: hurts all enemies and reduces the physical power of some to 0 for 5 seconds.
class Skill_109 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(GetFarthestEnemy(), UnlimitedRadius, [this](Fighter* enemy) {
            MagicalSkillHurtTarget(enemy, Level(A, B));
            if (!ProbabilityHappen(0.4f)) return;
            Weaken(enemy, FighterAttrEnum::Power_physical, enemy->attribute->power_physical, 5);
        });
    }
};
static const Registered<Skill_109> skill109(109, CastAnimaType::SpecialAnima);
