/*
 * Sends a separate projectile at each chosen enemy; its callback deals the damage first and then
 * stuns, so each enemy is handled independently.
 */
#include "skills/BaseSkill.h"

// 双飞弩: shoots two random enemies and stuns them.
class Skill_40 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        for (Fighter* each : GetRandomEnemyWithCount(2)) {
            FlyEffectToTarget(main, each, [this](Fighter* enemy) {
                const float seconds = C;
                PhysicalSkillHurtTarget(enemy, Level(A, B), hit1);
                StunTarget(enemy, seconds);
            });
        }
    }
};
static const Registered<Skill_40> skill40(40);
