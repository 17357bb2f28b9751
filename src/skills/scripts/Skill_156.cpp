#include "skills/BaseSkill.h"

// 夜袭: strikes the enemy with the strongest magic and silences him.
class Skill_156 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = C;
        Fighter* mage = GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::Power_magical, SortType::Max);
        PhysicalSkillHurtTarget(mage, Level(A, B), hit1);
        Silence(mage, seconds, hit2);
    }
};
static const Registered<Skill_156> skill156(156);
