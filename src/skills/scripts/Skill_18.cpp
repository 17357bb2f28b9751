/*
 * Blasts outward from the nearest enemy with unlimited radius; an enemy caught in it takes magic
 * damage first, then a timed slow sized by the level gap.
 */
#include "skills/BaseSkill.h"

// 鹰视狼顾: hurts and slows all enemies; the lower an enemy's level, the stronger the slow.
class Skill_18 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(GetNearestEnemy(), UnlimitedRadius, [this](Fighter* enemy) {
            const float seconds = C;
            MagicalSkillHurtTarget(enemy, Level(A, B), hit1);
            // Caster level 50 against enemy level 60 gives 10%. The slow is 0 from 20 levels above
            // the caster.
            const int percent = std::clamp(m_actor->attribute->level + 20 - enemy->attribute->level, 0, 100);
            const float slowFactor = static_cast<float>(percent) / 100;
            AddBaseBuffToTarget(
                enemy, {}, seconds, [slowFactor](Fighter* slowed) { SlowDownTarget(slowed, slowFactor, true); },
                [slowFactor](Fighter* slowed) { SlowDownTarget(slowed, slowFactor, false); });
        });
    }
};
static const Registered<Skill_18> skill18(18, CastAnimaType::SpecialAnima);
