/*
 * Splits the level's damage evenly over the combo hits, reading the caster's target anew at each
 * one.
 */
#include "skills/BaseSkill.h"

// 三连击: three hits on the current target; the last one stuns.
class Skill_162 : public BaseSkill {
    bool CheckCanCast() override { return BaseSkill::CheckCanCast() && IsActorTargetInReach(); }
    void OnCastAnimaLanuch() override { ShowEffect(main, m_actor); }
    void OnComboHit(int number) override {
        const float seconds = C;
        Fighter* target = m_actor->target;
        // Each hit is rounded separately: 100 gives three times 33.
        PhysicalSkillHurtTarget(target, RoundHalfEven(static_cast<float>(Level(A, B)) / 3), hit1);
        // Hits count from 0, so 2 is the third.
        if (number == 2) StunTarget(target, seconds);
    }
};
static const Registered<Skill_162> skill162(162);
