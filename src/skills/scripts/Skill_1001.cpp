#include "skills/BaseSkill.h"

// 白虎裂风: hits all enemies with physical damage.
class Skill_1001 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        Blast(m_actor, UnlimitedRadius, [this](Fighter* enemy) { PhysicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_1001> skill1001(1001, CastAnimaType::SpecialAnima);
