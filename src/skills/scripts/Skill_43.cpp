#include "skills/lord/LordSkill.h"

// 攻心: turns one enemy's mind, so that he fights for the other side for a while.
class Skill_43 : public LordPointSkill {
    // Also one who fights for him already, and then does so for longer.
    bool MayChoose(const Fighter* fighter) const override { return fighter->initSide != m_actor->initSide; }
    void OnOutFromSpeciaScene() override {
        if (!IsTargetValid(pointTarget)) return;
        const float controlTime = A, resistance = B;
        if (LevelProbabilityHappen(pointTarget, resistance, BuffTextType::Immune))
            MindControlTarget(pointTarget, controlTime, hit1);
    }
};
static const Registered<Skill_43> skill43(43, CastAnimaType::SpecialAnima);
