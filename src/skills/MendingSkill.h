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
