#include "skills/BaseSkill.h"

// 卸甲: takes a share of the physical resistance from the enemy with the most health, for a while.
class Skill_80 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(
            main, GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::MaxHp, SortType::Max), [this](Fighter* enemy) {
                const float share = ToPercent(LevelShare(A, B)), seconds = C;
                const auto resistance = static_cast<float>(enemy->attribute->resisitance_physical);
                AddAttrBuffToTarget(enemy, FighterAttrEnum::Resistance_physical, ValueChangeMethod::Decrease,
                                    share * resistance, {}, seconds, BuffTextType::DefenceDecrese);
            });
    }
};
static const Registered<Skill_80> skill80(80);
