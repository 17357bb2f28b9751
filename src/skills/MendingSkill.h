#pragma once
#include "skills/BaseSkill.h"

// Heals the most wounded friend: by Level(A, B), and by the share C of the healer's own magic.
class MendingSkill : public BaseSkill {
    void OnCastAnimaLanuch() override {
        PointEffectAtTarget(hit1, GetWeakestFriend(), [this](Fighter* wounded) {
            const float percent = C;
            SkillHealTarget(wounded, percent, Level(A, B));
        });
    }
};

// Heals whom the script names, second by second for C seconds: by Level(A, B), and by the share D of the healer's own
// magic.
class SoothingSkill : public BaseSkill {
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
