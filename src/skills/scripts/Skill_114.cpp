/*
 * Keeps an effect at the caster's hit point during the cast; at launch the damage lands together
 * with each beam, without a flight to wait for.
 */
#include "skills/BaseSkill.h"

// 万箭齐发: a beam of light hits each enemy.
class Skill_114 : public BaseSkill {
    void OnCastBegin() override { KeepWhileCasting(ShowEffect(cast, m_actor->hitPoint())); }
    void OnCastAnimaLanuch() override {
        for (Fighter* enemy : GetAllEnemy()) {
            ShowBeam(main, m_actor->hitPoint(), enemy->hitPoint());
            MagicalSkillHurtTarget(enemy, Level(A, B));
        }
    }
};
static const Registered<Skill_114> skill114(114, CastAnimaType::SpecialAnima);
