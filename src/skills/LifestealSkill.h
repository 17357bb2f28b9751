#pragma once
#include "skills/BaseSkill.h"

// Strikes several enemies one after the other and heals the caster by a fraction of each hit's damage. The number of
// strikes C and the fraction D are values of the skill's table row.
class LifestealSkill : public BaseSkill {
protected:
    virtual Fighter* NextTarget() const = 0;
    // Shows a strike and calls hit when it reaches the target.
    virtual void ShowStrike(Fighter* target, TargetAction hit) { PointEffectAtTarget(hit1, target, std::move(hit)); }

private:
    void OnCastBegin() override {
        StopVolley();  // a volley of the previous cast may still be running
        BaseSkill::OnCastBegin();
    }
    void OnCastAnimaLanuch() override {
        const int strikes = Truncate(C);
        StartVolley(strikes, 0.2f, [this] {
            ShowStrike(NextTarget(), [this](Fighter* enemy) {
                const float lifestealFraction = D;
                const int hurt = Level(A, B);
                MagicalSkillHurtTarget(enemy, hurt);
                DirectHealTarget(m_actor, Share(lifestealFraction, hurt));
            });
        });
    }
};
