/*
 * Shows one effect on the caster, then taunts each enemy directly, without damage.
 */
#include "skills/BaseSkill.h"

// 叫阵: taunts all enemies.
class Skill_51 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        ShowEffect(main, m_actor);
        for (Fighter* enemy : GetAllEnemy()) TauntTarget(enemy);
    }
};
static const Registered<Skill_51> skill51(51);
