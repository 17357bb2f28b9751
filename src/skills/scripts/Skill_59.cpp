#include "skills/BaseSkill.h"

// 断法刀: hits the current target and lowers his magical power for a while.
class Skill_59 : public BaseSkill {
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && IsActorTargetInReach(); }
    void OnCastBegin() override { ShowEffect(main, m_actor); }
    void OnCastAnimaLanuch() override {
        const float seconds = E;
        PhysicalSkillHurtTarget(m_actor->target, Level(A, B));
        Weaken(m_actor->target, FighterAttrEnum::Power_magical, Level(C, D), seconds, hit1);
    }
};
static const Registered<Skill_59> skill59(59, CastAnimaType::NormalAnima2);
