#include "skills/lord/LordSkill.h"

// 点将: a flying sword hits the enemy that the player taps. A second press of the button or a timeout picks the nearest
// enemy. An enemy's sword hits the nearest fighter, without a choice.
class Skill_8 : public LordPointSkill {
    void SkillInit() override { autoChooseTime = 3; }
    bool StartAct() override {
        if (!cutIn.IsChoosingTarget()) return LordPointSkill::StartAct();
        OnChooseTarget(GetNearestEnemy());
        return true;
    }
    void Active() override {
        if (m_actor->IsOnUserSide()) return LordPointSkill::Active();
        AutoCast();
        LookAtTarget(pointTarget);
        BaseSkill::Active();  // NOLINT(bugprone-parent-virtual-call): skips the choice of a target
    }
    void AutoCast() override { pointTarget = GetNearestEnemy(); }
    Fighter* ExpectedTarget() const override { return GetNearestEnemy(); }
    void StartCast() override {
        if (IsTargetValid(pointTarget)) {
            LookAtTarget(pointTarget);
            CastWithoutCutIn();
        } else {
            StopAct();
            SearchNewTarget();
        }
    }
    void OnCastAnimaLanuch() override {
        FlyEffectToTarget(main, pointTarget,
                          [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
    }
};
static const Registered<Skill_8> skill8(8, CastAnimaType::SpecialAnima);
