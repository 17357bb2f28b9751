#include "skills/BaseSkill.h"

// 空城计: silences the enemies around the nearest one unless they resist.
class Skill_63 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float radius = B;
        Blast(GetNearestEnemy(), radius, [this](Fighter* enemy) {
            const float resistance = A, seconds = D;
            if (LevelProbabilityHappen(enemy, resistance)) Silence(enemy, seconds, hit1);
        });
    }
};
static const Registered<Skill_63> skill63(63);
