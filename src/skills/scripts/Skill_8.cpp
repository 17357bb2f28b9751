#include "skills/lord/LordSkill.h"

// 点将: the player points at an enemy, and a flying sword follows. Who is asked a second time, or waits too long, takes
// the nearest. Cast against the player, it lets him choose who of his own is struck.
class Skill_8 : public LordPointSkill {
    bool AsksPlayer() const override { return true; }
    void SkillInit() override { autoChooseTime = 3; }
    bool StartAct() override {
        if (!interlude.IsChoosing()) return LordPointSkill::StartAct();
        OnChooseTarget(GetNearestEnemy());
        return true;
    }
    void AutoCast() override { pointTarget = GetNearestEnemy(); }
    void StartCast() override {
        if (IsTargetValid(pointTarget)) {
            LookAtTarget(pointTarget);
            CastUsually();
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
