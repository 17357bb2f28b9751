#pragma once
#include "skills/BaseSkill.h"

// Lightning strikes random enemies one after the other.
class LightningSkill : public BaseSkill {
protected:
    void StrikeRandomEnemies(int strikeCount) {
        StartVolley(strikeCount, 0.1f, [this] {
            PointEffectAtTarget(main, GetRandomEnemy(),
                                [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
        });
    }
};
