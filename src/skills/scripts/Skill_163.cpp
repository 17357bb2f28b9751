/*
 * Each cast is a single blast centred on the caster, without a radius limit.
 */
#include "skills/BaseSkill.h"

// 狂刃乱舞: hits all enemies.
class Skill_163 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(m_actor, UnlimitedRadius, [this](Fighter* enemy) { PhysicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_163> skill163(163, CastAnimaType::NormalAnima2);
