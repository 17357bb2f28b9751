#include "skills/BaseSkill.h"

// 八阵寒风: freezes the enemies around the nearest one unless they resist.
class Skill_7 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float seconds = A, resistance = B, radius = C;
        Blast(GetNearestEnemy(), radius, [=, this](Fighter* enemy) {
            if (LevelProbabilityHappen(enemy, resistance)) FrozenTarget(enemy, seconds, hit1);
        });
    }
};
static const Registered<Skill_7> skill7(7, CastAnimaType::SpecialAnima);
