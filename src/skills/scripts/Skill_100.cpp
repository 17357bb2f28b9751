/*
 * Fixes the centre of the blast when the cast animation starts and rolls for each enemy's silence
 * at launch.
 */
#include "skills/BaseSkill.h"

// 禁言令: silences all enemies for a while, unless they resist.
class Skill_100 : public BaseSkill {
    void OnCastAnimaStart() override {
        const Fighter* nearest = GetNearestEnemy();
        // Stored as a position, so the enemy may move or die before launch; without a valid enemy
        // the caster's own place serves.
        blastCenter = (IsTargetValid(nearest) ? nearest : m_actor)->gameObject->Position();
    }
    void OnCastAnimaLanuch() override {
        Blast(blastCenter, UnlimitedRadius, [this](Fighter* enemy) {
            const float resistance = A, seconds = B;
            if (LevelProbabilityHappen(enemy, resistance, BuffTextType::Dodge)) Silence(enemy, seconds, hit1);
        });
    }

    glm::vec3 blastCenter{0};
};
static const Registered<Skill_100> skill100(100, CastAnimaType::SpecialAnima);
