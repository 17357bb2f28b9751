#include "skills/LifestealSkill.h"

// 青龙夺珠: throws several pearls at the nearest enemy and heals the caster by a part of the damage.
class Skill_1003 : public LifestealSkill {
    Fighter* NextTarget() const override { return GetNearestEnemy(); }
    void ShowStrike(Fighter* target, TargetAction hit) override {
        FlyEffectToTarget(main, target, [this, hit = std::move(hit)](Fighter* enemy) {
            ShowEffect(hit1, enemy);
            hit(enemy);
        });
    }
};
static const Registered<Skill_1003> skill1003(1003, CastAnimaType::SpecialAnima);
