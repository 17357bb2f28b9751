#include "skills/BaseSkill.h"

// 瘟毒: poisons the nearest enemy unless he resists; he can't be healed until the poison ends.
class Skill_29 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float resistance = A, seconds = D;
        Fighter* enemy = GetNearestEnemy();
        if (!IsTargetValid(enemy) || !LevelProbabilityHappen(enemy, resistance)) return;
        HurtEachSecond(enemy, Level(B, C), seconds, main);
        AddAttrBuffToTarget(enemy, FighterAttrEnum::HealMulty, ValueChangeMethod::Decrease, 10, {}, seconds);
    }
};
static const Registered<Skill_29> skill29(29);
