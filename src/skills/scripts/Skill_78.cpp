#include "skills/BaseSkill.h"

// 遗志: heals all friends when the caster dies.
class Skill_78 : public BaseSkill {
    void SkillInit() override { ListenToOwner(CustomEventType::Fighter_dead, &Skill_78::OnOwnDeath); }
    void OnOwnDeath() {
        const float percent = C;
        for (Fighter* ally : GetAllFriend()) SkillHealTarget(ally, percent, Level(A, B));
    }
};
static const Registered<Skill_78> skill78(78, CastAnimaType::SpecialAnima);
