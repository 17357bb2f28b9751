#include "skills/BaseSkill.h"

// 夺魄: reduces the highest magical power among the enemies to 1 for a while, unless that enemy resists.
class Skill_87 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Fighter* strongest = GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::Power_magical, SortType::Max);
        PointEffectAtTarget(hit1, strongest, [this](Fighter* enemy) {
            const float resistance = A, seconds = B;
            if (LevelProbabilityHappen(enemy, resistance, BuffTextType::Dodge))
                Weaken(enemy, FighterAttrEnum::Power_magical, enemy->attribute->power_magical - 1, seconds);
        });
    }
};
static const Registered<Skill_87> skill87(87);
