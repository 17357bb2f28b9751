#include "skills/BaseSkill.h"

// 青龙夺珠: one pearl after the other strikes the nearest enemy and heals the dragon.
class Skill_1003 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int moonCnt = Truncate(C);
        Volley(moonCnt, 0.2f, [this] {
            PointEffectAtTarget(hit1, GetNearestEnemy(), [this](Fighter* enemy) {
                const float healed = D;
                const int hurt = Level(A, B);
                MagicalSkillHurtTarget(enemy, hurt);
                DirectHealTarget(m_actor, Share(healed, hurt));
            });
        });
    }
};
static const Registered<Skill_1003> skill1003(1003, CastAnimaType::SpecialAnima);
