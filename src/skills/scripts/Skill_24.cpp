/*
 * Picks one target per cast, then throws one blade per LanuchMissile call. The call that throws
 * the last blade, or finds the target invalid, ends the cast itself.
 */
#include "skills/BaseSkill.h"

// 连环飞刃: throws several blades at one random enemy. The cast lasts until all are thrown.
class Skill_24 : public BaseSkill {
    void OnCastAnimaLanuch() override {
        leftMissile = Truncate(C);
        target = GetRandomEnemy();
        KeepWhileCasting(ShowEffect(hit2, m_actor->hitPoint()));
    }
    void LanuchMissile() override {
        const bool hasTarget = leftMissile > 0 && IsTargetValid(target);
        if (hasTarget) {
            LookAtTarget(target);
            FlyEffectToTarget(main, target,
                              [this](Fighter* enemy) { MagicalSkillHurtTarget(enemy, Level(A, B), hit1); });
            --leftMissile;
        }
        if (!hasTarget || leftMissile == 0) StopCastAnima();
    }
    // Left empty because LanuchMissile decides when the cast stops, not the end of the animation.
    void OnCastAnimaEnd() override {}

    int leftMissile = 0;
    Fighter* target = nullptr;
};
static const Registered<Skill_24> skill24(24, CastAnimaType::SpecialAnima);
