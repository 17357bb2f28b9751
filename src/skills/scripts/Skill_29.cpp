#include "skills/BaseSkill.h"

// 瘟毒: poisons the nearest enemy, whom nothing heals meanwhile.
class Skill_29 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float resistance = A, seconds = D;
        Fighter* enemy = GetNearestEnemy();
        if (!IsTargetValid(enemy) || !LevelProbabilityHappen(enemy, resistance)) return;
        AddIntervalBuffToTarget(enemy, 1, main, seconds,
                                [this](Fighter* poisoned) { DebuffHurtTarget(poisoned, Level(B, C)); });
        AddAttrBuffToTarget(enemy, FighterAttrEnum::HealMulty, ValueChangeMethod::Decrease, 10, {}, seconds);
    }
};
static const Registered<Skill_29> skill29(29);
