#include "skills/BaseSkill.h"

// 卸甲: lowers the physical resistance of the enemy with the highest maximum health for a while.
class Skill_80 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Fighter* sturdiest = GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::MaxHp, SortType::Max);
        PointEffectAtTarget(main, sturdiest, [this](Fighter* enemy) {
            const float resistanceReduction = ToPercent(LevelFraction(A, B)), seconds = C;
            const auto resistance = static_cast<float>(enemy->attribute->resisitance_physical);
            Weaken(enemy, FighterAttrEnum::Resistance_physical, Truncate(resistanceReduction * resistance), seconds);
        });
    }
};
static const Registered<Skill_80> skill80(80);
