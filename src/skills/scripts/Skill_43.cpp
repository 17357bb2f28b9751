#include "skills/lord/LordSkill.h"

// 攻心: makes one enemy fight for the caster's side for a while.
class Skill_43 : public LordPointSkill {
    // An enemy who is already under mind control can be chosen, too: that prolongs it.
    bool IsValidTarget(const Fighter* fighter) const override { return fighter->initSide != m_actor->initSide; }
    void OnOutFromSpeciaScene() override {
        if (!IsTargetValid(pointTarget)) return;
        const float controlTime = A, resistance = B;
        if (LevelProbabilityHappen(pointTarget, resistance, BuffTextType::Immune))
            MindControlTarget(pointTarget, controlTime, hit1);
    }
};
static const Registered<Skill_43> skill43(43, CastAnimaType::SpecialAnima);
