#include "skills/BaseSkill.h"

// 五雷正法: lightning strikes enemies at random, five times with his bond, else three times.
class Skill_187 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const int bond = Truncate(C);
        Volley(IsTargetHaveJiban(m_actor, bond) ? 5 : 3, 0.1f, [this] {
            PointEffectAtTarget(main, GetRandomEnemy(),
                                [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
        });
    }
};
static const Registered<Skill_187> skill187(187, CastAnimaType::NormalAnima2);
