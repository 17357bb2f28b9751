#pragma once
#include "skills/BaseSkill.h"

// Heals the weakest friend by A, plus B per skill level, plus the fraction C of the healer's magical power. A, B and C
// are values of the skill's table row.
class HealSkill : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(hit1, GetWeakestFriend(), [this](Fighter* wounded) {
            const float percent = C;
            SkillHealTarget(wounded, percent, Level(A, B));
        });
    }
};

// Heals a fighter every second for C seconds, by A, plus B per skill level, plus the fraction D of the healer's magical
// power. A to D are values of the skill's table row.
class HealOverTimeSkill : public BaseSkill {
protected:
    void Soothe(Fighter* wounded) {
        PointEffectAtTarget(main, wounded, [this](Fighter* soothed) {
            const float seconds = C;
            AddIntervalBuffToTarget(soothed, 1, hit1, seconds, [this](Fighter* healed) {
                const float percent = D;
                SkillHealTarget(healed, percent, Level(A, B));
            });
        });
    }
};
