#pragma once
#include "skills/BaseSkill.h"

// Heals the weakest friend by A, plus B per skill level, plus the fraction C of the healer's magical power. A, B and C
// are values of the skill's table row.
class HealSkill : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(hit1, GetWeakestFriend(), [this](Fighter* target) {
            const float percent = C;
            SkillHealTarget(target, percent, Level(A, B));
        });
    }
};

// Heals a fighter every second for C seconds, by A, plus B per skill level, plus the fraction D of the healer's magical
// power. A to D are values of the skill's table row.
class HealOverTimeSkill : public BaseSkill {
protected:
    void HealOverTime(Fighter* injuredFriend) {
        PointEffectAtTarget(main, injuredFriend, [this](Fighter* target) {
            const float seconds = C;
            AddIntervalBuffToTarget(target, 1, hit1, seconds, [this](Fighter* healedFriend) {
                const float percent = D;
                SkillHealTarget(healedFriend, percent, Level(A, B));
            });
        });
    }
};
