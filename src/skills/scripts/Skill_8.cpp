#include "skills/lord/LordSkill.h"

// 点将: a flying sword hits the enemy that the player taps. A second press of the button or a timeout picks the nearest
// enemy. When an enemy casts it, the player chooses which of his own fighters is hit.
class Skill_8 : public LordPointSkill {
    bool LetsPlayerChooseTarget() const override { return true; }
    void SkillInit() override { autoChooseTime = 3; }
    bool StartAct() override {
        if (!cutIn.IsChoosingTarget()) return LordPointSkill::StartAct();
        OnChooseTarget(GetNearestEnemy());
        return true;
    }
    void AutoCast() override { pointTarget = GetNearestEnemy(); }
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
