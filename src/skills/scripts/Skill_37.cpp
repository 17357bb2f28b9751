#include "skills/BaseSkill.h"

// 掌心雷: lightning strikes the caster's current target.
class Skill_37 : public BaseSkill {
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && IsActorTargetInReach(); }
    void OnCastAnimaLanuch() override { MagicalSkillHurtTarget(m_actor->target, Level(A, B), main); }
};
static const Registered<Skill_37> skill37(37);
