/*
 * One search of both sides finds everyone in the radius, and IsEnemy then decides between damage
 * and healing. The search runs in the effect's callback, so it takes the fighters as they stand at
 * that moment.
 */
#include "skills/BaseSkill.h"

// 阴阳调和: heals friends and hurts enemies around the caster.
class Skill_77 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const float radius = G;
        ShowAreaEffect(m_actor->gameObject->Position(), radius, [this, radius] {
            const float percent = F;
            for (Fighter* each : GetTargetSurround(BattleSide::All, radius)) {
                if (IsEnemy(each)) {
                    MagicalSkillHurtTarget(each, Level(A, B));
                } else {
                    SkillHealTarget(each, percent, Level(D, E));
                }
            }
        });
    }
};
static const Registered<Skill_77> skill77(77);
