/*
 * The guard is set up once, at the first Stage_Start, and from then on each hurt event of the lord
 * is split between him and the caster.
 */
#include "skills/BaseSkill.h"

// 舍身护主: the caster takes a part of the damage in place of his lord.
class Skill_90 : public BaseSkill {
    void SkillInit() override {
        Listen(CustomEventType::Stage_Start, &Skill_90::StartGuardingLord);
        Listen(CustomEventType::Fighter_underhurt, &Skill_90::OnHurt);
    }
    void StartGuardingLord() {
        if (!std::exchange(isFirstStage, false)) return;
        Fighter* lord = GetFriendLord();
        // A caster who is the lord himself guards nobody.
        if (!Exists(lord) || lord == m_actor) return;
        guardedLord = lord;
        KeepWhileAlive(ShowEffect(main, lord));
    }
    void OnHurt(HurtEventBody& hurt) {
        if (!guardedLord || hurt.dispather() != guardedLord) return;
        // If the share of a 200 hit is 60, the event keeps 140.
        const int takenDamage = Share(LevelFraction(A, B), hurt.hurtNum);
        hurt.hurtNum -= takenDamage;
        DebuffHurtTarget(m_actor, takenDamage);
    }

    bool isFirstStage = true;
    Fighter* guardedLord = nullptr;
};
static const Registered<Skill_90> skill90(90, CastAnimaType::SpecialAnima);
