#include "skills/BaseSkill.h"

// 月华: moonbeams fall on enemies at random, and each heals him.
class Skill_32 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int beams = Truncate(C);
        Volley(beams, 0.2f, [this] {
            PointEffectAtTarget(hit1, GetRandomEnemy(), [this](Fighter* enemy) {
                const float healed = D;
                const int hurt = Level(A, B);
                MagicalSkillHurtTarget(enemy, hurt);
                DirectHealTarget(m_actor, Share(healed, hurt));
            });
        });
    }
};
static const Registered<Skill_32> skill32(32, CastAnimaType::SpecialAnima);
