#include "skills/SustainedSkill.h"

// 玄武沉渊: slows all enemies while the lord is transformed into his beast.
class Skill_95 : public SustainedSkill {
    void OnCastBegin() override {
        for (Fighter* enemy : slowedEnemies = GetAllEnemy()) {
            if (!IsTargetValid(enemy)) continue;
            SlowDownTarget(enemy, LevelFraction(A, B));
            ShowBuffText(enemy, BuffTextType::SlowDown);
        }
    }
    void Deactive() override {
        for (Fighter* enemy : std::exchange(slowedEnemies, {})) SlowDownTarget(enemy, 0);
    }

    FighterList slowedEnemies;
};
static const Registered<Skill_95> skill95(95, CastAnimaType::SpecialAnima);
