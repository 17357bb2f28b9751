#include "skills/BaseSkill.h"

// 迟滞冲波: a shock wave from the nearest enemy's position that hurts and slows enemies in its path.
class Skill_11 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        const Fighter* nearest = GetNearestEnemy();
        if (!IsTargetValid(nearest)) return;
        const auto strike = [this](Fighter* enemy) {
            const float seconds = C, slowFactor = D;
            MagicalSkillHurtTarget(enemy, Level(A, B), hit1);
            Slow(enemy, slowFactor, seconds);
        };
        LanuchShockWave(main, nearest->gameObject->Position(), m_actor->gameObject->Rotation(), strike);
    }
};
static const Registered<Skill_11> skill11(11, CastAnimaType::SpecialAnima);
