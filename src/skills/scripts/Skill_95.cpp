/*
 * The cast slows the enemies who are valid at that moment, and Deactive undoes it for exactly
 * those, with the opposite flag. It empties the list as it does so, so a second call restores
 * nobody twice.
 */
#include "skills/SustainedSkill.h"

// 玄武沉渊: slows all enemies while the lord is transformed into his beast.
class Skill_95 : public SustainedSkill {
    void OnCastBegin() override {
        for (Fighter* enemy : GetAllEnemy()) {
            if (!IsTargetValid(enemy)) continue;
            SlowDownTarget(enemy, LevelFraction(A, B), true);
            slowedEnemies.push_back(enemy);
            ShowBuffText(enemy, BuffTextType::SlowDown);
        }
    }
    void Deactive() override {
        for (Fighter* enemy : std::exchange(slowedEnemies, {})) SlowDownTarget(enemy, LevelFraction(A, B), false);
    }

    FighterList slowedEnemies;
};
static const Registered<Skill_95> skill95(95, CastAnimaType::SpecialAnima);
