/*
 * Each cast picks one enemy, and he is frozen only if the roll against his resistance succeeds.
 */
#include "skills/BaseSkill.h"

// 画地为牢: immobilises a random enemy unless he resists.
class Skill_14 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float resistance = A, seconds = B;
        Fighter* enemy = GetRandomEnemy();
        if (!IsTargetValid(enemy) || !LevelProbabilityHappen(enemy, resistance)) return;
        // The text depends on FrozenTarget's result, so a refused freeze shows nothing.
        if (FrozenTarget(enemy, seconds, main)) ShowBuffText(enemy, BuffTextType::Prison);
    }
};
static const Registered<Skill_14> skill14(14, CastAnimaType::NormalAnima2);
