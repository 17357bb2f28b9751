#pragma once
#include "skills/BaseSkill.h"

// Strikes C enemies one after the other and heals the caster by the fraction D of each hit.
class LifestealSkill : public BaseSkill {
protected:
    virtual Fighter* NextTarget() const = 0;

private:
    void OnCastBegin() override {
        StopVolley();  // left over from the previous cast
        BaseSkill::OnCastBegin();
    }
    void OnCastAnimaLanuch() override {
        const int strikes = Truncate(C);
        Volley(strikes, 0.2f, [this] {
            PointEffectAtTarget(hit1, NextTarget(), [this](Fighter* enemy) {
                const float healed = D;
                const int hurt = Level(A, B);
                MagicalSkillHurtTarget(enemy, hurt);
                DirectHealTarget(m_actor, Share(healed, hurt));
            });
        });
    }
};
