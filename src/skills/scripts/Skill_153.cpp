#include "skills/BaseSkill.h"

// 散法: hurts two ranged enemies and reduces their magical power to 1 for a while.
class Skill_153 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        for (Fighter* enemy : GetRandomFightersWithCount(2, GetAllEnemy(FighterAttackType::Range))) {
            MagicalSkillHurtTarget(enemy, Level(A, B), hit1);
            Weaken(enemy, FighterAttrEnum::Power_magical, enemy->attribute->power_magical - 1, seconds);
        }
    }
};
static const Registered<Skill_153> skill153(153);
