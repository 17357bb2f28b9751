#include "skills/BaseSkill.h"

// 舍身护主: the caster takes a part of the damage in place of his lord.
class Skill_90 : public BaseSkill {
    void SkillInit() override {
        Listen(CustomEventType::Stage_Start, &Skill_90::Guard);
        Listen(CustomEventType::Fighter_underhurt, &Skill_90::OnHurt);
    }
    void Guard() {
        if (!std::exchange(isFirstStage, false)) return;
        Fighter* lord = GetFriendLord();
        if (!Exists(lord) || lord == m_actor) return;
        guarded = lord;
        KeepWhileAlive(ShowEffect(main, lord));
    }
    void OnHurt(HurtEventBody& hurt) {
        if (!guarded || hurt.dispather() != guarded) return;
        const int part = Share(LevelShare(A, B), hurt.hurtNum);
        hurt.hurtNum -= part;
        DebuffHurtTarget(m_actor, part);
    }

    bool isFirstStage = true;
    Fighter* guarded = nullptr;
};
static const Registered<Skill_90> skill90(90, CastAnimaType::SpecialAnima);
