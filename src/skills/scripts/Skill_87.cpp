#include "skills/BaseSkill.h"

// 夺魄: next to nothing is left of the strongest enemy magic for a while.
class Skill_87 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(hit1, GetAttrSortTarget(GetAllEnemy(), FighterAttrEnum::Power_magical, SortType::Max),
                            [this](Fighter* enemy) {
                                const float resistance = A, seconds = B;
                                if (!LevelProbabilityHappen(enemy, resistance)) {
                                    ShowBuffText(enemy, BuffTextType::Dodge);
                                    return;
                                }
                                const auto taken = static_cast<float>(enemy->attribute->power_magical - 1);
                                AddAttrBuffToTarget(enemy, FighterAttrEnum::Power_magical, ValueChangeMethod::Decrease,
                                                    taken, {}, seconds, BuffTextType::PowerDecrese);
                            });
    }
};
static const Registered<Skill_87> skill87(87);
