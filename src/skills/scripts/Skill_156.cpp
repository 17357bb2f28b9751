#include "skills/BaseSkill.h"

// 夜袭: hurts and silences the enemy with the highest magical power.
class Skill_156 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        Fighter* mage = GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::Power_magical, SortType::Max);
        PhysicalSkillHurtTarget(mage, Level(A, B), hit1);
        Silence(mage, seconds, hit2);
    }
};
static const Registered<Skill_156> skill156(156);
