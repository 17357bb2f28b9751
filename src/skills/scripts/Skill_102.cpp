#include "skills/BaseSkill.h"

// 封印: stops the enemy lord's mana regeneration for a while.
class Skill_102 : public BaseSkill {
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && IsEnemyManaHolderAlive(); }
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(main, GetEnemyLord(), [this](Fighter*) {
            const float seconds = B;
            FrozenEnemyMagic(seconds);
        });
    }
};
static const Registered<Skill_102> skill102(102);
